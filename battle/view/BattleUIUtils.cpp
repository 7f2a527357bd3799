#include "battle/view/BattleUIUtils.h"

#include "engine/ui/RectTransform.h"

namespace Game::BattleUIUtils {

Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Ref<Canvas>& canvas) {
  if (!canvas) return position;
  const Vector3 pixel = camera.WorldToScreen(position);
  const RectTransform& area = RectTransform::Of(canvas->GetNode());
  const Vector2 local = area.GetPointAt({pixel.x, pixel.y}, *canvas->GetCamera()).value_or(Vector2());
  return area.PointToWorld({local.x, local.y, 0});
}

Vector3 GetUIPositionFromWorldPosition(Vector3 position, const Camera& camera, const Transform& element) {
  return GetUIPositionFromWorldPosition(position, camera, element.GetNode().GetComponentInParents<Canvas>());
}

}  // namespace Game::BattleUIUtils
