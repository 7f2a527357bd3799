/*
 * Holds what all placed map objects share: snapping to a grid, binding to an entity and drawing an
 * outline. Positions are computed from the transform at each call, so they follow a node that is
 * moved. An object first fills an entity template and is later handed the entity, at which point
 * it either disappears with its node or keeps the entity and lets its subclass react.
 */
#include "battle/view/map/WorldMapObjectView.h"

#include "battle/rules/map/Decoration.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/WorldView.h"
#include "engine/registry/Value.h"
#include "engine/scene/SceneNode.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

void DeterministicSimulation::Describe(GantryEngine::Class<IntVector2>& c) {
  c.Name("DeterministicSimulation.IntVector2").Struct().Field<&IntVector2::x>("x").Field<&IntVector2::y>("y");
}

namespace Game {

// The float only picks a cell; the position is then rebuilt in fixed point from whole numbers.
// With a subPrecision of 2, x = 1.3 becomes 2.6, which lies in cell 5 of 0.5 m, and 2.5 / 2 gives
// 1.25. The scene's z becomes the battle's y. subPrecision must not be zero.
SnappedPosition::SnappedPosition(Vector3 scenePosition, int subPrecision) {
  const Vector3 finer = scenePosition * static_cast<float>(subPrecision);
  cell = World::WorldPositionToCellPosition(
      FVector2{fint::CreateFromFloat_Warning(finer.x), fint::CreateFromFloat_Warning(finer.z)});
  world = World::CellPositionToWorldPosition(cell) / fint::CreateFromInt(subPrecision);
}

void WorldMapObjectView::Describe(Class<WorldMapObjectView>& c) {
  using Self = WorldMapObjectView;
  c.Name("Game.View.WorldMapObjectView").Extends<Component>();
  c.Field<&Self::snapSubPrecision>("snapSubPrecision").Field<&Self::useWorldTransform>("useWorldTranform");
  c.Field<&Self::shape>("shape").Field<&Self::cellSize>("cellSize");
  c.Field<&Self::radiusBase100>("radiusBase100").Field<&Self::walkable>("walkable");
  c.Field<&Self::destroyAfterEntityInstantiation>("destroyAfterEntityInstantiation");
  c.Field<&Self::collisionMask>("collisionMask");
}

IntVector2 WorldMapObjectView::GetCellPosition() const {
  return SnappedPosition(GetTransform().GetPosition(), snapSubPrecision).cell;
}

FVector2 WorldMapObjectView::GetWorldPosition() const {
  return SnappedPosition(GetTransform().GetPosition(), snapSubPrecision).world;
}

void WorldMapObjectView::InitFromEntity(SimulationEntity* value) {
  // Returns without storing the entity or calling OnInitFromEntity.
  if (destroyAfterEntityInstantiation) return Destroy(&GetNode());
  entity = Share(value);
  // Comes after the assignment, since overrides such as TrackView's read GetEntity().
  OnInitFromEntity();
}

void WorldMapObjectView::OnDebugDraw(Gizmos& gizmos) {
  if (BattleEditor::GetDebugSettings().MapVisible()) DrawShape(gizmos, WHITE);
}

void WorldMapObjectView::DrawShape(Gizmos& gizmos, Color color) const {
  // Uses the snapped position, so the outline shows where the battle puts the object, which may be
  // slightly off the node.
  const Vector3 center = WorldView::ToVector3(GetWorldPosition());
  if (shape == WorldShapeType::Circle) {
    gizmos.DrawCircle(center, static_cast<float>(radiusBase100) / 100, color);
  } else {
    // A cellSize of 2 by 3 gives a box of 1 by 1.5 m, one cell high.
    const Vector3 cells{static_cast<float>(cellSize.x), 1, static_cast<float>(cellSize.y)};
    gizmos.DrawWireCube(center, cells * MeshUtils::VOXEL_SIZE, color);
  }
}

void WorldMapDecorationView::Describe(Class<WorldMapDecorationView>& c) {
  c.Name("Game.View.WorldMapDecorationView").Extends<WorldMapObjectView>();
}

void WorldMapDecorationView::FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                                                const IBattleConstants&) {
  entityTemplate.AddComponent<Decoration>(std::make_shared<DecorationParameters>());
}

void WorldMapNonWalkableView::Describe(Class<WorldMapNonWalkableView>& c) {
  c.Name("Game.View.WorldMapNonWalkableView").Extends<WorldMapObjectView>();
}

void WorldMapNonWalkableView::FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                                                 const IBattleConstants&) {
  // Adds the same component as a decoration does; in the view this type differs by its red
  // outline, drawn whatever the debug settings say.
  entityTemplate.AddComponent<Decoration>(std::make_shared<DecorationParameters>());
}

}  // namespace Game
