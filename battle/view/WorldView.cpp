/*
 * Picks a cell of the battle's world from a pixel: a camera ray is cast on the floor layer, and
 * the hit's scene x and z become the simulation's x and y.
 */
#include "battle/view/WorldView.h"

#include "battle/view/BattleCamera.h"
#include "engine/drawing/Collider.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

namespace Game {

void WorldView::Describe(Class<WorldView>& c) { c.Name("Game.View.WorldView").Extends<Component>(); }

void WorldView::Init(World& battleWorld) { world = Share(&battleWorld); }

bool WorldView::GetWorldPositionAtScreenPosition(Vector3 screenPosition, FVector2& outWorldPosition) const {
  // Cleared first, so that each early return leaves (0, 0).
  outWorldPosition = {};
  if (world == nullptr) return false;
  const Ray ray = BattleCamera::Instance()->cam->GetRayAt({screenPosition.x, screenPosition.y});
  const auto hit = Collider::Cast(ray, FLOOR_LAYER_MASK);
  if (!hit) return false;
  const IntVector2 cell = World::WorldPositionToCellPosition(
      FVector2{fint::CreateFromFloat_Warning(hit->point.x), fint::CreateFromFloat_Warning(hit->point.z)});
  if (!world->IsValidPosition(cell)) return false;
  // The way through the cell snaps the point, so two pixels over one cell give the same position.
  outWorldPosition = World::CellPositionToWorldPosition(cell);
  return true;
}

}  // namespace Game
