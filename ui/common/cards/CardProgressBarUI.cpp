/*
 * Picks one of three looks for a card's parts and fills it with numbers from CardUtils. Refresh
 * sorts the card into not owned, upgradeable or top level; RefreshBar then decides between filling
 * and full. Both paths end in ShowOnly and SetTexts, which also writes the labels of the hidden
 * looks.
 */
#include "ui/common/cards/CardProgressBarUI.h"

#include "engine/ui/text/Text.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "ui/common/cards/CardUtils.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

void CardProgressBarUI::Describe(Class<CardProgressBarUI>& c) {
  using Self = CardProgressBarUI;
  c.Name("Game.UI.CardProgressBarUI").Extends<Component>().Field<&Self::hideIfNotOwned>("hideIfNotOwned");
  c.Field<&Self::fillingContainer>("fillingContainer").Field<&Self::fullContainer>("fullContainer");
  c.Field<&Self::maxLevelContainer>("maxLevelContainer");
}

void CardProgressBarUI::Refresh(const CardUIData& data) {
  if (const ICardDefinition* card = data.GetDefinition()) Refresh(*card);
}

// A card that is not owned shows 0 parts of the first upgrade's cost. With hideIfNotOwned, the
// node comes back on at the first refresh after the card is owned.
void CardProgressBarUI::Refresh(const ICardDefinition& card) {
  const bool owned = CardUtils::IsCardOwned(card);
  if (hideIfNotOwned) GetNode().SetActive(owned);
  if (!owned)
    RefreshBar(0, CardUtils::GetFirstLevelUpgradeRequiredCardParts(card));
  else if (CardUtils::IsCardUpgradeable(card))
    RefreshBar(float(CardUtils::GetOwnedCardParts(card)), CardUtils::GetUpgradeRequiredCardParts(card));
  else
    RefreshMaxLevel();
}

// A required count below 1 counts as full, which also keeps zero out of the division. With 7.9 of
// 20 the fill is 0.395 and the text "7/20", since the text rounds down.
void CardProgressBarUI::RefreshBar(float ownedCount, int requiredCount) {
  const bool full = requiredCount < 1 || ownedCount >= float(requiredCount);
  ShowOnly(full ? fullContainer : fillingContainer);
  if (!full) SetFillAmount(ownedCount / float(requiredCount));
  const std::string owned = std::to_string(std::llround(std::floor(ownedCount)));
  SetTexts(requiredCount < 1 ? owned : owned + "/" + std::to_string(requiredCount));
}

void CardProgressBarUI::RefreshMaxLevel() {
  ShowOnly(maxLevelContainer);
  SetTexts(GameLocalizationManager::Instance()->GetText("TID_level_complete"));
}

void CardProgressBarUI::SetTexts(const std::string& value) {
  for (const auto& label : GetNode().GetComponentsBelow<Text>(true)) label->SetText(value);
}

void CardProgressBarUI::SetFillAmount(float value) {
  if (const auto fill = GetNode().GetComponentBelow<UIFillBySize>(true)) fill->fillAmount = value;
}

// All three nodes must be set, since each is dereferenced.
void CardProgressBarUI::ShowOnly(const Ref<SceneNode>& shown) {
  for (const auto& look : {fillingContainer, fullContainer, maxLevelContainer})
    look->SetActive(look == shown);
}

}  // namespace Game
