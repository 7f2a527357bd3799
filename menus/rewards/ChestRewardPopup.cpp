/*
 * Plays the opening of a chest: the chest appears, each reward comes out in turn, and a summary
 * lists them all. OnPopupInit prepares the rewards, card and chest, then starts Reveal, which runs
 * the other routines one after another and closes the popup. Taps reach them only through the
 * popupClicked flag: the listener sets it, and the routines poll it and decide when to clear it. A
 * tap that is not yet cleared therefore skips all the waits up to the next WaitForNewTap.
 */
#include "menus/rewards/ChestRewardPopup.h"

#include "battle/view/PreLoadUtils.h"
#include "engine/scene/Time.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/sound/SoundManager.h"
#include "menus/main/TopBar.h"
#include "model/catalogs/Catalogs.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

/// The rewards, with all parts of a card in the first that brings some.
GamePlayer::Rewards JoinCardParts(const GamePlayer::Rewards& rewards) {
  using GamePlayer::RewardData, GamePlayer::RewardType::CardParts;
  // Each reward is compared with those already joined, which keeps the order of first appearance.
  // Parts of card A (5), gold (100) and parts of A (3) become A (8) and gold (100). Other types
  // never match, so two gold rewards stay apart.
  GamePlayer::Rewards joined;
  for (const auto& reward : rewards) {
    const auto earlier = std::ranges::find_if(joined, [&reward](const auto& other) {
      return other->GetRewardType() == CardParts && reward->GetRewardType() == CardParts &&
             other->GetRewardId() == reward->GetRewardId();
    });
    if (earlier == joined.end()) {
      joined.push_back(reward);
      continue;
    }
    const auto& first = **earlier;
    // The sum is made in 64 bits, since two large amounts could overflow an int before the clamp.
    // A new reward then replaces the pointer in the joined list, because the old object is shared
    // with the caller's list and must keep its amount.
    const int amount = GamePlayer::ClampToInt(std::int64_t{first.GetAmount()} + reward->GetAmount());
    *earlier = std::make_shared<RewardData>(CardParts, reward->GetRewardId(), amount,
                                            first.GetCard() ? first.GetCard() : reward->GetCard());
  }
  return joined;
}

}  // namespace

void ChestRewardPopup::Describe(Class<ChestRewardPopup>& c) {
  using Self = ChestRewardPopup;
  c.Name("Game.UI.ChestRewardPopup").Extends<UIPopup>().Field<&Self::animable>("animable");
  c.Field<&Self::chestCardsQuantity>("chestCardsQuantity").Field<&Self::chestContainer>("chestContainer");
  c.Field<&Self::cardBlueprint>("cardBlueprint").Field<&Self::cardHolder>("cardHolder");
  c.Field<&Self::maxItemsPerRow>("maxItemsPerRow").Field<&Self::clickListener>("clickListener");
  c.Field<&Self::rewardItemsContainerRow0>("rewardItemsContainerRow0");
  c.Field<&Self::rewardItemsContainerRow1>("rewardItemsContainerRow1");
  c.Field<&Self::rewardInfoCanvasGroup>("rewardInfoCanvasGroup");
  c.Field<&Self::showResultsSFX>("showResultsSFX").Field<&Self::rewardReceivedSFX>("rewardReceivedSFX");
  c.Field<&Self::waitInitialClick>("waitInitialClick").Field<&Self::waitToSpawnDelay>("waitToSpawnDelay");
  c.Field<&Self::initialDelay>("initialDelay").Field<&Self::chestSpawnDelay>("chestSpawnDelay");
  c.Field<&Self::chestAttackDelay>("chestAttackDelay").Field<&Self::flipCardDelay>("flipCardDelay");
  c.Field<&Self::timeBetweenCards>("timeBetweenCards");
  c.Field<&Self::totalCardProgressTime>("totalCardProgressTime");
  c.Field<&Self::showResultsDelay>("showResultsDelay").Field<&Self::finalDelay>("finalDelay");
}

Ref<ChestRewardPopup> ChestRewardPopup::Show(std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition,
                                             GamePlayer::Rewards rewards) {
  ChestRewardPopupParameters parameters;
  parameters.chestDefinition = std::move(chestDefinition);
  parameters.rewards = std::move(rewards);
  return UIManager::Instance()->ShowPopup(POPUP_NAME, parameters).As<ChestRewardPopup>();
}

void ChestRewardPopup::OnPopupInit(const ChestRewardPopupParameters& parameters) {
  rewards = JoinCardParts(parameters.rewards);
  // The tap only raises a flag; what it skips depends on the routine that is waiting.
  clickListener->onPointerUp.Add(this, [this](PointerEvent&) { popupClicked = true; });

  cardUI = Instantiate(cardBlueprint, cardHolder.Get());
  UIManager::CenterRectTransformToParent(RectTransform::Of(cardUI->GetNode()));
  cardUI->SetCostVisible(false);
  HideReward();

  const std::string model = ChestUI3D::GetModelName(parameters.chestDefinition.get());
  PreLoadUtils::PreLoadEverythingFromBlueprint(ChestUI3DFactory::Instance()->GetBlueprint(model));
  chest3D = ChestUI3D::Create(*chestContainer, parameters.chestDefinition);
  // Creating the chest may yield nothing, so each use of chest3D is guarded and the rewards can
  // appear without it.
  if (chest3D) chest3D->SpawnStart();

  SetCardsToShow(int(rewards.size()));
  // The routine comes last because it relies on the rewards, the card and the chest set up above.
  StartRoutine(Reveal());
}

// The shrinking of the chest is started here, while the fade is returned for the caller to run.
// Both last outroDuration.
Tween ChestRewardPopup::GetOutroTweenAnimation() {
  Tween::LocalScale(*chestContainer, Vector3::zero, outroDuration).SetEase(outroEaseType).Start();
  return Tween::Alpha(*canvasGroup, 0, outroDuration);
}

Routine ChestRewardPopup::Reveal() {
  co_yield Seconds{waitToSpawnDelay};
  if (chest3D) chest3D->Spawn();
  co_yield Seconds{initialDelay};
  while (waitInitialClick && !popupClicked) co_yield Frame{};
  co_yield Seconds{chestSpawnDelay};
  // Forgets the tap that opened the chest, along with any made during the delay, so that it does
  // not skip the first reward.
  popupClicked = false;

  for (const auto& reward : rewards) co_yield RevealReward(reward);
  co_yield RevealResults();

  co_yield Seconds{finalDelay};
  co_yield WaitForNewTap();
  // The resources in the top bar are refreshed only after the player has seen the results.
  if (const auto topBar = TopBar::GetMainTopBar()) topBar->UpdateResources();
  ClosePopup(UIPopupResult::Close);
}

// The reward is taken by value, so the routine holds it while suspended. One tap cuts short both
// waits and the bar, since nothing clears the flag between them; a second tap is then needed to
// move on.
Routine ChestRewardPopup::RevealReward(std::shared_ptr<GamePlayer::RewardData> reward) {
  const bool hasTexts = ShowRewardTexts(*reward);
  cardUI->Init(reward);
  // Init gives the card its new content while the chest has yet to attack, so card and texts stay
  // hidden until then.
  HideReward();
  if (chest3D) chest3D->Attack();
  co_yield WaitOrTap(chestAttackDelay);

  animable->SetAnimatorTrigger("showCards");
  rewardInfoCanvasGroup->alpha = hasTexts ? 1 : 0;
  cardUI->ShowCard(flipCardDelay);
  // The counter drops as the card comes out: three rewards read 3 at first, then 2, 1 and 0.
  SetCardsToShow(chestCardsToShow - 1);
  co_yield WaitOrTap(timeBetweenCards);

  SoundManager::Instance()->PlaySoundClip(rewardReceivedSFX);
  co_yield RunBar();
  // Puts the bar exactly at its end, as a tap may have stopped it halfway and the last frame may
  // have overshot. With a time of 1 second, a step from 0.99 to 1.02 would leave it at 1.02.
  cardUI->RefreshProgress(1);
  co_yield WaitForNewTap();
}

Routine ChestRewardPopup::RunBar() {
  for (float elapsed = 0; elapsed <= totalCardProgressTime;) {
    elapsed += GetTime().GetDeltaTime();
    cardUI->RefreshProgress(elapsed / totalCardProgressTime);
    co_yield Frame{};
    // A tap made before the bar started still counts, so the bar then ends after a single frame.
    // Without a tap, the loop runs out and the animations finish by themselves.
    if (!popupClicked) continue;
    if (chest3D) chest3D->Idle();
    animable->SetAnimatorTrigger("showCardsEnd");
    cardUI->ForceShowCardEnd();
    break;
  }
}

Routine ChestRewardPopup::RevealResults() {
  animable->SetAnimatorTrigger("showResult");
  co_yield WaitOrTap(showResultsDelay);

  const int count = int(rewards.size());
  // Too many items for one row are split in half, with the odd one in the first. If a row holds 4,
  // then 7 items become 4 and 3, while 4 stay in one row.
  const int inFirstRow = count > maxItemsPerRow ? (count + 1) / 2 : count;
  std::vector<Ref<ChestRewardPopupResultItem>> results;
  for (int i = 0; i < count; ++i) {
    const auto& row = i < inFirstRow ? rewardItemsContainerRow0 : rewardItemsContainerRow1;
    results.push_back(row->AddItem({rewards[i]}));
  }
  // The scale is taken once all the items are in place. The first row is never the shorter one, so
  // its scale suits both and keeps the items equal in size.
  const Vector3 scale = Vector3::one * rewardItemsContainerRow0->GetFittingScale();
  rewardItemsContainerRow0->GetTransform().SetLocalScale(scale);
  rewardItemsContainerRow1->GetTransform().SetLocalScale(scale);

  // Items appear one by one until a tap. The flag then stays set, so the current item and all
  // later ones jump to their final state without sound or delay.
  for (const auto& item : results) {
    if (!popupClicked) {
      item->Show();
      SoundManager::Instance()->PlaySoundClip(showResultsSFX);
      co_yield WaitOrTap(item->showDuration);
    }
    if (popupClicked) {
      animable->SetAnimatorTrigger("showResultEnd");
      item->ForceShowEnd();
    }
  }
}

// Leaves the flag as it is, so that the caller can see the tap and the next wait ends at once too.
Routine ChestRewardPopup::WaitOrTap(float seconds) {
  for (float elapsed = 0; elapsed < seconds && !popupClicked; elapsed += GetTime().GetDeltaTime())
    co_yield Frame{};
}

// Clearing the flag first demands a fresh tap; clearing it afterwards keeps that tap from skipping
// what follows.
Routine ChestRewardPopup::WaitForNewTap() {
  popupClicked = false;
  while (!popupClicked) co_yield Frame{};
  popupClicked = false;
}

// Returns false if there is nothing to tell about the reward, and RevealReward then leaves the
// info group transparent. The texts of card parts need both the owned card and its definition in
// the catalog.
bool ChestRewardPopup::ShowRewardTexts(const GamePlayer::RewardData& reward) {
  namespace RewardType = GamePlayer::RewardType;
  const std::string& type = reward.GetRewardType();
  // Gold and gems have no rarity of their own and keep this one for their look.
  CardRarity rarity = CardRarity::Rare;
  NamedValues values;
  if (type == RewardType::CardParts) {
    const auto owned = CardUtils::GetOwnedCardData(reward.GetRewardId());
    const auto card = owned ? owned->GetDefinition(GameCatalog::Catalogs::Instance().GetCards()) : nullptr;
    if (!card) {
      GetLog().Error("Received card parts for a non-owned card");
      return false;
    }
    rarity = card->GetCardRarity();
    values = {{"rewardType", "card"},
              {"cardId", card->GetId()},
              {"cardRarity", EnumText(rarity)},
              {"level", owned->GetLevel()}};
  } else if (type == RewardType::Gold || type == RewardType::Gems) {
    values = {{"rewardType", type == RewardType::Gold ? "coins" : "gems"}, {"level", 0}};
  } else {
    return false;
  }
  UIUtils::SetRarityUI(*this, rarity);
  for (const auto& panel : GetPanelNodes()) LocalizationHelper::RefreshLabels(*panel, values);
  return true;
}

void ChestRewardPopup::HideReward() {
  cardUI->HideCard();
  rewardInfoCanvasGroup->alpha = 0;
}

void ChestRewardPopup::SetCardsToShow(int count) {
  chestCardsToShow = count;
  chestCardsQuantity->SetText(std::to_string(count));
}

}  // namespace Game
