#pragma once

#include "ui/common/cards/CardUI.h"
#include "ui/common/cards/StatView.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class CardLevelUpPopupParameters : public UIPopupParameters {
public:
  const ICardDefinition* cardDefinition = nullptr;
  const ICardLevelDefinition* oldLevel = nullptr;
  const ICardLevelDefinition* newLevel = nullptr;
};

/// Celebrates an upgrade: the card's parts bar drains, and then the stats that grew count up. A tap skips the
/// current phase, and after the last one closes the popup.
class CardLevelUpPopup final : public UIPopupWith<CardLevelUpPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "CardLevelUpPopup";

  static void Describe(Class<CardLevelUpPopup>& c);

  /// Opens the popup for two levels of a card, counted from 0.
  static Ref<CardLevelUpPopup> Show(const ICardDefinition& card, int oldLevel, int newLevel);

protected:
  void OnPopupInit(const CardLevelUpPopupParameters& parameters) override;

private:
  Routine PlayLevelUp(int spentParts, StatViews stats);
  Routine DrainParts(int spentParts);
  Routine CountUp(StatView stat);

  Ref<CardUI> cardBlueprint;
  Ref<Transform> cardHolder, statsGrid;
  Ref<ClickEventListener> clickListener;
  Ref<SceneNode> continueHint;  // appears once a tap closes the popup
  // In seconds.
  float initialDelay = 0.3F, totalProgressTime = 1, totalStatTime = 0.5F, finalDelay = 0.5F;

  Ref<CardUI> cardUI;
  bool popupClicked = false;
};

}  // namespace Game
