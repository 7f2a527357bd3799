#pragma once

// Widgets that show a card's rarity. Each holds one value for every rarity; `special` is that of Rare.

#include "engine/ui/Sprite.h"
#include "ui/common/cards/CardTypes.h"
#include "ui/framework/UIBase.h"

namespace Game {

class CardRarityUI : public Component {
public:
  static void Describe(Class<CardRarityUI>& c);

  virtual void SetRarity(CardRarity rarity) = 0;
};

/// Colours the graphic on its node.
class CardRarityColor final : public CardRarityUI {
public:
  static void Describe(Class<CardRarityColor>& c);

  /// The colour of a rarity; grey for an unknown one.
  Color GetRarityColor(CardRarity rarity) const;
  void SetRarity(CardRarity rarity) override;

  Color common, special, epic, legendary;
};

/// Sets the sprite of the image on its node.
class CardRaritySprite final : public CardRarityUI {
public:
  static void Describe(Class<CardRaritySprite>& c);

  /// The sprite of a rarity; none for an unknown one.
  Ref<Sprite> GetRaritySprite(CardRarity rarity) const;
  void SetRarity(CardRarity rarity) override;

  Ref<Sprite> common, special, epic, legendary;
};

/// Activates one of four nodes. A field left empty means the child of its name.
class CardRarityContainer final : public CardRarityUI {
public:
  static void Describe(Class<CardRarityContainer>& c);

  void SetRarity(CardRarity rarity) override;
  void OnCreate() override { FindChildren(); }

  Ref<SceneNode> common, special, epic, legendary;

private:
  void FindChildren();

  bool searched = false;
};

/// Writes the rarity's untranslated name into the text on its node.
class CardRarityText final : public CardRarityUI {
public:
  static void Describe(Class<CardRarityText>& c);

  void SetRarity(CardRarity rarity) override;

  std::string prefix, suffix;
};

namespace UIUtils {

/// Shows a rarity in every rarity widget at and below a node, inactive ones too.
void SetRarityUI(const SceneNode& node, CardRarity rarity);
/// The same below each panel.
void SetRarityUI(const std::vector<Ref<UIPanel>>& panels, CardRarity rarity);
inline void SetRarityUI(const UIBase& element, CardRarity rarity) {
  SetRarityUI(element.GetPanels(), rarity);
}

}  // namespace UIUtils

}  // namespace Game
