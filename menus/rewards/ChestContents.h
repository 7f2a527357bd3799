#pragma once

#include "engine/registry/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/text/Text.h"
#include "model/catalogs/ChestChancesDefinition.h"
#include "ui/common/cards/CardTypes.h"

namespace Game {

/// The least number of cards of one rarity in a chest.
class ChestInfoPopupItem final : public Component {
public:
  static void Describe(Class<ChestInfoPopupItem>& c);

  void Init(int count, CardRarity rarity);

private:
  Ref<Text> value;
};

/// A second base for popups and tooltips that list what a chest holds: gold, cards, and cards by rarity.
class ChestContents {
protected:
  /// Adds the template fields of the list to those of the derived class.
  template <class T>
  static void DescribeContents(Class<T>& c) {
    c.template Field<&ChestContents::goldContainer>("GoldContainer");
    c.template Field<&ChestContents::goldReward>("GoldReward");
    c.template Field<&ChestContents::cardsContainer>("CardsContainer");
    c.template Field<&ChestContents::cardsReward>("CardsReward");
    c.template Field<&ChestContents::detailsContainer>("DetailsContainer");
    c.template Field<&ChestContents::contentsGrid>("ContentsGrid");
    c.template Field<&ChestContents::contentsGridItemBlueprint>("ContentsGridItemBlueprint");
  }

  /// Fills the list, and hides the lines of what the chest lacks.
  void ShowContents(const GameCatalog::ChestChancesDefinition& chances);

private:
  Ref<SceneNode> goldContainer, cardsContainer, detailsContainer;
  Ref<Text> goldReward, cardsReward;
  Ref<GridLayout> contentsGrid;
  Ref<ChestInfoPopupItem> contentsGridItemBlueprint;
};

}  // namespace Game
