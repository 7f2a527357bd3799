/*
 * Shows the navigation flow towards the component's own node as a field of small cyan strokes.
 * Each debug draw builds a new flow field from the running battle, or from the map scene when no
 * battle runs, and then samples it over the whole map. Nothing is kept between draws, so moving
 * the node or changing the radius or mask shows at once.
 */
#include "battle/view/map/DebugFlowView.h"

#include "battle/rules/BattleSimulation.h"
#include "battle/session/Battle.h"
#include "battle/view/WorldView.h"
#include "battle/view/map/WorldMapView.h"
#include "engine/registry/Value.h"
#include "engine/scene/Scenes.h"
#include "foundation/simulation/SimulationGantry.h"
#include "simulation/world/World.h"

namespace Game {

void DebugFlowView::Describe(Class<DebugFlowView>& c) {
  c.Name("Game.View.DebugFlowView").Extends<Component>();
  c.Field<&DebugFlowView::radiusBase100>("radiusBase100")
      .Field<&DebugFlowView::collisionMask>("collisionMask");
}

IntVector2 DebugFlowView::InitDebugFlowField(FlowField& field) {
  IntVector2 size;
  if (const auto& battle = Battle::Instance().GetBattleSimulation()) {
    size = battle->GetWorld()->GetSize();
    // A running battle wins over the scene, since its manager knows the obstacles that are really
    // in play.
    for (const auto& obstacle : battle->GetSimulation()->GetManager<FlowFieldManager>()->GetObstacles())
      field.AddObstacle(obstacle);
  } else if (const Ref<SceneNode> map = GetScenes().FindNode("Map")) {
    if (const auto mapView = map->GetComponent<WorldMapView>()) size = mapView->GetSize();
    for (const auto& thing : map->GetComponentsBelow<WorldMapDecorationView>()) {
      // Leaves out what the field can't take as a fixed circle: walkable things, other shapes, and
      // those that don't use the world transform.
      if (!thing->useWorldTransform || thing->walkable || thing->shape != WorldShapeType::Circle) continue;
      field.AddObstacle({thing->GetWorldPosition(), fint::CreateFromBase100(thing->radiusBase100),
                         Mask(thing->collisionMask)});
    }
  }
  field.SetBounds(World::CellDistanceToWorldDistance(size));
  return size;
}

void DebugFlowView::OnDebugDraw(Gizmos& gizmos) {
  constexpr Color CYAN{0, 1, 1, 1};
  FlowField field;
  const IntVector2 size = InitDebugFlowField(field);
  const FVector2 to =
      World::ToFVector2(SimulationExtensions::FromVector3_Warning(GetTransform().GetPosition()));
  const fint radius = fint::CreateFromBase100(radiusBase100);
  for (int i = 0; i < 2 * size.x; ++i) {
    for (int j = 0; j < 2 * size.y; ++j) {
      // Halving the centre of cell (i, j) gives a grid twice as fine, hence the doubled loop
      // limits. With cells of 0.5 m the samples lie at 0.125, 0.375, 0.625 and so on.
      const FVector2 sample = World::CellPositionToWorldPositionCenter(i, j) * fint::half;
      const FVector2 flow = field.GetNavigationFlowAt(sample, to, radius, Mask(collisionMask));
      if (flow == FVector2::zero) continue;
      const Vector3 from = WorldView::ToVector3(sample);
      gizmos.DrawCircle(from, 0.05F, CYAN);
      // A flow of length one gives a stroke of 0.125 m, half the distance between samples, so
      // strokes don't run into their neighbours.
      gizmos.DrawLine(from, from + WorldView::ToVector3(flow) * (MeshUtils::HALF_VOXEL_SIZE / 2), CYAN);
    }
  }
}

}  // namespace Game
