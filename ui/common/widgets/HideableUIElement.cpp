/*
 * Slides an element between its authored offset and a hidden one. Prepare records the authored
 * offset before the first move, and both end points derive from it. Subclasses can replace the two
 * tweens, while Hide and Show still start them and keep the hiding and showing flags.
 */
#include "ui/common/widgets/HideableUIElement.h"

#include "engine/registry/Class.h"
#include "engine/registry/MathTypes.h"

namespace Game {

void HideableUIElement::Describe(Class<HideableUIElement>& c) {
  using Self = HideableUIElement;
  c.Name("Game.UI.HideableUIElement").Extends<Component>();
  c.Field<&Self::hiddenPositionOffset>("hiddenPositionOffset").Field<&Self::startHidden>("startHidden");
  c.Field<&Self::hideEaseType>("hideEaseType").Field<&Self::hideDuration>("hideDuration");
  c.Field<&Self::showEaseType>("showEaseType").Field<&Self::showDuration>("showDuration");
  c.Property<&Self::Hiding>("Hiding").Property<&Self::Showing>("Showing");
}

void HideableUIElement::OnCreate() { Prepare(); }

void HideableUIElement::Prepare() {
  // The flag is set before the rest runs, because Hide calls Prepare again and would otherwise
  // recurse without end.
  if (std::exchange(prepared, true)) return;
  initialPosition = GetRectTransform().GetOffset();
  if (startHidden) Hide(false);
}

void HideableUIElement::Hide(bool animated) {
  Prepare();
  // An immediate move leaves the flags and any running tween as they are.
  if (!animated) return GetRectTransform().SetOffset(GetHiddenPosition());
  // Raised before the start, so that the completion can only clear it afterwards.
  hiding = true;
  hideTween = GetHideTweenAnimation();
  hideTween.SetOnComplete(Bound(this, [this] { hiding = false; })).Start();
}

void HideableUIElement::Show(bool animated) {
  Prepare();
  if (!animated) return GetRectTransform().SetOffset(initialPosition);
  showing = true;
  showTween = GetShowTweenAnimation();
  showTween.SetOnComplete(Bound(this, [this] { showing = false; })).Start();
}

Tween HideableUIElement::GetHideTweenAnimation() {
  return SlideFrom(initialPosition, GetHiddenPosition(), hideDuration).SetEase(hideEaseType);
}

Tween HideableUIElement::GetShowTweenAnimation() {
  return SlideFrom(GetHiddenPosition(), initialPosition, showDuration).SetEase(showEaseType);
}

Tween HideableUIElement::SlideFrom(Vector2 start, Vector2 end, float seconds) {
  // The start is fixed instead of read from the rectangle: with a place of (0, 100) and an offset
  // of (0, -300), Show begins at (0, -200) even if the element is elsewhere.
  return Tween::To(
      GetRectTransform(), [start](RectTransform&) { return start; }, &RectTransform::SetOffset, end, seconds);
}

void HideableUIElement::StopAllTweens() {
  hiding = showing = false;
  showTween.Stop();
  hideTween.Stop();
}

}  // namespace Game
