#pragma once

// The things that are placed on a map scene. Each yields an entity template and is later bound to an entity.
// Positions snap to a grid of sub-cells, so that the fixed-point positions they give are exact.

#include "battle/rules/map/WorldMap.h"
#include "battle/view/Gizmos.h"
#include "battle/view/Namespaces.h"
#include "engine/registry/Type.h"
#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

/// In templates a size in cells is {"x": …, "y": …}.
void Describe(GantryEngine::Class<IntVector2>& c);

}  // namespace DeterministicSimulation

namespace Game {

namespace MeshUtils {
inline constexpr float VOXEL_SIZE = 0.5F;  // the side of a cell, in metres
inline constexpr float HALF_VOXEL_SIZE = VOXEL_SIZE / 2;
}  // namespace MeshUtils

/// A scene position on a grid that is `subPrecision` times finer than the world's cells.
struct SnappedPosition {
  SnappedPosition(Vector3 scenePosition, int subPrecision);

  IntVector2 cell;  // of the finer grid
  FVector2 world;   // the lower corner of that cell
};

class WorldMapObjectView : public Component, public GizmoOwner, public WorldMapObject {
public:
  static void Describe(Class<WorldMapObjectView>& c);

  /// The object's cell on its own grid of sub-cells.
  IntVector2 GetCellPosition() const;
  /// The object's snapped position in the battle.
  FVector2 GetWorldPosition() const;
  /// The entity that the object is bound to, or null.
  SimulationEntity* GetEntity() const { return entity.get(); }

  EntityTemplate GetEntityTemplate(const IBattleConfiguration& battleConfiguration,
                                   const IBattleConstants& battleConstants) override;
  /// Destroys the object's node, or binds the object to the entity, which may be null.
  void InitFromEntity(SimulationEntity* value) override;

  void OnDrawGizmos(Gizmos& gizmos) override;

  int snapSubPrecision = 2;  // at least 1
  bool useWorldTransform = true;
  WorldShapeType shape = WorldShapeType::Rectangle;
  IntVector2 cellSize = IntVector2::one;  // of a rectangle
  int radiusBase100 = 0;                  // of a circle
  bool walkable = true;
  bool destroyAfterEntityInstantiation = true;
  CollisionMaskType collisionMask = CollisionMaskType::Ground;

protected:
  virtual void FillWorldTransformParameters(WorldTransformParameters& parameters) const;
  /// Adds the components of the object's kind.
  virtual void FillEntityTemplate(EntityTemplate&, const IBattleConfiguration&, const IBattleConstants&) {}
  virtual void OnInitFromEntity() {}

  void DrawShape(Gizmos& gizmos, Color color) const;

private:
  std::shared_ptr<SimulationEntity> entity;
};

/// A fixed thing of the map; an obstacle unless it is walkable.
class WorldMapDecorationView : public WorldMapObjectView {
public:
  static void Describe(Class<WorldMapDecorationView>& c);

protected:
  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                          const IBattleConstants&) override;
};

/// A blocked area.
class WorldMapNonWalkableView final : public WorldMapObjectView {
public:
  static void Describe(Class<WorldMapNonWalkableView>& c);

  void OnDrawGizmos(Gizmos& gizmos) override { DrawShape(gizmos, {1, 0, 0, 1}); }

protected:
  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                          const IBattleConstants&) override;
};

}  // namespace Game
