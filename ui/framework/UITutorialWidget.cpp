/*
 * Places a tutorial widget at its target or position, then moves it after the target late in the
 * frame if asked to. OnInit settles the place first, so OnTutorialWidgetInit can rely on it.
 */
#include "ui/framework/UITutorialWidget.h"

#include "engine/registry/Class.h"

namespace Solvane {

void UITutorialWidgetParameters::Describe(Class<UITutorialWidgetParameters>& c) {
  c.Name("Solvane.UI.UITutorialWidgetParameters").Extends<UIBaseParameters>();
  c.Field<&UITutorialWidgetParameters::position>("position")
      .Field<&UITutorialWidgetParameters::target>("target");
  c.Field<&UITutorialWidgetParameters::followTarget>("followTarget");
}

void UITutorialWidget::Describe(Class<UITutorialWidget>& c) {
  c.Name("Solvane.UI.UITutorialWidget").Extends<AnimatedUIBase>();
}

void UITutorialWidget::OnAwake() {
  SetInteractable(false);
  OnTutorialWidgetAwake();
}

void UITutorialWidget::OnInit(const UIBaseParameters* parameters) {
  // Stands in when there are no usable parameters, so the hook gets a valid reference. It lives
  // only until OnInit returns, so an override must not keep that reference.
  const UITutorialWidgetParameters defaults;
  const auto* own = ParametersAs<UITutorialWidgetParameters>(parameters, "UITutorialWidgetParameters");
  const UITutorialWidgetParameters& used = own != nullptr ? *own : defaults;
  if (used.target) {
    target = used.target;
    GetTransform().SetPosition(target->GetPosition());
  } else {
    // With neither target nor position, the widget stays where it was created.
    used.position.IfPresent([this](Vector3 position) { GetTransform().SetPosition(position); });
  }
  // The target is kept even when this is false, so a subclass can start following later.
  followTarget = used.followTarget;
  initialPosition = GetTransform().GetPosition();
  OnTutorialWidgetInit(used);
}

void UITutorialWidget::OnLateUpdate() {
  if (target && followTarget) FollowTarget();
}

}  // namespace Solvane
