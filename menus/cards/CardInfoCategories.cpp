/*
 * Builds the row of category chips on the card popup and the tooltip that opens while one is held.
 * CardInfoCategories::Show makes three chips from a card's view definition and gives each the list
 * of values that its tooltip will offer. A chip only reports presses through its callbacks; the
 * row answers them by filling the shared tooltip from the held chip's list, or by hiding it. Chips
 * and tooltip entries are the same class on two different blueprints, and both are filled by Init.
 */
#include "menus/cards/CardInfoCategories.h"

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/common/pictures/AssetsManager.h"
#include "ui/framework/interactables/InteractableId.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

void CardInfoCategoryItem::Describe(Class<CardInfoCategoryItem>& c) {
  using Item = CardInfoCategoryItem;
  c.Name("Game.UI.CardInfoCategoryItem").Extends<Component>().Field<&Item::clickListener>("clickListener");
  c.Field<&Item::icon>("icon").Field<&Item::highlight>("highlight");
  c.Field<&Item::groundClassIcon>("groundClassIcon").Field<&Item::airClassIcon>("airClassIcon");
  c.Field<&Item::buildingClassIcon>("buildingClassIcon").Field<&Item::gadgetClassIcon>("gadgetClassIcon");
  c.Field<&Item::areaDamageArchetypeIcon>("areaDamageArchetypeIcon");
  c.Field<&Item::buildingArchetypeIcon>("buildingArchetypeIcon");
  c.Field<&Item::directDamageArchetypeIcon>("directDamageArchetypeIcon");
  c.Field<&Item::tankArchetypeIcon>("tankArchetypeIcon")
      .Field<&Item::hordeArchetypeIcon>("hordeArchetypeIcon");
  c.Field<&Item::fighterArchetypeIcon>("fighterArchetypeIcon");
  c.Field<&Item::marksmanArchetypeIcon>("marksmanArchetypeIcon");
  c.Property<&Item::GetIndex, &Item::SetIndex>("Index");
}

// The type of the last argument picks the overload: a list makes a chip, which is never
// highlighted, and a bool makes a tooltip entry, which has no tooltip list of its own.
Ref<CardInfoCategoryItem> CardInfoCategoryItem::Create(CardCategory category, std::string desc,
                                                       std::vector<CardCategory> tooltipCategories) {
  const auto chip = AssetsManager::GetInstance<CardInfoCategoryItem>("UI/Popups/CardInfoCategoryItem");
  chip->Init(category, std::move(desc), false, std::move(tooltipCategories));
  return chip;
}

Ref<CardInfoCategoryItem> CardInfoCategoryItem::Create(CardCategory category, std::string desc,
                                                       bool highlighted) {
  const auto entry =
      AssetsManager::GetInstance<CardInfoCategoryItem>("UI/Popups/CardInfoCategoryTooltipItem");
  entry->Init(category, std::move(desc), highlighted, {});
  return entry;
}

// The flag and the callbacks are read when an event arrives, not here, so AddChip can set them
// after the item has been created. Lifting the finger and sliding it off the chip both deselect;
// one press may report both, so onDeselected has to bear being called twice.
void CardInfoCategoryItem::OnCreate() {
  if (!clickListener) return;
  const auto deselect = [this](PointerEvent&) {
    if (clickable && onDeselected) onDeselected(*this);
  };
  clickListener->onPointerDown.Add(this, [this](PointerEvent&) {
    if (clickable && onSelected) onSelected(*this);
  });
  clickListener->onPointerUp.Add(this, deselect);
  clickListener->onPointerExit.Add(this, deselect);
}

void CardInfoCategoryItem::Init(CardCategory value, std::string description, bool isHighlighted,
                                std::vector<CardCategory> tooltip) {
  category = value;
  tooltipCategories = std::move(tooltip);
  // GetIcon reads `category`, so the assignment above has to come first.
  icon->SetSprite(GetIcon());
  icon->SetNativeSize();
  if (highlight) highlight->SetActive(isHighlighted);

  const bool isClass = std::holds_alternative<CardClass>(category);
  const std::string kind = isClass ? "class" : "type";
  const std::string name = std::visit([](auto member) { return ToLower(EnumText(member)); }, category);
  NamedValues values;
  // The mode has to be chosen before the description is moved away. A chip for the class Air with
  // the caption "class" gets mode "description" and category "class_air"; a tooltip entry for the
  // archetype Tank, with no caption, gets mode "type" and category "archetype_tank".
  values["mode"] = description.empty() ? kind : "description";
  if (!description.empty()) values["description"] = std::move(description);
  values[kind] = name;
  values["category"] = (isClass ? "class_" : "archetype_") + name;
  LocalizationHelper::RefreshLabels(GetNode(), values);
}

Ref<Sprite> CardInfoCategoryItem::GetIcon() const {
  // Both lists are in the order of their enumerations.
  const std::array classIcons{groundClassIcon, airClassIcon, buildingClassIcon, gadgetClassIcon};
  const std::array archetypeIcons{areaDamageArchetypeIcon, buildingArchetypeIcon, directDamageArchetypeIcon,
                                  tankArchetypeIcon,       fighterArchetypeIcon,  hordeArchetypeIcon,
                                  marksmanArchetypeIcon};
  // The enumerator's number is the position in the list, so a new enumerator needs its icon at the
  // same place. A number past the end, or a negative one, which becomes huge as std::size_t, gives
  // no sprite instead of reading outside the array.
  const auto place = std::visit([](auto member) { return std::size_t(member); }, category);
  if (std::holds_alternative<CardClass>(category))
    return place < classIcons.size() ? classIcons[place] : nullptr;
  return place < archetypeIcons.size() ? archetypeIcons[place] : nullptr;
}

void CardInfoCategoryItem::SetIndex(int value) {
  index = value;
  for (const auto& listener : GetNode().GetComponentsBelow<ClickEventListener>(true)) {
    SceneNode& target = listener->GetNode();
    auto name = target.GetComponent<InteractableId>();
    if (!name) name = target.AddComponent<InteractableId>();
    // The id is built from the node's name and not from the former id, so another call replaces
    // the number instead of appending to it. A node named "Chip" at index 2 gets "Chip2".
    name->id = target.GetName() + std::to_string(index);
  }
}

void CardInfoCategories::Describe(Class<CardInfoCategories>& c) {
  c.Name("Game.UI.CardInfoCategories").Extends<Component>();
  c.Field<&CardInfoCategories::grid>("summaryCategoriesGrid");
  c.Field<&CardInfoCategories::tooltip>("summaryCategoriesDescTooltip");
  c.Field<&CardInfoCategories::tooltipArrows>("summaryCategoriesDescTooltipArrows");
  c.Field<&CardInfoCategories::tooltipLayout>("summaryCategoriesDescTooltipHLayout");
}

void CardInfoCategories::Show(const GameCatalog::CardViewDefinition& view) {
  using enum CardArchetype;
  GantryUIUtils::RemoveAllChildren(*grid);
  // The lists fix the order of the tooltip entries only. They need not follow the enumerations, as
  // the icon lists in GetIcon must.
  AddChip(0, view.GetCardClass(), "class",
          {CardClass::Air, CardClass::Building, CardClass::Gadget, CardClass::Ground});
  AddChip(1, view.GetCardArchetype(), "type", {AreaDamage, DirectDamage, Fighter, Horde, Marksman, Tank});
  AddChip(2, view.GetCardAdvantage(), "good_against",
          {AreaDamage, Building, DirectDamage, Fighter, Horde, Marksman, Tank});
}

void CardInfoCategories::AddChip(int index, CardCategory category, std::string desc,
                                 std::vector<CardCategory> tooltipCategories) {
  const auto chip = CardInfoCategoryItem::Create(category, std::move(desc), std::move(tooltipCategories));
  chip->clickable = true;
  chip->SetIndex(index);
  chip->onSelected = Bound(this, [this](CardInfoCategoryItem& held) { ShowTooltip(held); });
  chip->onDeselected = Bound(this, [this](CardInfoCategoryItem&) { tooltip->SetActive(false); });
  chip->GetTransform().SetParent(grid.Get(), false);
}

void CardInfoCategories::ShowTooltip(const CardInfoCategoryItem& chip) {
  GantryUIUtils::RemoveAllChildren(*tooltipLayout);
  // Comparing variants compares the alternative as well as the value, so the class Building and
  // the archetype Building stay distinct.
  for (const CardCategory entry : chip.GetTooltipCategories())
    CardInfoCategoryItem::Create(entry, "", entry == chip.GetCategory())
        ->GetTransform()
        .SetParent(tooltipLayout.Get(), false);
  // The chip's index doubles as the index of its arrow: for chip 1 the second arrow is switched on
  // and the others off.
  for (std::size_t i = 0; i < tooltipArrows.size(); ++i)
    tooltipArrows[i]->SetActive(int(i) == chip.GetIndex());
  tooltip->SetActive(true);
}

}  // namespace Game
