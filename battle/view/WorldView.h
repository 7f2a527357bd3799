#pragma once

#include <memory>

#include "battle/view/Namespaces.h"
#include "engine/scene/Layers.h"
#include "simulation/math/FVector3.h"

namespace Game {

/// Converts between the simulation's plane, the scene and the screen. The simulation's (x, y) is the scene's
/// (x, 0, y).
class WorldView final : public Component {
public:
  static constexpr int FLOOR_LAYER = Layers::FLOOR;
  static constexpr std::uint32_t FLOOR_LAYER_MASK = 1U << FLOOR_LAYER;

  static void Describe(Class<WorldView>& c);

  /// The scene position of a point on the simulation's plane.
  static Vector3 ToVector3(FVector2 position) { return {position.x.ToFloat(), 0, position.y.ToFloat()}; }
  /// The scene position of a point in the simulation's space.
  static Vector3 ToVector3(FVector3 position) {
    return {position.x.ToFloat(), position.y.ToFloat(), position.z.ToFloat()};
  }

  void Init(World& battleWorld);
  void Clear() { world = nullptr; }

  /// Finds the lower corner of the world cell under a pixel. False, with (0, 0), when there is no such cell.
  bool GetWorldPositionAtScreenPosition(Vector3 screenPosition, FVector2& outWorldPosition) const;

private:
  std::shared_ptr<World> world;
};

}  // namespace Game
