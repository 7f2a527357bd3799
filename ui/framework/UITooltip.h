#pragma once

#include "ui/framework/AnimatedUIBase.h"

namespace Solvane {

/// The base of what tooltips are opened with.
class UITooltipParameters : public UIBaseParameters {
public:
  static void Describe(Class<UITooltipParameters>& c);

  Vector3 position;  // in the world: what the tooltip points at
};

/// A balloon that points at a position, stays inside the display and closes when the pointer is released.
class UITooltip : public AnimatedUIBase {
public:
  static void Describe(Class<UITooltip>& c);

  /// Starts closing if ValidateCloseTooltip agrees.
  void CloseTooltip();

  void OnUpdate() override;

  Ref<SceneNode> mainContainer;  // the content, hidden until its layout has settled
  Ref<RectTransform> body, triangle;
  bool closeOnMouseUp = true;
  bool flipYOnTopLimit = true;
  bool restrictBodyXToParent = true;

protected:
  virtual void OnTooltipAwake() {}
  /// Fills the tooltip; the parameters may be null.
  virtual void OnTooltipInit(const UITooltipParameters* /*parameters*/) {}
  /// False refuses to close.
  virtual bool ValidateCloseTooltip() { return true; }

  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;
  void OnOpen() override { UpdateLimits(); }

private:
  Routine RevealContent();
  void UpdateLimits();
  void FlipBelowPosition();
  void KeepBodyWithin(Rect limits);

  bool flipped = false;
};

}  // namespace Solvane
