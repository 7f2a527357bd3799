/*
 * Declares a popup that lists a planet's chests in rows and keeps at most one tooltip, for the
 * chest last tapped.
 */
#pragma once

#include "menus/planets/PlanetChestsPopupItem.h"
#include "model/catalogs/MapDefinition.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class PlanetChestsPopupParameters : public UIPopupParameters {
public:
  // Must not be null, since OnPopupInit dereferences it without a check.
  std::shared_ptr<GameCatalog::MapDefinition> selectedPlanet;
};

/// The chests that are found on a planet, and the gold for a victory there.
class PlanetChestsPopup final : public UIPopupWith<PlanetChestsPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "PlanetChestsPopup";

  static void Describe(Class<PlanetChestsPopup>& c);

  static Ref<PlanetChestsPopup> Show(std::shared_ptr<GameCatalog::MapDefinition> selectedPlanet);

private:
  void OnPopupAwake() override;
  void OnPopupInit(const PlanetChestsPopupParameters& parameters) override;
  void OnClose() override;

  static std::vector<PlanetChestsPopupItemData> FindChests(int mapNumber);
  void ShowChests(const std::vector<PlanetChestsPopupItemData>& chests);
  void OnChestClicked(const PlanetChestsPopupItem& chest);
  void CloseTooltip();

  std::vector<Ref<PlanetChestsPopupItemsContainerUI>> chestItemsContainerRows;
  // Chests fill the rows in order, up to this many in each; a row left without chests is hidden.
  int maxItemsPerRow = 4;
  Ref<Text> victoryGoldAmount;
  Ref<Button> popupClick;  // covers the popup, behind the chests

  // Null while no tooltip has been opened since the last CloseTooltip.
  Ref<PlanetChestsPopupTooltip> tooltip;
};

}  // namespace Game
