#pragma once

// Where a UI element must stand to be seen over a point of the battlefield. Without a canvas, that is the
// point itself.

#include "battle/view/WorldView.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"

namespace Game::BattleUIUtils {

/// The world position on a canvas that covers a scene position, as `camera` shows it.
Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Ref<Canvas>& canvas);
/// The same on the canvas that `element` belongs to.
Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Transform& element);

// The same two for a position of the simulation.
inline Vector3 GetUIPositionFromWorldPosition(FVector2 position, const Camera& camera,
                                              const Ref<Canvas>& canvas) {
  return GetUIPositionFromWorldPosition(WorldView::ToVector3(position), camera, canvas);
}
inline Vector3 GetUIPositionFromWorldPosition(FVector2 position, const Camera& camera,
                                              const Transform& element) {
  return GetUIPositionFromWorldPosition(WorldView::ToVector3(position), camera, element);
}

/// Moves an element that hangs on the middle of its parent sideways, until it lies `margin` from both sides.
void KeepBetweenSides(RectTransform& element, float margin = 0);

}  // namespace Game::BattleUIUtils
