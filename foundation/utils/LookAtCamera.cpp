/*
 * Late in the update, turns the node to the main camera's position, or to its negation, and then
 * restores the angles of the ignored axes.
 */
#include "foundation/utils/LookAtCamera.h"

#include "engine/drawing/Camera.h"
#include "engine/registry/Value.h"
#include "engine/scene/Transform.h"

namespace Solvane {

void LookAtCamera::Describe(Class<LookAtCamera>& c) {
  c.Name("Solvane.Utils.LookAtCamera").Field<&LookAtCamera::invert>("invert");
  c.Field<&LookAtCamera::ignoreX>("ignoreX").Field<&LookAtCamera::ignoreY>("ignoreY");
  c.Field<&LookAtCamera::ignoreZ>("ignoreZ");
}

void LookAtCamera::OnLateUpdate() {
  const auto camera = Camera::GetMain();
  if (!camera) return;
  Transform& place = GetTransform();
  const Vector3 position = camera->GetTransform().GetPosition();
  // Must be read before LookAt changes the rotation. With ignoreX alone, (10, 20, 0) and a look of
  // (5, 90, 0) give (10, 90, 0).
  const Vector3 present = place.GetEulerAngles();
  place.LookAt(invert ? -position : position);
  const Vector3 look = place.GetEulerAngles();
  place.SetEulerAngles(
      {ignoreX ? present.x : look.x, ignoreY ? present.y : look.y, ignoreZ ? present.z : look.z});
}

}  // namespace Solvane
