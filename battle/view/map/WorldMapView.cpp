/*
 * Gathers the objects of a map scene in a repeatable order and draws the map's extent and blocked
 * cells for debugging. The order rests on the objects' own data, not on the scene tree, and the
 * same key serves both to sort and to detect ties. The debug drawing prefers the running battle's
 * world and falls back to the authored size.
 */
#include "battle/view/map/WorldMapView.h"

#include <algorithm>
#include <tuple>

#include "battle/rules/BattleSimulation.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/WorldView.h"
#include "engine/registry/Value.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "simulation/world/World.h"

namespace Game {

namespace {

/// Names compare byte by byte, whatever the device's language.
auto GetMapOrder(const Ref<WorldMapObjectView>& object) {
  // The cell is counted on the object's own sub-grid, so objects with different snapSubPrecision
  // may compare differently from their real places.
  const IntVector2 cell = object->GetCellPosition();
  return std::tuple(cell.y, cell.x, object->cellSize.x, object->cellSize.y,
                    std::string_view(object->GetNode().GetName()));
}

void DrawBlockedCells(Gizmos& gizmos, World& world, CollisionMaskType layer, float height, Color color) {
  const WorldShape cell(FVector2::one * World::CELL_SIZE);
  for (int y = 0; y < world.GetSize().y; ++y) {
    for (int x = 0; x < world.GetSize().x; ++x) {
      const FVector2 center = World::CellPositionToWorldPositionCenter(x, y);
      // Asks the battle's own collision test about a square built from the cell size, so the tiles
      // show what the simulation sees.
      if (!world.Collides(Mask(layer), Mask(layer), center, cell, false)) continue;
      gizmos.DrawTile(WorldView::ToVector3(center) + Vector3::up * height,
                      {MeshUtils::VOXEL_SIZE, MeshUtils::VOXEL_SIZE}, color);
    }
  }
}

}  // namespace

void WorldMapView::Describe(Class<WorldMapView>& c) {
  c.Name("Game.View.WorldMapView").Extends<Component>();
  c.Field<&WorldMapView::size>("size").Field<&WorldMapView::ambientColor>("ambientColor");
}

std::vector<WorldMapObject*> WorldMapView::GetWorldMapObjects() {
  auto views = GetNode().GetComponentsBelow<WorldMapObjectView>();
  std::ranges::stable_sort(views, {}, GetMapOrder);
  // Sorting puts equal keys side by side, so one pass over neighbours finds any tie. A tie is only
  // logged: the tied objects then keep the order of the node search.
  if (std::ranges::adjacent_find(views, {}, GetMapOrder) != views.end()) {
    GetLog().Error(
        "Unable to sort map objects in stable way!!!! Should have different position, size or name.");
  }
  std::vector<WorldMapObject*> objects;
  // The pointers don't own the views and are valid only while their nodes live.
  for (const auto& view : views) objects.push_back(view.Get());
  return objects;
}

void WorldMapView::OnDebugDraw(Gizmos& gizmos) {
  if (!BattleEditor::GetDebugSettings().MapVisible()) return;
  const auto& battle = Battle::Instance().GetBattleSimulation();
  World* world = battle ? battle->GetWorld() : nullptr;
  const Vector3 extent =
      WorldView::ToVector3(World::CellDistanceToWorldDistance(world != nullptr ? world->GetSize() : size));
  // The box is drawn around its centre while the map starts at its corner, hence the half extent.
  gizmos.DrawWireCube(GetTransform().PointToWorld(extent / 2), extent, WHITE);
  if (world == nullptr) return;
  DrawBlockedCells(gizmos, *world, CollisionMaskType::Ground, 2, {1, 0, 0, 0.25F});
  // Drawn half a metre above the ground layer, so that a cell blocked for both shows both colours.
  DrawBlockedCells(gizmos, *world, CollisionMaskType::Air, 2.5F, {0, 0, 1, 0.25F});
}

void WorldMapViewCamera::Describe(Class<WorldMapViewCamera>& c) {
  c.Name("Game.View.WorldMapViewCamera").Extends<Component>();
}

// The whole node goes as soon as the component is created, with whatever else it carries.
void WorldMapViewCamera::OnCreate() { Destroy(&GetNode()); }

}  // namespace Game
