#pragma once

// Celebrates a new player level: health and damage of the mothership, then of the companions, count up from
// those of the level before. A tap finishes the ship that is counting; after both, a tap closes the popup.

#include "engine/ui/text/Text.h"
#include "menus/profile/MainShips.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/interactables/ClickEventListener.h"

namespace Game {

/// The gains of one kind of ship.
class PlayerLevelUpPopupStatsItem final : public Component {
public:
  using Level = GameBattle::IUnitLevelDefinition;

  static void Describe(Class<PlayerLevelUpPopupStatsItem>& c);

  /// Fades the title in, then counts health and damage up. The levels must outlive the routine.
  Routine AnimateStats(const Level* oldLevel, const Level* newLevel, float titleTime, float statAlphaTime,
                       float statValueTime);
  /// Makes the running animation jump to its end.
  void PopupClicked() { popupClicked = true; }

  void OnCreate() override { SetAlpha(0); }

private:
  struct Line {
    Ref<CanvasGroup> container;
    Ref<Text> value, bonus;
  };

  Routine AnimateStat(Line line, int oldValue, int newValue, float alphaTime, float valueTime);
  void ShowFinalState(const Level& oldLevel, const Level& newLevel);
  void SetAlpha(float alpha);

  Ref<CanvasGroup> titleContainer, hpContainer, damageContainer;
  Ref<Text> hp, hpBonus, damage, damageBonus;

  bool popupClicked = false;
};

class PlayerLevelUpPopup final : public UIPopup {
public:
  static void Describe(Class<PlayerLevelUpPopup>& c);

private:
  void OnPopupInit(const UIPopupParameters* parameters) override;
  /// Fades the popup out, unless another waits to follow it.
  void PlayOutroAnimation() override;
  Tween GetOutroTweenAnimation() override { return Tween::Alpha(*canvasGroup, 0, outroDuration); }
  void OnPopupPointerUp();
  Routine PlayLevelUp(int oldLevel, int newLevel);

  Ref<Text> level;
  Ref<PlayerLevelUpPopupStatsItem> mothershipStatsItem, companionsStatsItem;
  Ref<ClickEventListener> clickListener;
  Ref<SceneNode> continueHint;  // shown once a tap closes the popup
  float initialDelay = 0.3F, statTitleTime = 0.3F, statAlphaTime = 0.3F, statValueTime = 0.3F;
  float finalDelay = 0.5F;

  bool popupClicked = false;
};

}  // namespace Game
