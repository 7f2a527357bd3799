/*
 * Shows which chests a planet offers, spread over rows of icons, with the planet's gold figures.
 * Show packs the planet into parameters, and OnPopupInit turns them into texts and a filtered list
 * of chests for the rows. A tap on a chest travels back through the callback set on its row and
 * opens a tooltip, which the next tap on a chest or on the popup closes.
 */
#include "menus/planets/PlanetChestsPopup.h"

#include <algorithm>

#include "foundation/localization/LocalizationHelper.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ChestViewDefinition.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/UIManager.h"

namespace Game {

void PlanetChestsPopup::Describe(Class<PlanetChestsPopup>& c) {
  using Self = PlanetChestsPopup;
  c.Name("Game.UI.PlanetChestsPopup").Extends<UIPopup>();
  c.Field<&Self::chestItemsContainerRows>("chestItemsContainerRows")
      .Field<&Self::maxItemsPerRow>("maxItemsPerRow");
  c.Field<&Self::victoryGoldAmount>("victoryGoldAmount").Field<&Self::popupClick>("popupClick");
}

Ref<PlanetChestsPopup> PlanetChestsPopup::Show(std::shared_ptr<GameCatalog::MapDefinition> selectedPlanet) {
  PlanetChestsPopupParameters parameters;
  parameters.selectedPlanet = std::move(selectedPlanet);
  return UIManager::Instance()->ShowPopup<PlanetChestsPopup>(POPUP_NAME, parameters);
}

void PlanetChestsPopup::OnPopupAwake() { popupClick->onClick.Add(this, &PlanetChestsPopup::CloseTooltip); }

void PlanetChestsPopup::OnPopupInit(const PlanetChestsPopupParameters& parameters) {
  const GameCatalog::MapDefinition& planet = *parameters.selectedPlanet;
  // The labels come first, so that the refresh does not take the chests' names from them.
  LocalizationHelper::RefreshLabels(GetNode(), {{"coinsPerDay", planet.GetVictoryRewardsPerDay()},
                                                {"stadiumNumber", CountFromOne(planet.GetMapNumber())}});
  victoryGoldAmount->SetText(std::to_string(planet.GetVictoryGold()));
  ShowChests(FindChests(planet.GetMapNumber()));
}

void PlanetChestsPopup::OnClose() {
  CloseTooltip();
  UIPopup::OnClose();
}

std::vector<PlanetChestsPopupItemData> PlanetChestsPopup::FindChests(int mapNumber) {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  std::vector<PlanetChestsPopupItemData> chests;
  for (const auto& chest : catalogs.GetChests().GetEntries()) {
    const auto chances =
        catalogs.GetChestsChances().FindChancesByChestTypeAndMapNumber(chest->GetId(), mapNumber);
    const auto view = chest->GetView();
    // Chances are looked up by chest type and map number, and a chest without them, or without an
    // enabled view, is left out.
    if (chances && view && view->Enabled()) chests.push_back({chest, chances});
  }
  return chests;
}

void PlanetChestsPopup::ShowChests(const std::vector<PlanetChestsPopupItemData>& chests) {
  auto next = chests.begin();
  for (const auto& row : chestItemsContainerRows) {
    // With 6 chests and a limit of 4, the rows get 4 and 2; a third row gets min(0, 4) = 0 and is
    // hidden.
    const auto end = next + std::min(int(chests.end() - next), maxItemsPerRow);
    // Set before ShowWithItems, because the row hands the callback on to its items in InitUIItem.
    row->onChestClicked = Bound(this, [this](const PlanetChestsPopupItem& chest) { OnChestClicked(chest); });
    row->ShowWithItems({next, end});
    if (next == end) row->Hide();
    next = end;
  }
}

void PlanetChestsPopup::OnChestClicked(const PlanetChestsPopupItem& chest) {
  CloseTooltip();
  tooltip = PlanetChestsPopupTooltip::Create(chest.tooltipTarget->GetPosition(), chest.GetItem());
}

void PlanetChestsPopup::CloseTooltip() {
  // The field is emptied before the call, so a second close finds null and does nothing.
  if (const auto open = std::exchange(tooltip, nullptr)) open->CloseTooltip();
}

}  // namespace Game
