/*
 * Shows one card of a planet with its portrait, rarity, labels and energy cost, and opens the
 * card's popup on a tap.
 */
#include "menus/planets/PlanetInfoCardItem.h"

#include "foundation/localization/LocalizationHelper.h"
#include "menus/cards/CardInfoPopup.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"

namespace Game {

void PlanetInfoCardItem::Describe(Class<PlanetInfoCardItem>& c) {
  c.Name("Game.UI.PlanetInfoCardItem").Extends<Component>();
  c.Field<&PlanetInfoCardItem::cardTexture>("cardTexture").Field<&PlanetInfoCardItem::button>("button");
}

void PlanetInfoCardItem::OnCreate() {
  // The card is read at the time of the tap, so an item that is given new data opens the new card.
  button->onClick.Add(this, [this] { CardInfoPopup::Show(*item.cardDefinition); });
}

void PlanetInfoCardItem::OnInit() {
  // The definition must not be null; neither this nor the tap checks it.
  const GameCatalog::CardDefinition& card = *item.cardDefinition;
  cardTexture->SetTexture(CardPortraitUtils::GetCardImage(card));
  UIUtils::SetRarityUI(GetNode(), card.GetCardRarity());
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", card.GetId()}, {"energyCost", card.GetEnergyCost()}});
}

void PlanetInfoCardsItemsContainerUI::Describe(Class<PlanetInfoCardsItemsContainerUI>& c) {
  c.Name("Game.UI.PlanetInfoCardsItemsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

}  // namespace Game
