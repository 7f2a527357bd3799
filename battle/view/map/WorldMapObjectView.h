#pragma once

// The things that are placed on a map scene. Each yields an entity template and is later bound to an entity.
// Positions snap to a grid of sub-cells, so that the fixed-point positions they give are exact.

#include "battle/rules/map/PlacedWorldMapObject.h"
#include "battle/view/Gizmos.h"
#include "battle/view/Namespaces.h"
#include "engine/registry/Type.h"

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

class WorldMapObjectView : public Component, public GizmoOwner, public PlacedWorldMapObject {
public:
  static void Describe(Class<WorldMapObjectView>& c);

  /// The object's cell on its own grid of sub-cells.
  IntVector2 GetCellPosition() const;
  FVector2 GetWorldPosition() const final;
  /// The entity that the object is bound to, or null.
  SimulationEntity* GetEntity() const { return entity.get(); }

  /// Destroys the object's node, or binds the object to the entity, which may be null.
  void InitFromEntity(SimulationEntity* value) override;

  void OnDebugDraw(Gizmos& gizmos) override;

  bool destroyAfterEntityInstantiation = true;

protected:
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

class WorldMapNonWalkableView final : public WorldMapObjectView {
public:
  static void Describe(Class<WorldMapNonWalkableView>& c);

  void OnDebugDraw(Gizmos& gizmos) override { DrawShape(gizmos, {1, 0, 0, 1}); }

protected:
  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                          const IBattleConstants&) override;
};

}  // namespace Game
