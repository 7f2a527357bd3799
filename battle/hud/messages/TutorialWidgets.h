#pragma once

// What the tutorial's scripts open during a battle, by the names of their templates.

#include "foundation/localization/TextLocalization.h"
#include "ui/common/widgets/Animable.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/UITutorialWidget.h"

namespace Game {

/// A hand that drags from its target, a card, to the player's mothership or another destination, over and
/// over. It hides while the player drags.
class TutorialDragBattleCardWidget final : public UITutorialWidget {
public:
  static void Describe(Class<TutorialDragBattleCardWidget>& c);

  void OnUpdate() override;

private:
  void OnTutorialWidgetInit(const UITutorialWidgetParameters& /*parameters*/) override { StartDrag(); }
  /// Only moves the start of the next cycle.
  void FollowTarget() override { initialPosition = target->GetPosition(); }
  void StopAllTweens() override;
  void OnClose() override;

  void StartDrag();
  Routine ShowAndDrag(Vector3 mothership);

  Ref<SceneNode> container;
  Ref<Animable> animable;
  Ref<Component> destination;  // a script may set it
  // In seconds, in the order of a cycle.
  float showDelay = 0.4F, delay = 0.5F, duration = 1.3F, hideDelay = 0.9F;

  Tween dragAnim;
  bool dragging = false;  // the player is
};

/// A hint that appears only when the player has hesitated.
class TutorialHelpMessageAfterTime final : public UITutorialWidget {
public:
  static void Describe(Class<TutorialHelpMessageAfterTime>& c);

  void OnUpdate() override;

private:
  void OnTutorialWidgetInit(const UITutorialWidgetParameters& /*parameters*/) override {
    container->SetActive(false);
  }

  Ref<SceneNode> container;
  Ref<TextLocalization> text;  // a script may change its key before the hint appears
  float delay = 2;
  float elapsedTime = 0;
};

class TutorialFleetDescPopup final : public UIPopup {
public:
  static void Describe(Class<TutorialFleetDescPopup>& c);
};

}  // namespace Game
