#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/common/cards/CardUIData.h"

namespace Game {

/// A card's parts towards its next level, in one of three looks: filling, full and top level. It writes into
/// all texts below it and fills the first UIFillBySize there.
class CardProgressBarUI : public Component {
public:
  static void Describe(Class<CardProgressBarUI>& c);

  /// Shows the player's progress with a card.
  void Refresh(const ICardDefinition& card);
  void Refresh(const CardUIData& data);
  /// Shows "7/20"; without a required count, the owned one alone. Animations pass fractions.
  void RefreshBar(float ownedCount, int requiredCount);
  /// Shows that the card has reached its top level.
  void RefreshMaxLevel();
  /// Writes a text into every label of the bar.
  void SetTexts(const std::string& value);
  void SetTexts(int value) { SetTexts(std::to_string(value)); }
  /// Sets the length of the fill, from 0 to 1.
  void SetFillAmount(float value);

  bool hideIfNotOwned = false;
  Ref<SceneNode> fillingContainer, fullContainer, maxLevelContainer;

private:
  void ShowOnly(const Ref<SceneNode>& shown);
};

}  // namespace Game
