/*
 * Binds the tween base to concrete properties: opacity, position, scale and rotation. Begin
 * restarts the node's component, reads the property as the start and stores the target; later
 * steps reach Apply, which blends the two ends and writes through SetValue. If the graphic or
 * canvas group is absent, its opacity reads as 1 and writes do nothing.
 */
#include "ui/framework/tweens/Tweeners.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace Solvane {

namespace {

// `from` and `to` are looked up in T, so each tween registers them with its own type. T is a
// template parameter, hence the `template` keyword before the chained calls.
template <class T>
void DescribeTweener(Class<T>& c, std::string_view name) {
  c.Name(name).template Extends<Tweener>().template Field<&T::from>("From").template Field<&T::to>("To");
}

}  // namespace

// --- Alpha ---

void TweenAlpha::Describe(Class<TweenAlpha>& c) { DescribeTweener(c, "Solvane.Tweening.TweenAlpha"); }

Ref<TweenAlpha> TweenAlpha::Begin(SceneNode& node, float seconds, float alpha) {
  return BeginTowards<TweenAlpha>(node, seconds, alpha);
}

float TweenAlpha::GetValue() const {
  const auto graphic = GetNode().GetComponent<Graphic>();
  return graphic ? graphic->GetColor().a : 1;
}

void TweenAlpha::SetValue(float value) {
  const auto graphic = GetNode().GetComponent<Graphic>();
  if (!graphic) return;
  // The color is read again at each write, so a change of its other channels during the fade is
  // kept.
  const Color color = graphic->GetColor();
  graphic->SetColor({color.r, color.g, color.b, value});
}

void AlphaTweener::Apply(float eased, bool isFinished) {
  // With ends 0 and 0.5, a curve value of 1.2 would give 0.6; clamped to 1 it gives 0.5.
  ValueTweener::Apply(std::clamp(eased, 0.0F, 1.0F), isFinished);
}

// --- Alpha of a canvas group ---

void TweenCanvasGroupAlpha::Describe(Class<TweenCanvasGroupAlpha>& c) {
  DescribeTweener(c, "Solvane.Tweening.TweenCanvasGroupAlpha");
}

Ref<TweenCanvasGroupAlpha> TweenCanvasGroupAlpha::Begin(SceneNode& node, float seconds, float alpha) {
  return BeginTowards<TweenCanvasGroupAlpha>(node, seconds, alpha);
}

float TweenCanvasGroupAlpha::GetValue() const {
  const auto group = GetNode().GetComponent<CanvasGroup>();
  return group ? group->alpha : 1;
}

void TweenCanvasGroupAlpha::SetValue(float value) {
  if (const auto group = GetNode().GetComponent<CanvasGroup>()) group->alpha = value;
}

// --- Position ---

void TweenPosition::Describe(Class<TweenPosition>& c) {
  DescribeTweener(c, "Solvane.Tweening.TweenPosition");
}

// Uses the space the component is already set to, which for a newly added one is local.
Ref<TweenPosition> TweenPosition::Begin(SceneNode& node, float seconds, Vector3 position) {
  return BeginTowards<TweenPosition>(node, seconds, position);
}

Ref<TweenPosition> TweenPosition::Begin(SceneNode& node, float seconds, Vector3 position, bool inWorldSpace) {
  // The space must be set before the other Begin reads the start value, because GetValue depends
  // on it. Otherwise a local start could be blended with a world target. The second call finds the
  // same component and restarts it.
  Tweener::Begin<TweenPosition>(node, seconds)->worldSpace = inWorldSpace;
  return Begin(node, seconds, position);
}

Vector3 TweenPosition::GetValue() const {
  return worldSpace ? GetTransform().GetPosition() : GetTransform().GetLocalPosition();
}

void TweenPosition::SetValue(Vector3 value) {
  worldSpace ? GetTransform().SetPosition(value) : GetTransform().SetLocalPosition(value);
}

// --- Scale ---

void TweenScale::Describe(Class<TweenScale>& c) { DescribeTweener(c, "Solvane.Tweening.TweenScale"); }

Ref<TweenScale> TweenScale::Begin(SceneNode& node, float seconds, Vector3 scale) {
  return BeginTowards<TweenScale>(node, seconds, scale);
}

// --- Rotation ---

void TweenRotation::Describe(Class<TweenRotation>& c) {
  DescribeTweener(c, "Solvane.Tweening.TweenRotation");
  c.Field<&TweenRotation::quaternionLerp>("QuaternionLerp");
}

Ref<TweenRotation> TweenRotation::Begin(SceneNode& node, float seconds, Quaternion rotation) {
  return BeginTowards<TweenRotation>(node, seconds, rotation.GetEulerAngles());
}

void TweenRotation::Apply(float eased, bool /*isFinished*/) {
  eased = std::clamp(eased, 0.0F, 1.0F);
  // From 350 to 10 degrees about one axis, blending the angles passes 180 halfway, while the
  // quaternions turn only 20 degrees through 0.
  SetValue(quaternionLerp ? Quaternion::Slerp(Quaternion::Euler(from), Quaternion::Euler(to), eased)
                          : Quaternion::Euler(Vector3::Lerp(from, to, eased)));
}

}  // namespace Solvane
