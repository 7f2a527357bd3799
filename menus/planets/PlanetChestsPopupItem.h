#pragma once

#include "engine/ui/widgets/Button.h"
#include "menus/rewards/ChestContents.h"
#include "model/catalogs/ChestDefinition.h"
#include "ui/framework/UITooltip.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

/// A type of chest, and what it holds on one planet.
struct PlanetChestsPopupItemData {
  std::shared_ptr<GameCatalog::ChestDefinition> chestDefinition;
  std::shared_ptr<GameCatalog::ChestChancesDefinition> chancesDefinition;
};

/// A chest's icon with its least number of cards.
class PlanetChestsPopupItem final : public ItemUI<PlanetChestsPopupItemData> {
public:
  using OnClicked = std::function<void(const PlanetChestsPopupItem&)>;

  static void Describe(Class<PlanetChestsPopupItem>& c);

  void OnCreate() override;

  Ref<Transform> tooltipTarget;
  OnClicked onChestClicked;

private:
  void OnInit() override;

  Ref<Button> button;
  Ref<Transform> iconContainer;
  Ref<Text> totalCardsAmount;
};

/// One row of chests that share a tap callback.
class PlanetChestsPopupItemsContainerUI final
    : public ItemsContainerFromBlueprintUI<PlanetChestsPopupItemData, PlanetChestsPopupItem> {
public:
  static void Describe(Class<PlanetChestsPopupItemsContainerUI>& c);

  PlanetChestsPopupItem::OnClicked onChestClicked;

private:
  void InitUIItem(PlanetChestsPopupItem& uiItem, const PlanetChestsPopupItemData& item, int index) override;
};

class PlanetChestsPopupTooltipParameters : public UITooltipParameters {
public:
  PlanetChestsPopupItemData planetChestsPopupItemData;
};

/// Lists what a chest holds.
class PlanetChestsPopupTooltip final : public UITooltip, public ChestContents {
public:
  static constexpr const char* TOOLTIP_NAME = "PlanetChestsPopupTooltip";

  static void Describe(Class<PlanetChestsPopupTooltip>& c);

  /// Opens the tooltip at a position in the world.
  static Ref<PlanetChestsPopupTooltip> Create(Vector3 position,
                                              PlanetChestsPopupItemData planetChestsPopupItemData);

private:
  void OnTooltipInit(const UITooltipParameters* parameters) override;
};

}  // namespace Game
