#pragma once

#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/ScrollView.h"
#include "ui/framework/tweens/Tweener.h"

namespace Solvane::GantryUIUtils {

void SetRectTransformToFillParent(RectTransform& rect);

/// Fades a group in or out, at once without a duration. Its two flags change right away.
void SetCanvasGroupVisible(CanvasGroup& group, bool visible, bool interactable, bool blocksPointer,
                           float duration);
inline void SetCanvasGroupVisible(CanvasGroup& group, bool visible, float duration) {
  SetCanvasGroupVisible(group, visible, visible, visible, duration);
}

/// The local position of a scroll view's content that brings a target into view with the least movement.
Vector2 GetScrollTargetVertical(const ScrollView& scroll, const RectTransform& scrollContent,
                                const RectTransform& target);

/// Replays tweens from their beginning.
template <std::derived_from<Tweener> T>
void ResetTweens(const std::vector<Ref<T>>& tweeners) {
  for (const auto& tweener : tweeners) {
    tweener->ResetToBeginning();
    tweener->SetEnabled(true);
  }
}
/// Replays the tweens of a node, or also all below it, inactive ones included.
void ResetTweens(const SceneNode& node, bool recursive = false);

/// Destroys every child at the end of the frame.
void RemoveAllChildren(const Transform& transform);

/// The height of the on-screen keyboard in pixels; 0 while there is none.
int GetKeyboardHeight();

}  // namespace Solvane::GantryUIUtils
