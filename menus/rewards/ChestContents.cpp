/*
 * Turns the chances of a chest into text for any screen that derives from ChestContents.
 * ShowContents first sets the gold and card lines, then builds one row for each rarity from a
 * blueprint. Each row fills itself through ChestInfoPopupItem::Init.
 */
#include "menus/rewards/ChestContents.h"

#include "engine/resources/Instantiate.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

// Equal bounds collapse into one number: 5 and 5 give "5", while 5 and 8 give "5 - 8".
std::string FormatContentsRange(int least, int most) {
  return std::to_string(least) + (least == most ? "" : " - " + std::to_string(most));
}

}  // namespace

void ChestInfoPopupItem::Describe(Class<ChestInfoPopupItem>& c) {
  c.Name("Game.UI.ChestInfoPopupItem").Extends<Component>().Field<&ChestInfoPopupItem::value>("Value");
}

void ChestInfoPopupItem::Init(int count, CardRarity rarity) {
  value->SetText("X" + std::to_string(count));
  UIUtils::SetRarityUI(GetNode(), rarity);
  LocalizationHelper::RefreshLabels(GetNode(), {{"rarity", ToLower(EnumText(rarity))}});
}

void ChestContents::ShowContents(const GameCatalog::ChestChancesDefinition& chances) {
  const int minGold = chances.GetMinGold(), maxGold = chances.GetMaxGold();
  goldContainer->SetActive(chances.GetGold() > 0);
  // Equal bounds show the plain gold amount instead of the bound, so 100 gold with both bounds at
  // 0 still reads "100".
  goldReward->SetText(minGold == maxGold ? std::to_string(chances.GetGold())
                                         : FormatContentsRange(minGold, maxGold));

  const bool hasCards = chances.GetMinCards() > 0;
  cardsContainer->SetActive(hasCards);
  cardsReward->SetText("X" + FormatContentsRange(chances.GetMinCards(), chances.GetMaxCards()));
  detailsContainer->SetActive(hasCards);
  if (!hasCards) return;

  // Rows of an earlier call go first, or the new ones would be added after them.
  GantryUIUtils::RemoveAllChildren(contentsGrid->GetTransform());
  for (const auto& [rarity, count] : {std::pair(CardRarity::Common, chances.GetMinCommon()),
                                      std::pair(CardRarity::Rare, chances.GetMinRare()),
                                      std::pair(CardRarity::Epic, chances.GetMinEpic())}) {
    // A rarity without a guaranteed card gets no row.
    if (count == 0) continue;
    const auto row = Instantiate(contentsGridItemBlueprint, &contentsGrid->GetTransform());
    row->Init(count, rarity);
  }
}

}  // namespace Game
