/*
 * Moves a node to a new random offset from its rest position on each update while a shake runs.
 * The offset is added to the stored centre and not to the current position, so the node cannot
 * drift away.
 */
#include "ui/common/widgets/Shaker.h"

#include "engine/math/Random.h"
#include "engine/registry/Class.h"
#include "engine/scene/Time.h"
#include "engine/scene/Transform.h"

namespace Game {

void Shaker::Describe(Class<Shaker>& c) { c.Name("Game.Utils.Shaker").Extends<Component>(); }

void Shaker::UpdateCenter() { center = GetTransform().GetLocalPosition(); }

void Shaker::Shake(Vector3 maxOffset, std::optional<float> seconds) {
  force = maxOffset;
  duration = seconds;
  shaking = true;
}

void Shaker::Stop() {
  // A second call changes nothing, so it cannot pull back a node that was moved after the shake.
  if (std::exchange(shaking, false)) GetTransform().SetLocalPosition(center);
}

void Shaker::OnUpdate() {
  if (!shaking) return;
  if (duration) {
    *duration -= GetTime().GetDeltaTime();
    if (*duration <= 0) return Stop();
  }
  const Vector3 draw{Random::Float(-1, 1), Random::Float(-1, 1), Random::Float(-1, 1)};
  GetTransform().SetLocalPosition(center + Vector3::Scale(force, draw));
}

}  // namespace Game
