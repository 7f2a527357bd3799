/*
 * Helpers for laying out, fading, scrolling and resetting interface nodes. Most act at once on
 * what they are given; fades alone leave state behind, in a list shared by all canvas groups.
 */
#include "ui/framework/widgets/GantryUIUtils.h"

#include "engine/animation/Tween.h"
#include "engine/device/Device.h"
#include "engine/scene/Statics.h"
#include "foundation/utils/GantryUtils.h"

namespace Solvane::GantryUIUtils {

namespace {

/// The fades that may still run: a new one must stop its group's last, or that could have the last word.
std::vector<std::pair<Ref<CanvasGroup>, Tween>> fades;

}  // namespace

void SetRectTransformToFillParent(RectTransform& rect) {
  rect.SetLocalPosition({});
  rect.SetLocalScale(Vector3::one);
  rect.SetLocalRotation({});
  rect.SetAnchorMin({0, 0});
  rect.SetAnchorMax({1, 1});
  rect.SetOffset({});
  rect.SetOwnSize({});
  rect.SetPivot({0.5F, 0.5F});
}

void SetCanvasGroupVisible(CanvasGroup& group, bool visible, bool interactable, bool blocksPointer,
                           float duration) {
  for (auto& [faded, fade] : fades)
    if (faded.Get() == &group) fade.Stop();
  // Also drops fades that have ended or lost their group, so the list does not grow with each
  // call.
  std::erase_if(fades, [](const auto& fade) { return !fade.first || !fade.second.Running(); });

  const float alpha = visible ? 1 : 0;
  if (duration > 0) {
    // The list is static and would otherwise keep its entries beyond the host's end.
    ResetWhenHostEnds([] { fades.clear(); });
    fades.emplace_back(&group, Tween::Alpha(group, alpha, duration).Start());
  } else {
    group.alpha = alpha;
  }
  group.interactable = interactable;
  group.blocksPointer = blocksPointer;
}

Vector2 GetScrollTargetVertical(const ScrollView& scroll, const RectTransform& scrollContent,
                                const RectTransform& target) {
  const float y = scroll.GetTransform().PointToLocal(target.GetPosition()).y;
  const Rect view = scroll.GetRectTransform().GetRect();
  // Both distances are measured in the scroll view's space, with y upward. In a view from 0 to
  // 100, a target from -30 to -10 gives a `below` of -30, and the content moves up by 30. A target
  // that is already inside gives 0. One that sticks out at both ends is aligned at the bottom.
  const float above = y + target.GetRect().GetYMax() - view.GetYMax();
  const float below = y + target.GetRect().y - view.y;
  const float shift = below < 0 ? below : std::max(above, 0.0F);
  return {scrollContent.GetLocalPosition().x, scrollContent.GetLocalPosition().y - shift};
}

void ResetTweens(const SceneNode& node, bool recursive) {
  ResetTweens(recursive ? node.GetComponentsBelow<Tweener>(true) : node.GetComponents<Tweener>());
}

void RemoveAllChildren(const Transform& transform) { GantryUtils::DestroyChildren(transform); }

int GetKeyboardHeight() { return GetDevice().GetKeyboardHeight(); }

}  // namespace Solvane::GantryUIUtils
