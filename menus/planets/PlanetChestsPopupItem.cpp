/*
 * Fills one chest icon, a row of such icons and the tooltip that lists a chest's contents. A row
 * receives chest data, passes its own tap callback to each item and then initialises it, so a tap
 * hands the item itself to whoever set the callback on the row. The tooltip takes a position and
 * the same data through its parameters.
 */
#include "menus/planets/PlanetChestsPopupItem.h"

#include "foundation/localization/LocalizationHelper.h"
#include "menus/chests/ChestIcons.h"
#include "ui/framework/UIManager.h"

namespace Game {

void PlanetChestsPopupItem::Describe(Class<PlanetChestsPopupItem>& c) {
  using Self = PlanetChestsPopupItem;
  c.Name("Game.UI.PlanetChestsPopupItem").Extends<Component>();
  c.Field<&Self::button>("button").Field<&Self::iconContainer>("iconContainer");
  c.Field<&Self::totalCardsAmount>("totalCardsAmount").Field<&Self::tooltipTarget>("tooltipTarget");
}

void PlanetChestsPopupItem::OnCreate() {
  button->onClick.Add(this, [this] {
    // Calling an empty std::function throws, so an item without a callback ignores the tap.
    if (onChestClicked) onChestClicked(*this);
  });
}

void PlanetChestsPopupItem::OnInit() {
  totalCardsAmount->SetText("X" + std::to_string(item.chancesDefinition->GetMinCards()));
  LocalizationHelper::RefreshLabels(GetNode(), {{"chestId", item.chestDefinition->GetId()}});
  if (const auto icon = CreateChestIcon(*iconContainer, item.chestDefinition)) icon->SetIdle();
}

void PlanetChestsPopupItemsContainerUI::Describe(Class<PlanetChestsPopupItemsContainerUI>& c) {
  c.Name("Game.UI.PlanetChestsPopupItemsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

void PlanetChestsPopupItemsContainerUI::InitUIItem(PlanetChestsPopupItem& uiItem,
                                                   const PlanetChestsPopupItemData& item, int /*index*/) {
  // The item gets a copy, so a callback set on the row later does not reach items already made.
  uiItem.onChestClicked = onChestClicked;
  uiItem.Init(item);
}

void PlanetChestsPopupTooltip::Describe(Class<PlanetChestsPopupTooltip>& c) {
  c.Name("Game.UI.PlanetChestsPopupTooltip").Extends<UITooltip>();
  DescribeContents(c);
}

Ref<PlanetChestsPopupTooltip> PlanetChestsPopupTooltip::Create(
    Vector3 position, PlanetChestsPopupItemData planetChestsPopupItemData) {
  PlanetChestsPopupTooltipParameters parameters;
  parameters.position = position;
  parameters.planetChestsPopupItemData = std::move(planetChestsPopupItemData);
  return UIManager::Instance()->ShowTooltip<PlanetChestsPopupTooltip>(TOOLTIP_NAME, parameters);
}

void PlanetChestsPopupTooltip::OnTooltipInit(const UITooltipParameters* parameters) {
  const auto* own =
      ParametersAs<PlanetChestsPopupTooltipParameters>(parameters, "PlanetChestsPopupTooltipParameters");
  // When the parameters do not convert, own is null and no contents are shown. Only the chances
  // are read, not the chest definition.
  if (own != nullptr) ShowContents(*own->planetChestsPopupItemData.chancesDefinition);
}

}  // namespace Game
