#pragma once

// Places an entity in the world: where it is, which way it faces, its shape, and what it collides with. It is
// registered in the world's cells from its start to its end.

#include <vector>

#include "simulation/kernel/SimulationComponent.h"
#include "simulation/world/CollisionMaskType.h"
#include "simulation/world/WorldConversions.h"
#include "simulation/world/WorldShape.h"

namespace DeterministicSimulation {

class World;
class WorldCell;
class WorldTransform;

struct WorldTransformParameters : SimulationParameters {
  FVector2 position;
  fint rotation;  // degrees
  bool canMove = true;
  bool solid = true;
  bool dynamic = true;
  WorldShape shape;
  bool blockCell = false;
  int collisionMask = Mask(CollisionMaskType::Ground);
};

class WorldTransformListener {
public:
  virtual ~WorldTransformListener() = default;
  /// Called when the world has pushed the two bodies apart.
  virtual void OnCollisionHit(WorldTransform& other) = 0;
};

class WorldTransform final : public SimulationComponent {
public:
  static constexpr std::string_view NAME = "DeterministicSimulation.WorldTransform";

  WorldTransformListener* worldTransformListener = nullptr;

  /// The centre of the shape, in metres.
  FVector2 GetPosition() const { return position; }
  IntVector2 GetCellPosition() const { return WorldConversions::WorldPositionToCellPosition(position); }
  /// The heading in degrees: 0 faces +y, 90 faces +x.
  fint GetRotation() const { return rotation; }
  FVector2 GetForward() const;
  FVector2 GetRight() const;

  const WorldShape& GetShape() const { return shape; }
  IntVector2 GetRectangleSizeCell() const { return shape.GetRectangleSizeCell(); }
  fint GetCircleRadius() const { return shape.GetCircleRadius(); }
  int GetCircleRadiusCell() const { return shape.GetCircleRadiusCell(); }

  bool CanMove() const { return canMove; }
  /// Whether others collide with it. A body that is not solid moves through everything and is only found by
  /// queries.
  bool IsSolid() const { return solid; }
  /// Whether the world may push it; collision tests that ignore dynamic bodies skip it.
  bool IsDynamic() const { return dynamic; }
  /// Whether its owner blocks the cells below it.
  bool BlockCell() const { return blockCell; }
  int GetCollisionMask() const { return collisionMask; }
  /// The transform's world; null once destroyed.
  World* GetWorld() const { return world; }

  bool CanMoveTo(FVector2 newPosition, bool ignoreDynamicEntities) const;
  /// Moves the whole way or, when blocked, not at all.
  bool MoveTo(FVector2 newPosition, bool ignoreDynamicEntities);
  bool Move(FVector2 delta, bool ignoreDynamicEntities) {
    return MoveTo(position + delta, ignoreDynamicEntities);
  }

  /// Sets the rotation, unless the transform is immovable.
  void RotateTo(fint newRotation);
  fint GetRotationToLookAt(FVector2 lookAtPosition) const;
  void LookAt(FVector2 lookAtPosition) { RotateTo(GetRotationToLookAt(lookAtPosition)); }

  bool CollidesWith(FVector2 otherPosition, const WorldShape& otherShape) const {
    return shape.CollidesWith(position, otherPosition, otherShape);
  }
  fint DistanceTo(const WorldTransform& other) const { return DistanceTo(other.position, other.shape); }
  fint DistanceTo(FVector2 otherPosition, const WorldShape& otherShape) const {
    return shape.DistanceTo(position, otherPosition, otherShape);
  }

  /// Notifies the listener of a collision.
  void CollisionHit(WorldTransform& other);

  /// The cells that a rectangle covers; a circle covers none.
  void GetCellsBelow(std::vector<WorldCell*>& toReturn) const;
  /// Blocks the cells below it permanently.
  void DisconnectCellsBelow();

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnDestroy() override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;

private:
  friend class World;
  friend class WorldCell;
  friend class WorldRadiusQuery;

  static bool RegisteredBefore(const WorldTransform* a, const WorldTransform* b) {
    return a->registration < b->registration;
  }

  World* world = nullptr;
  FVector2 position;
  fint rotation;
  bool canMove = true;
  bool solid = false;
  bool dynamic = false;
  bool blockCell = false;
  int collisionMask = 0;
  WorldShape shape;

  std::int64_t registration = 0;  // grows with every registration in the world
  const std::vector<IntVector2>* footprint =
      nullptr;  // the cells it is registered in, seen from its own cell
};

}  // namespace DeterministicSimulation
