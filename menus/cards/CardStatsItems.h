#pragma once

// The stat lines of the card info popup and of the card level-up popup.

#include "engine/ui/Image.h"
#include "engine/ui/text/Text.h"
#include "ui/common/cards/StatView.h"

namespace Game {

/// What both kinds of line have: an icon, a caption, a value and a gain.
class CardStatsItem : public Component {
public:
  static void Describe(Class<CardStatsItem>& c);

protected:
  /// Shows a stat's icon and caption.
  void ShowDefinition(const GameCatalog::StatViewDefinition& definition);

  Ref<Image> icon;
  Ref<Text> value, valueBonus;
};

/// A stat with the gain of the next level.
class CardInfoStatsItem final : public CardStatsItem {
public:
  static void Describe(Class<CardInfoStatsItem>& c);

  /// A new line for a place in a grid of two columns; an empty bonus is not shown.
  static Ref<CardInfoStatsItem> Create(const GameCatalog::StatViewDefinition& definition, int index,
                                       std::string valueText, const std::string& bonusText,
                                       std::string_view blueprint);

private:
  Ref<SceneNode> back1, back2;  // the backgrounds of even and odd rows
};

/// A stat that counts up to its new value.
class CardLevelUpStatsItem final : public CardStatsItem {
public:
  static void Describe(Class<CardLevelUpStatsItem>& c);

  /// A new line for a stat's old value and its gain.
  static Ref<CardLevelUpStatsItem> Create(const GameCatalog::StatViewDefinition& definition, StatView stat);
  /// Shows a point of the count-up; from 1 on, the new value and the gain.
  void Show(float animationRatio);

private:
  std::optional<StatView> statView;
};

}  // namespace Game
