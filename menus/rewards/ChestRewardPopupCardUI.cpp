/*
 * Turns one reward into a card whose bar runs up to what the player owns now. Init works back from
 * the present amount to the one before the reward and stores it, UpdateCard draws the look and
 * puts the bar at that start, and RefreshProgress moves it by a ratio from 0 to 1. Card parts and
 * currencies take separate paths, chosen by the reward's type, so Init has to come before
 * RefreshProgress.
 */
#include "menus/rewards/ChestRewardPopupCardUI.h"

#include "menus/main/Prices.h"
#include "model/catalogs/Catalogs.h"
#include "server/account/Settings.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/CardUtils.h"

namespace Game {

namespace {

bool IsGoldReward(const GamePlayer::RewardData& reward) {
  return reward.GetRewardType() == GamePlayer::RewardType::Gold;
}

// Counts gems for whatever is not gold, so callers rule out card parts first.
int GetOwnedCurrency(const GamePlayer::RewardData& reward) {
  return IsGoldReward(reward) ? Prices::GetGold() : Prices::GetGems();
}

/// What the player had before the reward, from what is owned now.
int GetAmountBefore(const GamePlayer::RewardData& reward, int owned) {
  // Subtracts in 64 bits and clamps afterwards, so the difference cannot overflow an int. With 120
  // owned and a reward of 20 this gives 100.
  return GamePlayer::ClampToInt(std::int64_t{owned} - reward.GetAmount());
}

}  // namespace

void ChestRewardPopupCardProgressBarUI::Describe(Class<ChestRewardPopupCardProgressBarUI>& c) {
  using Self = ChestRewardPopupCardProgressBarUI;
  c.Name("Game.UI.ChestRewardPopupCardProgressBarUI").Extends<CardProgressBarUI>();
  c.Field<&Self::arrowContainer>("arrowContainer").Field<&Self::goldContainer>("goldContainer");
  c.Field<&Self::gemsContainer>("gemsContainer");
}

// For card parts only the icons change here, and RefreshProgress fills the bar. For a currency the
// text becomes the full present amount.
void ChestRewardPopupCardProgressBarUI::Refresh(const GamePlayer::RewardData& reward) {
  const bool parts = reward.GetRewardType() == GamePlayer::RewardType::CardParts;
  arrowContainer->SetActive(parts);
  goldContainer->SetActive(IsGoldReward(reward));
  gemsContainer->SetActive(reward.GetRewardType() == GamePlayer::RewardType::Gems);
  if (parts) return;
  RefreshBar(0, 1);  // the empty look, whatever the reward before has left
  SetTexts(GetOwnedCurrency(reward));
}

void ChestRewardPopupCardUI::Describe(Class<ChestRewardPopupCardUI>& c) {
  using Self = ChestRewardPopupCardUI;
  c.Name("Game.UI.ChestRewardPopupCardUI").Extends<CardUI>().Field<&Self::animable>("animable");
  c.Field<&Self::unlockedContainer>("UnlockedContainer");
  c.Field<&Self::rarityBackContainer>("RarityBackContainer");
  c.Field<&Self::currenciesBackContainer>("CurrenciesBackContainer");
  c.Field<&Self::upgradeAvailableContainer>("UpgradeAvailableContainer");
  c.Field<&Self::xContainer>("xContainer").Field<&Self::quantity>("quantity");
}

void ChestRewardPopupCardUI::Init(std::shared_ptr<GamePlayer::RewardData> reward, OnClicked onClicked) {
  rewardData = std::move(reward);
  // A card from an earlier Init must not linger: RefreshProgress takes an empty definition as
  // having no card to show. The two badges below stay hidden until the bar has finished its run.
  cardDefinition = nullptr;
  unlockedContainer->SetActive(false);
  upgradeAvailableContainer->SetActive(false);
  if (ShowsCardParts())
    InitCardParts(std::move(onClicked));
  else
    InitCurrency();
}

void ChestRewardPopupCardUI::InitCardParts(OnClicked onClicked) {
  const auto owned = CardUtils::GetOwnedCardData(rewardData->GetRewardId());
  if (owned) cardDefinition = owned->GetDefinition(GameCatalog::Catalogs::Instance().GetCards());
  // Without a definition there is neither a required number of parts nor a card to draw, so the
  // set-up ends here.
  if (!cardDefinition) return GetLog().Error("Received card parts for a not-owned card");
  // A reward that carries a card object counts as a new unlock. This and the two amounts are set
  // before CardUI::Init, so that a redraw from there on uses this reward's numbers.
  cardJustUnlocked = rewardData->GetCard() != nullptr;
  startingCardParts = GetAmountBefore(*rewardData, CardUtils::GetOwnedCardParts(*cardDefinition));
  maxCardParts = CardUtils::GetUpgradeRequiredCardParts(owned);
  CardUI::Init(CardUIData(owned), std::move(onClicked));
  xContainer->SetActive(true);
  quantity->SetText(std::to_string(rewardData->GetAmount()));
  if (cardJustUnlocked) GameSettings::Settings::Instance()->AddUnlockedCard(cardDefinition->GetId());
}

void ChestRewardPopupCardUI::InitCurrency() {
  // Has to precede UpdateCard, which draws the bar at this amount.
  startingResource = GetAmountBefore(*rewardData, GetOwnedCurrency(*rewardData));
  xContainer->SetActive(false);
  quantity->SetText("+" + std::to_string(rewardData->GetAmount()));
  UpdateCard();
}

void ChestRewardPopupCardUI::UpdateCard() {
  // The type check below dereferences the reward, so a redraw before Init does nothing.
  if (!rewardData) return;
  const bool parts = ShowsCardParts();
  if (parts) {
    CardUI::UpdateCard();
  } else {
    if (cardTexture)
      cardTexture->SetTexture(CardPortraitUtils::GetCardImage(IsGoldReward(*rewardData) ? "gold" : "gems"));
    UIUtils::SetRarityUI(GetNode(), CardRarity::Rare);
  }
  // The order matters for a currency: this writes the present total, and RefreshProgress(0) then
  // replaces it with the amount before the reward. Swapped, the card would give away the final
  // number before the run.
  RefreshRewardBar();
  RefreshProgress(0);
  SetLevelVisible(parts);
  rarityBackContainer->SetActive(parts);
  currenciesBackContainer->SetActive(!parts);
}

void ChestRewardPopupCardUI::RefreshRewardBar() {
  if (const auto bar = progressBar.As<ChestRewardPopupCardProgressBarUI>()) bar->Refresh(*rewardData);
}

void ChestRewardPopupCardUI::RefreshProgress(float animationRatio) {
  const double gained = double(rewardData->GetAmount()) * animationRatio;
  if (!ShowsCardParts()) {
    // Starting from 100 with a reward of 50, a ratio of 0.5 shows 125. The cast drops fractions,
    // so the number does not run ahead of the ratio.
    if (animationRatio < 1) return progressBar->SetTexts(startingResource + int(gained));
    return RefreshRewardBar();
  }
  if (!cardDefinition) return;
  if (animationRatio < 1) return progressBar->RefreshBar(float(startingCardParts + gained), maxCardParts);
  // The end of the run reads the player's real data instead of adding up, so rounding or clamping
  // cannot leave a wrong final value. Only now do the badges appear.
  progressBar->Refresh(*cardDefinition);
  unlockedContainer->SetActive(cardJustUnlocked);
  upgradeAvailableContainer->SetActive(CardUtils::HasEnoughCardPartsToUpgrade(*cardDefinition));
}

void ChestRewardPopupCardUI::ShowCard(float delay) {
  // Drops a flip that is still waiting, so that two calls do not flip the card twice.
  StopAllRoutines();
  StartRoutine(FlipAfter(delay));
}

Routine ChestRewardPopupCardUI::FlipAfter(float delay) {
  co_yield Seconds{delay};
  animable->SetAnimatorTrigger("showCard");
}

void ChestRewardPopupCardUI::ForceShowCardEnd() {
  // A flip still waiting would otherwise fire its trigger after the jump to the end.
  StopAllRoutines();
  RefreshProgress(1);
  animable->SetAnimatorTrigger("showCardEnd");
}

}  // namespace Game
