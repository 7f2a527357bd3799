/*
 * Projects battlefield points through the camera's pixels onto a canvas plane, and limits how far
 * centred elements may shift sideways.
 */
#include "battle/view/BattleUIUtils.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

namespace Game::BattleUIUtils {

Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Ref<Canvas>& canvas) {
  if (!canvas) return position;
  const Vector3 pixel = camera.WorldToScreen(position);
  const RectTransform& area = RectTransform::Of(canvas->GetNode());
  // A pixel that yields no point on the canvas falls back to the local origin.
  const Vector2 local = area.GetPointAt({pixel.x, pixel.y}, *canvas->GetCamera()).value_or(Vector2());
  return area.PointToWorld({local.x, local.y, 0});
}

Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Transform& element) {
  return GetUIPositionFromWorldPosition(position, camera, element.GetNode().GetComponentInParents<Canvas>());
}

void KeepBetweenSides(RectTransform& element, float margin) {
  const RectTransform* parent = RectTransform::From(element.GetParent());
  if (parent == nullptr) return;
  // Parent 100 wide, element 20, margin 5: the offset may run from -35 to 35. The floor of zero
  // keeps clamp's bounds in order and centres an element that is too wide.
  const float room = std::max((parent->GetSize().x - element.GetSize().x) / 2 - margin, 0.0F);
  const Vector2 place = element.GetOffset();
  element.SetOffset({std::clamp(place.x, -room, room), place.y});
}

}  // namespace Game::BattleUIUtils
