/*
 * Shows a rarity through small widgets that each turn it into a colour, a sprite, a visible node
 * or a text. UIUtils::SetRarityUI finds the widgets below a node by their common base and calls
 * SetRarity on each. Three of them hold one value per rarity in fields of the same names, so the
 * two templates here describe and read them alike; the text widget builds its string instead.
 */
#include "ui/common/cards/CardRarityUI.h"

#include "engine/registry/Class.h"
#include "engine/registry/MathTypes.h"
#include "engine/ui/Image.h"
#include "engine/ui/text/Text.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

namespace {

// Widget must have the fields common, special, epic and legendary. The keyword template is needed
// because the type of c depends on Widget.
template <class Widget>
void DescribeRarityWidget(Class<Widget>& c, std::string_view name) {
  c.Name(name).template Extends<CardRarityUI>();
  c.template Field<&Widget::common>("common").template Field<&Widget::special>("special");
  c.template Field<&Widget::epic>("epic").template Field<&Widget::legendary>("legendary");
}

// The type of unknown settles T, so callers pass a typed empty value and not nullptr. A rarity
// outside the four cases gets it back.
template <class Widget, class T>
T PickByRarity(const Widget& widget, CardRarity rarity, T unknown) {
  switch (rarity) {
    case CardRarity::Common: return widget.common;
    case CardRarity::Rare: return widget.special;
    case CardRarity::Epic: return widget.epic;
    case CardRarity::Legendary: return widget.legendary;
    default: return unknown;
  }
}

}  // namespace

void CardRarityUI::Describe(Class<CardRarityUI>& c) { c.Name("Game.UI.CardRarityUI").Extends<Component>(); }

void CardRarityColor::Describe(Class<CardRarityColor>& c) {
  DescribeRarityWidget(c, "Game.UI.CardRarityColor");
}

Color CardRarityColor::GetRarityColor(CardRarity rarity) const {
  return PickByRarity(*this, rarity, Color{0.5F, 0.5F, 0.5F, 1});
}

// Needs a Graphic on the same node, as the result is dereferenced without a test.
void CardRarityColor::SetRarity(CardRarity rarity) {
  GetNode().GetComponent<Graphic>()->SetColor(GetRarityColor(rarity));
}

void CardRaritySprite::Describe(Class<CardRaritySprite>& c) {
  DescribeRarityWidget(c, "Game.UI.CardRaritySprite");
}

Ref<Sprite> CardRaritySprite::GetRaritySprite(CardRarity rarity) const {
  return PickByRarity(*this, rarity, Ref<Sprite>());
}

void CardRaritySprite::SetRarity(CardRarity rarity) {
  GetNode().GetComponent<Image>()->SetSprite(GetRaritySprite(rarity));
}

void CardRarityContainer::Describe(Class<CardRarityContainer>& c) {
  DescribeRarityWidget(c, "Game.UI.CardRarityContainer");
}

// Runs once, from OnCreate or from the first SetRarity, whichever comes first. A field that is
// already set is kept, and a child that is not found is reported that one time and stays empty.
void CardRarityContainer::FindChildren() {
  if (std::exchange(searched, true)) return;
  const auto find = [this](Ref<SceneNode>& child, const std::string& name) {
    if (!child) child = GantryUtils::GetSceneNodeByName(GetNode(), name);
    if (!child) GetLog().Error("Rarity child container not found: " + name);
  };
  find(common, "common");
  find(special, "special");
  find(epic, "epic");
  find(legendary, "legendary");
}

void CardRarityContainer::SetRarity(CardRarity rarity) {
  FindChildren();  // an inactive widget has not been created yet
  // An unknown rarity gives an empty node here, which matches none of the children, so all of them
  // are hidden.
  const Ref<SceneNode> shown = PickByRarity(*this, rarity, Ref<SceneNode>());
  for (const auto& child : {common, special, epic, legendary})
    if (child) child->SetActive(child == shown);
}

void CardRarityText::Describe(Class<CardRarityText>& c) {
  c.Name("Game.UI.CardRarityText").Extends<CardRarityUI>();
  c.Field<&CardRarityText::prefix>("prefix").Field<&CardRarityText::suffix>("suffix");
}

void CardRarityText::SetRarity(CardRarity rarity) {
  GetNode().GetComponent<Text>()->SetText(prefix + EnumText(rarity) + suffix);
}

void UIUtils::SetRarityUI(const SceneNode& node, CardRarity rarity) {
  for (const auto& widget : node.GetComponentsBelow<CardRarityUI>(true)) widget->SetRarity(rarity);
}

// Empty entries in the list are skipped.
void UIUtils::SetRarityUI(const std::vector<Ref<UIPanel>>& panels, CardRarity rarity) {
  for (const auto& panel : panels)
    if (panel) SetRarityUI(panel->GetNode(), rarity);
}

}  // namespace Game
