#pragma once

#include <optional>

#include "engine/math/Vector.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Shakes its node around a rest position.
class Shaker final : public Component {
public:
  static void Describe(Class<Shaker>& c);

  /// Takes the node's local position as the rest position; call it after moving the node.
  void UpdateCenter();
  /// Shakes by at most `maxOffset` along each axis, for a time in seconds or until Stop.
  void Shake(Vector3 maxOffset, std::optional<float> seconds = {});
  /// Ends a running shake and puts the node back.
  void Stop();

  void OnCreate() override { UpdateCenter(); }
  void OnUpdate() override;

private:
  Vector3 center;
  std::optional<float> duration;  // what is left of it
  Vector3 force;
  bool shaking = false;
};

}  // namespace Game
