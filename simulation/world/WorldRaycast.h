#pragma once

// Casts a shape from one point to another. It is approximated by up to three rays: the centre line, and one
// on each side of it at the shape's radius.

#include <span>
#include <vector>

#include "simulation/world/WorldShape.h"

namespace DeterministicSimulation {

class SimulationEntity;
class WorldTransform;

struct WorldRaycastHitInfo {
  FVector2 hitPoint;
  WorldTransform* hitTransform = nullptr;  // none when a blocked cell was hit
};

struct WorldRaycastShape {
  WorldShape shape;
  FVector2 position;
  WorldTransform* transform = nullptr;  // none for a blocked cell
};

/// The part of the world that a raycast needs.
class WorldRaycastTarget {
public:
  virtual ~WorldRaycastTarget() = default;
  virtual bool IsValidPosition(int x, int y) const = 0;
  /// Collects the shapes that can stop a ray in this cell.
  virtual void GetSolidRaycastShapesAt(int x, int y, int collisionMask, int targetLayer,
                                       std::vector<WorldRaycastShape>& toReturn) = 0;
};

class WorldRaycast {
public:
  /// Finds the hit nearest to the start.
  bool Raycast(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition, const WorldShape& shape,
               WorldRaycastHitInfo& hitInfo, int collisionMask,
               std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities);
  /// Finds the first hit of each ray.
  void RaycastAll(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition,
                  const WorldShape& shape, int collisionMask,
                  std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities,
                  std::vector<WorldRaycastHitInfo>& toReturn);

private:
  bool RaycastInternal(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition,
                       WorldRaycastHitInfo& hitInfo, int collisionMask,
                       std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities);

  std::vector<WorldRaycastShape> tmpShapes;
  std::vector<WorldRaycastHitInfo> tmpHits;
};

}  // namespace DeterministicSimulation
