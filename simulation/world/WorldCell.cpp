/*
 * Keeps the transforms registered in one cell and decides whether a shape placed there would hit
 * something. The obstacles are a subset of the children, filled and emptied along with them, so
 * that a query that ignores dynamic bodies need not look through a crowd. A cell without links
 * counts as blocked, which ties the neighbour list to the collision tests.
 */
#include "simulation/world/WorldCell.h"

#include <algorithm>

#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

namespace {

// The list is sorted on demand, so the last item may fill the gap.
void RemoveUnordered(std::vector<WorldTransform*>& list, WorldTransform* transform) {
  const auto place = std::find(list.begin(), list.end(), transform);
  if (place == list.end()) return;
  *place = list.back();
  list.pop_back();
}

bool IsObstacle(const WorldTransform& transform) { return transform.IsSolid() && !transform.IsDynamic(); }

}  // namespace

// Sorts in place and returns the live list, so no transform may be added or removed while a caller
// walks it.
const std::vector<WorldTransform*>& WorldCell::GetChildren() {
  std::sort(children.begin(), children.end(), WorldTransform::RegisteredBefore);
  return children;
}

void WorldCell::AddWorldTransform(WorldTransform& transform) {
  children.push_back(&transform);
  if (IsObstacle(transform)) obstacles.push_back(&transform);
}

void WorldCell::RemoveWorldTransform(WorldTransform& transform) {
  RemoveUnordered(children, &transform);
  // IsObstacle must answer as it did when the transform was added, or the pointer would stay
  // behind in the obstacles.
  if (IsObstacle(transform)) RemoveUnordered(obstacles, &transform);
}

void WorldCell::RemoveNeighbor(const WorldCell& neighbor) {
  const auto end = neighbors.begin() + neighborsCount;
  const auto place = std::find(neighbors.begin(), end, &neighbor);
  if (place != end) *place = neighbors[--neighborsCount];
}

// Each neighbour drops its own link to this cell, so the list walked here does not change. A
// neighbour that loses its last link becomes blocked as well.
void WorldCell::Disconnect() {
  for (WorldCell* neighbor : GetNeighbors()) neighbor->RemoveNeighbor(*this);
  neighborsCount = 0;
}

template <class Ignore>
bool WorldCell::CollidesUnless(Ignore&& ignore, int collisionMask, int targetLayer, FVector2 worldPosition,
                               const WorldShape& shape, bool ignoreDynamicEntities) const {
  // A blocked cell is a hit whatever entities the caller ignores.
  if (IsSolid(collisionMask, targetLayer)) return true;
  const auto& candidates = ignoreDynamicEntities ? obstacles : children;
  return std::any_of(candidates.begin(), candidates.end(), [&](const WorldTransform* transform) {
    // The flag and mask tests come first, since they cost less than looking up ignored entities
    // and comparing shapes.
    return transform->solid && (transform->collisionMask & collisionMask) != 0 &&
           !ignore(transform->GetEntity()) && transform->CollidesWith(worldPosition, shape);
  });
}

bool WorldCell::Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                         bool ignoreDynamicEntities) const {
  return CollidesUnless([](const SimulationEntity*) { return false; }, collisionMask, targetLayer,
                        worldPosition, shape, ignoreDynamicEntities);
}

bool WorldCell::Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                         const SimulationEntity* entityToIgnore, bool ignoreDynamicEntities) const {
  return CollidesUnless([&](const SimulationEntity* entity) { return entity == entityToIgnore; },
                        collisionMask, targetLayer, worldPosition, shape, ignoreDynamicEntities);
}

bool WorldCell::Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                         std::span<SimulationEntity* const> entitiesToIgnore,
                         bool ignoreDynamicEntities) const {
  const auto ignored = [&](const SimulationEntity* entity) {
    return std::find(entitiesToIgnore.begin(), entitiesToIgnore.end(), entity) != entitiesToIgnore.end();
  };
  return CollidesUnless(ignored, collisionMask, targetLayer, worldPosition, shape, ignoreDynamicEntities);
}

// A new id makes the old state stale, so a search resets the cells it visits instead of the whole
// grid.
WorldCell::PathState& WorldCell::ResetPathFinderFlags(int pathQueryId) {
  if (path.queryId != pathQueryId) {
    path = {};
    path.queryId = pathQueryId;
  }
  return path;
}

}  // namespace DeterministicSimulation
