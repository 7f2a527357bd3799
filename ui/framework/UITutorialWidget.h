#pragma once

#include "base/Optional.h"
#include "ui/framework/AnimatedUIBase.h"

namespace Solvane {

/// The base of what tutorial widgets are opened with. A target goes before a position.
class UITutorialWidgetParameters : public UIBaseParameters {
public:
  static void Describe(Class<UITutorialWidgetParameters>& c);

  Optional<Vector3> position;  // in the world
  Ref<Transform> target;
  bool followTarget = false;
};

/// An overlay that the tutorial places at a node or a position.
class UITutorialWidget : public AnimatedUIBase {
public:
  static void Describe(Class<UITutorialWidget>& c);

  void OnLateUpdate() override;

protected:
  virtual void OnTutorialWidgetAwake() {}
  /// Fills the widget, which stands at its place already.
  virtual void OnTutorialWidgetInit(const UITutorialWidgetParameters& /*parameters*/) {}
  /// Moves the widget to its target, late in every frame while it follows one.
  virtual void FollowTarget() { GetTransform().SetPosition(target->GetPosition()); }

  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;

  Ref<Transform> target;
  bool followTarget = false;
  Vector3 initialPosition;  // in the world, right after the widget was placed
};

}  // namespace Solvane
