/*
 * Places a tooltip at a position and keeps it within its parent. OnInit sets the position and
 * starts the routine that hides the content, shows it again and lays it out. UpdateLimits then
 * flips or shifts the balloon; it also runs on each update of the intro and once on opening.
 */
#include "ui/framework/UITooltip.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/input/Input.h"

namespace Solvane {

void UITooltipParameters::Describe(Class<UITooltipParameters>& c) {
  c.Name("Solvane.UI.UITooltipParameters").Extends<UIBaseParameters>();
  c.Field<&UITooltipParameters::position>("position");
}

void UITooltip::Describe(Class<UITooltip>& c) {
  c.Name("Solvane.UI.UITooltip").Extends<AnimatedUIBase>();
  c.Field<&UITooltip::mainContainer>("mainContainer").Field<&UITooltip::body>("body");
  c.Field<&UITooltip::triangle>("triangle").Field<&UITooltip::closeOnMouseUp>("closeOnMouseUp");
  c.Field<&UITooltip::flipYOnTopLimit>("flipYOnTopLimit");
  c.Field<&UITooltip::restrictBodyXToParent>("restrictBodyXToParent");
}

void UITooltip::OnAwake() {
  SetInteractable(false);
  OnTooltipAwake();
}

void UITooltip::OnInit(const UIBaseParameters* parameters) {
  // The cast gives null for absent parameters as well as for another class. The tooltip then stays
  // where it is, and OnTooltipInit still runs.
  const auto* own = dynamic_cast<const UITooltipParameters*>(parameters);
  if (own != nullptr)
    GetTransform().SetPosition(own->position);
  else
    GetLog().Error("Received parameters must extend UITooltipParameters");
  OnTooltipInit(own);
  // OnTooltipInit may have closed the tooltip already, and then there is nothing to reveal.
  if (mainContainer && OpeningOrOpen()) StartRoutine(RevealContent());
}

Routine UITooltip::RevealContent() {
  mainContainer->SetActive(false);
  co_yield EndOfFrame{};
  co_yield EndOfFrame{};
  mainContainer->SetActive(true);
  GetCanvases().RebuildLayout(GetRectTransform());  // hidden content has no size for the limits
  UpdateLimits();
}

void UITooltip::OnUpdate() {
  if (GetState() == UIState::Opening) UpdateLimits();
  // This tests whether the pointer is up, not the moment of its release, so a tooltip opened with
  // nothing held starts closing at its first update. A refusal by ValidateCloseTooltip is asked
  // again at the next one.
  if (closeOnMouseUp && OpeningOrOpen() && !GetInput().GetPointer().held) CloseTooltip();
}

void UITooltip::CloseTooltip() {
  if (ValidateCloseTooltip()) Close();
}

void UITooltip::UpdateLimits() {
  const RectTransform* parent = RectTransform::From(GetTransform().GetParent());
  if (parent == nullptr || !body) return;
  // The upper edge in the parent's coordinates: a local y of 300 and a rect reaching 100 above the
  // pivot give 400, which flips the tooltip if the parent ends at 360.
  const float top = GetTransform().GetLocalPosition().y + GetRectTransform().GetRect().GetYMax();
  if (flipYOnTopLimit && !flipped && top > parent->GetRect().GetYMax()) FlipBelowPosition();
  if (restrictBodyXToParent) KeepBodyWithin(parent->GetRect());
}

void UITooltip::FlipBelowPosition() {
  // Flips once only, since a second pass would mirror the parts back: a y of 20 becomes -20, then
  // 20 again.
  flipped = true;
  GetRectTransform().SetPivot({GetRectTransform().GetPivot().x, 1});
  if (triangle) triangle->SetEulerAngles({180, 0, 0});
  for (const auto& part : {triangle, body})
    if (part) part->SetLocalPosition({part->GetLocalPosition().x, -part->GetLocalPosition().y, 0});
}

void UITooltip::KeepBodyWithin(Rect limits) {
  // For limits from -400 to 400 and a body 200 wide, half is 100, so an x of 350 becomes 300 and
  // the triangle moves 50 the other way to keep pointing at its place. A body wider than the
  // limits counts as 800, which centres it at 0 instead of letting the two bounds cross.
  const float half = std::min(body->GetSize().x, limits.width) / 2;
  const Vector3 before = GetTransform().GetLocalPosition();
  const Vector3 after{std::max(limits.x + half, std::min(before.x, limits.GetXMax() - half)), before.y, 0};
  GetTransform().SetLocalPosition(after);
  if (triangle) triangle->SetLocalPosition(triangle->GetLocalPosition() - Vector3{after.x - before.x, 0, 0});
}

}  // namespace Solvane
