#pragma once

// The ground plane of a battle: a grid of cells half a metre wide, in which every transform is registered. It
// answers spatial questions and, once a step, pushes apart the moving circles that overlap.
//
// Queries fill a list that the caller keeps and reuses; they empty it first. They may not be started from
// inside one another.

#include <span>
#include <vector>

#include "simulation/kernel/SimulationComponentManagerTemplate.h"
#include "simulation/kernel/SimulationEntity.h"
#include "simulation/world/PointsGenerator.h"
#include "simulation/world/WorldCell.h"
#include "simulation/world/WorldConversions.h"
#include "simulation/world/WorldRadiusQuery.h"
#include "simulation/world/WorldRaycast.h"
#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

struct WorldParameters : SimulationParameters {
  explicit WorldParameters(IntVector2 sizeInCells = {}) : size(sizeInCells) {}
  IntVector2 size;
};

class IWorldListener {
public:
  virtual ~IWorldListener() = default;
  virtual void TransformRegistered(WorldTransform& transform) = 0;
  virtual void TransformUnregistered(WorldTransform& transform) = 0;
};

class World final : public SimulationComponentManagerTemplate<WorldTransform>,
                    public WorldRaycastTarget,
                    public WorldConversions {
public:
  static constexpr std::string_view NAME = "DeterministicSimulation.World";

  IWorldListener* worldListener = nullptr;

  /// The world's size in cells.
  IntVector2 GetSize() const { return size; }
  FVector2 GetSizeMeters() const { return sizeMeters; }
  PointsGenerator& GetPointsGenerator() { return pointsGenerator; }
  /// All transforms in the order of their registration; a move registers anew.
  const std::vector<WorldTransform*>& GetRegisteredTransforms();

  bool IsValidPosition(int x, int y) const override { return x >= 0 && x < size.x && y >= 0 && y < size.y; }
  bool IsValidPosition(IntVector2 cellPosition) const {
    return IsValidPosition(cellPosition.x, cellPosition.y);
  }
  bool IsValidPosition(FVector2 position) const {
    return IsValidPosition(WorldPositionToCellPosition(position));
  }
  /// The cell at a position; outside the grid it throws an ArgumentOutOfRangeException.
  WorldCell& GetCell(int x, int y);
  WorldCell& GetCell(IntVector2 position) { return GetCell(position.x, position.y); }
  WorldCell& GetCell(FVector2 worldPosition) { return GetCell(WorldPositionToCellPosition(worldPosition)); }
  /// Links every cell to all its neighbours, blocked cells too.
  void ConnectAllCells();

  /// Transforms whose circle touches the radius; rectangles count by their centre.
  void GetTransformsInRadius(FVector2 position, fint radius, std::vector<WorldTransform*>& toReturn);
  /// The components of a type that the entities of those transforms have.
  template <class T>
  void GetComponentsInRadius(FVector2 position, fint radius, std::vector<T*>& toReturn);
  /// The transforms registered in the cells from one point to another; none when both lie in one cell.
  void GetTransformsInPath(FVector2 fromPosition, FVector2 toPosition,
                           std::vector<WorldTransform*>& toReturn);
  /// Whether a shape placed there would hit something solid.
  bool Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                bool ignoreDynamicEntities);
  /// The centre of the nearest cell where the shape fits, at most `maxRadius` cells away; the centre of the
  /// cell asked about when there is none.
  FVector2 GetClosestWalkablePositionToCenter(int collisionMask, int targetLayer, FVector2 worldPosition,
                                              const WorldShape& shape, bool ignoreDynamicEntities,
                                              int maxRadius);
  /// Finds the first thing that a shape hits on its way. Pass `{}` to ignore no entities.
  bool Raycast(FVector2 fromPosition, FVector2 toPosition, const WorldShape& shape,
               WorldRaycastHitInfo& hitInfo, int collisionMask,
               std::span<SimulationEntity* const> entitiesToIgnore, bool ignoreDynamicEntities) {
    return worldRaycast.Raycast(*this, fromPosition, toPosition, shape, hitInfo, collisionMask,
                                entitiesToIgnore, ignoreDynamicEntities);
  }
  void GetSolidRaycastShapesAt(int x, int y, int collisionMask, int targetLayer,
                               std::vector<WorldRaycastShape>& toReturn) override;

protected:
  void OnInit(const SimulationParameters* parameters) override;
  void OnDestroy() override;
  void OnUpdateComponents() override;

private:
  friend class WorldTransform;

  struct MovingCircle {
    FVector2 position;
    fint radius;
    int collisionMask;
    WorldTransform* transform;
  };

  void RegisterComponentInCells(WorldTransform& transform);
  void UnregisterComponentFromCells(WorldTransform& transform);
  /// Unregisters a transform and registers it at its new position, for an accepted move.
  void MoveRegisteredComponent(WorldTransform& transform, FVector2 newPosition);
  /// Offsets of the cells below a shape and, for a margin, around it.
  const std::vector<IntVector2>& GetCellsCovered(const WorldShape& shape, int margin);
  void ForEachCellOf(WorldTransform& transform, void (WorldCell::*change)(WorldTransform&));
  void NotifyListener(void (IWorldListener::*call)(WorldTransform&), WorldTransform& transform) const;

  void SeparateCircles();
  void PushApart(MovingCircle& a, MovingCircle& b, fint wantedDistance, fint sqrDistance);

  IntVector2 size;
  FVector2 sizeMeters;
  std::vector<WorldCell> cells;  // row by row
  WorldRaycast worldRaycast;
  PointsGenerator pointsGenerator;
  std::vector<WorldTransform*> registeredTransforms;  // in any order, until somebody asks for them
  std::int64_t nextRegistration = 0;

  // Scratch lists, kept so that a quiet step allocates nothing.
  std::vector<MovingCircle> movingCircles;
  std::vector<std::pair<WorldTransform*, WorldTransform*>> collisions;
  std::vector<WorldRadiusQuery::Hit> hits;
  std::vector<WorldTransform*> transformsInRadius;
};

template <class T>
void World::GetComponentsInRadius(FVector2 position, fint radius, std::vector<T*>& toReturn) {
  GetTransformsInRadius(position, radius, transformsInRadius);
  toReturn.clear();
  for (const WorldTransform* transform : transformsInRadius) {
    T* component = transform->GetComponent<T>();
    if (IsLive(component) && std::find(toReturn.begin(), toReturn.end(), component) == toReturn.end())
      toReturn.push_back(component);
  }
}

}  // namespace DeterministicSimulation
