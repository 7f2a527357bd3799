/*
 * Casts rays through the cells of a WorldRaycastTarget and reports the shapes they strike. Raycast
 * takes the closest of the hits that RaycastAll gathers, and RaycastAll sends each of its rays
 * through RaycastInternal, which walks the cells and tests the shapes found there. The scratch
 * vectors are members that every call refills, so one instance must not run two casts at once.
 */
#include "simulation/world/WorldRaycast.h"

#include <algorithm>

#include "simulation/world/CellWalk.h"
#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

bool WorldRaycast::Raycast(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition,
                           const WorldShape& shape, WorldRaycastHitInfo& hitInfo, int collisionMask,
                           std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities) {
  RaycastAll(world, fromPosition, toPosition, shape, collisionMask, entitiesToIgnore, ignoreDynamicEntities,
             tmpHits);
  // Measured from the centre start for side rays too: with radius 3, a side hit 4 ahead counts 9 +
  // 16 = 25 and loses to a centre hit 4.5 ahead, which counts 20.25.
  const auto distance = [&](const WorldRaycastHitInfo& hit) {
    return (hit.hitPoint - fromPosition).GetSqrMagnitude();
  };
  // On a tie the earliest entry wins, which favours the centre line because it is cast first.
  const auto nearest = std::min_element(tmpHits.begin(), tmpHits.end(), [&](const auto& a, const auto& b) {
    return distance(a) < distance(b);
  });
  const bool hit = nearest != tmpHits.end();
  hitInfo = hit ? *nearest : WorldRaycastHitInfo{};
  return hit;
}

void WorldRaycast::RaycastAll(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition,
                              const WorldShape& shape, int collisionMask,
                              std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities,
                              std::vector<WorldRaycastHitInfo>& toReturn) {
  toReturn.clear();
  // Without a length there is no direction from which to derive the side rays.
  if (fromPosition == toPosition) return;
  const auto cast = [&](FVector2 offset) {
    WorldRaycastHitInfo hit;
    if (RaycastInternal(world, fromPosition + offset, toPosition + offset, hit, collisionMask,
                        entitiesToIgnore, ignoreDynamicEntities))
      toReturn.push_back(hit);
  };
  cast(FVector2::zero);
  // For a rectangle this is half the diagonal, so 6 by 8 gives 5, whatever the direction of the
  // cast.
  const fint radius = shape.GetType() == WorldShapeType::Circle
                          ? shape.GetCircleRadius()
                          : (shape.GetRectangleSize() * fint::half).GetMagnitude();
  if (radius <= fint::zero) return;
  const FVector2 side = (toPosition - fromPosition).GetNormalized().GetNormal() * radius;
  cast(side);
  cast(-side);
}

// Casts a single ray without width. A ray with either end outside the world hits nothing, and
// hitInfo is written only when something is hit.
bool WorldRaycast::RaycastInternal(WorldRaycastTarget& world, FVector2 fromPosition, FVector2 toPosition,
                                   WorldRaycastHitInfo& hitInfo, int collisionMask,
                                   std::span<SimulationEntity* const> entitiesToIgnore,
                                   bool ignoreDynamicEntities) {
  const auto isValid = [&](FVector2 position) {
    const IntVector2 cell = WorldConversions::WorldPositionToCellPosition(position);
    return world.IsValidPosition(cell.x, cell.y);
  };
  if (fromPosition == toPosition || !isValid(fromPosition) || !isValid(toPosition)) return false;

  const auto ignored = [&](const WorldTransform& transform) {
    return (ignoreDynamicEntities && transform.IsDynamic()) ||
           std::find(entitiesToIgnore.begin(), entitiesToIgnore.end(), transform.GetEntity()) !=
               entitiesToIgnore.end();
  };
  fint nearest = fint::MaxValue;
  WalkCells(fromPosition, toPosition, [&](int x, int y) {
    world.GetSolidRaycastShapesAt(x, y, collisionMask, collisionMask, tmpShapes);
    for (const WorldRaycastShape& target : tmpShapes) {
      if (IsLive(target.transform) && ignored(*target.transform)) continue;
      // A shape is a little smaller for rays, so that none hits the edge it runs along.
      FVector2 hitPoint;
      if (!target.shape.WithOvershoot(-fint::step)
               .Raycast(target.position, fromPosition, toPosition, hitPoint))
        continue;
      const fint distance = (hitPoint - fromPosition).GetSqrMagnitude();
      // A shape can be registered in several cells, so a hit beyond this cell is left to the cell
      // that contains it. Accepting it here could hide a nearer shape in a cell between.
      if (WorldConversions::WorldPositionToCellPosition(hitPoint) != IntVector2{x, y} || distance >= nearest)
        continue;
      nearest = distance;
      hitInfo = {hitPoint, target.transform};
    }
    // An accepted hit lies in the current cell, so the cells further along the ray need no search.
    return nearest == fint::MaxValue;
  });
  return nearest != fint::MaxValue;
}

}  // namespace DeterministicSimulation
