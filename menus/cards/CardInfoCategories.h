#pragma once

// The three chips of the card info popup: a card's class, its archetype, and the archetype that it is good
// against. While a finger rests on a chip, a tooltip lists all the values that the chip could have.

#include <functional>
#include <variant>

#include "engine/ui/Image.h"
#include "model/views/CardViewDefinition.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/interactables/ClickEventListener.h"

namespace Game {

using GameCatalog::CardArchetype;
using GameCatalog::CardClass;
using CardCategory = std::variant<CardClass, CardArchetype>;

/// One chip, or one entry of a chip's tooltip.
class CardInfoCategoryItem final : public Component {
public:
  static void Describe(Class<CardInfoCategoryItem>& c);

  /// A new chip; `desc` names its caption.
  static Ref<CardInfoCategoryItem> Create(CardCategory category, std::string desc,
                                          std::vector<CardCategory> tooltipCategories);
  /// A new entry of a tooltip.
  static Ref<CardInfoCategoryItem> Create(CardCategory category, std::string desc, bool highlighted);
  /// Fills the item again.
  void Init(CardCategory value, std::string description, bool isHighlighted,
            std::vector<CardCategory> tooltip);

  /// The class or archetype that the item shows.
  CardCategory GetCategory() const { return category; }
  const std::vector<CardCategory>& GetTooltipCategories() const { return tooltipCategories; }
  /// The chip's position in its row.
  int GetIndex() const { return index; }
  /// Sets the chip's position, and adds it to the ids by which scripts find its touch targets.
  void SetIndex(int value);

  void OnCreate() override;

  bool clickable = false;
  std::function<void(CardInfoCategoryItem&)> onSelected, onDeselected;

private:
  Ref<Sprite> GetIcon() const;

  Ref<ClickEventListener> clickListener;  // optional
  Ref<Image> icon;
  Ref<SceneNode> highlight;  // optional
  Ref<Sprite> groundClassIcon, airClassIcon, buildingClassIcon, gadgetClassIcon;
  Ref<Sprite> areaDamageArchetypeIcon, buildingArchetypeIcon, directDamageArchetypeIcon, tankArchetypeIcon,
      fighterArchetypeIcon, hordeArchetypeIcon, marksmanArchetypeIcon;

  CardCategory category;
  std::vector<CardCategory> tooltipCategories;
  int index = 0;
};

/// The row of chips with its tooltip.
class CardInfoCategories final : public Component {
public:
  static void Describe(Class<CardInfoCategories>& c);

  /// Replaces the chips by those of a card.
  void Show(const GameCatalog::CardViewDefinition& view);

private:
  void AddChip(int index, CardCategory category, std::string desc,
               std::vector<CardCategory> tooltipCategories);
  void ShowTooltip(const CardInfoCategoryItem& chip);

  Ref<Transform> grid;
  Ref<SceneNode> tooltip;
  std::vector<Ref<SceneNode>> tooltipArrows;  // one for each chip
  Ref<Transform> tooltipLayout;
};

}  // namespace Game
