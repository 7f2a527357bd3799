#pragma once

#include <array>
#include <optional>
#include <span>
#include <vector>

#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

class SimulationEntity;
class WorldShape;
class WorldTransform;

/// A square of the world. It knows the bodies near it and its neighbours; a cell without neighbours is
/// blocked.
class WorldCell {
public:
  static constexpr int MAX_NEIGHBORS = 8;

  /// The path finder's state for this cell; valid for the search with this id only.
  struct PathState {
    int queryId = -1;
    bool inOpenSet = false;
    bool inClosedSet = false;
    std::optional<bool> collides;  // cached
    fint scoreFromStart;
    WorldCell* cameFrom = nullptr;
    int priorityQueuePosition = -1;
  };

  PathState path;

  explicit WorldCell(IntVector2 cellPosition) : position(cellPosition) {
    children.reserve(32);  // a dense crowd, so that a quiet step allocates nothing
  }

  IntVector2 GetPosition() const { return position; }
  std::span<WorldCell* const> GetNeighbors() const { return {neighbors.data(), neighborsCount}; }
  /// The transforms registered here, in the order of their registration.
  const std::vector<WorldTransform*>& GetChildren();

  void AddNeighbor(WorldCell& neighbor) { neighbors[neighborsCount++] = &neighbor; }
  /// Unlinks a neighbour; the last one takes its place in the list.
  void RemoveNeighbor(const WorldCell& neighbor);
  /// Cuts the links to all neighbours on both sides, which blocks this cell.
  void Disconnect();
  void ClearNeighbors() { neighborsCount = 0; }

  void AddWorldTransform(WorldTransform& transform);
  void RemoveWorldTransform(WorldTransform& transform);

  /// Whether the cell is blocked for a mover that has the layer in its mask.
  bool IsSolid(int collisionMask, int targetLayer) const {
    return neighborsCount == 0 && (collisionMask & targetLayer) != 0;
  }
  /// Whether a shape would hit the blocked cell or a solid body registered here.
  bool Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                bool ignoreDynamicEntities) const;
  bool Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                const SimulationEntity* entityToIgnore, bool ignoreDynamicEntities) const;
  bool Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities) const;

  /// The path state of the search with this id, reset on its first visit.
  PathState& ResetPathFinderFlags(int pathQueryId);

private:
  template <class Ignore>
  bool CollidesUnless(Ignore&& ignore, int collisionMask, int targetLayer, FVector2 worldPosition,
                      const WorldShape& shape, bool ignoreDynamicEntities) const;

  IntVector2 position;
  std::array<WorldCell*, MAX_NEIGHBORS> neighbors{};
  std::size_t neighborsCount = 0;
  std::vector<WorldTransform*> children;   // in any order, until somebody asks for them
  std::vector<WorldTransform*> obstacles;  // the solid ones among them that nothing pushes
};

}  // namespace DeterministicSimulation
