/*
 * Works out how fixed obstacles bend a unit's way to its goal. The manager turns solid, immovable
 * bodies into circles when their components are added and drops them by entity id when they are
 * removed. A navigation query sums the pushes of those circles and of the world's edges, then
 * blends the sum with the straight direction. The result is a direction of unit length, or zero
 * when the unit is already at its goal.
 */
#include "battle/rules/units/FlowField.h"

#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

namespace GameBattle {

namespace {

constexpr fint CELL_OBSTACLE_RADIUS = fint::CreateFromBase100(60);

// Accepts null because both callers pass the result of a dynamic_cast, which is null for
// components that are not world transforms.
bool IsObstacle(const WorldTransform* transform) {
  return transform != nullptr && transform->IsSolid() && !transform->IsDynamic();
}

}  // namespace

void FlowField::RemoveObstacleByUniqueId(int uniqueId) {
  std::erase_if(obstacles, [&](const FlowFieldObstacle& obstacle) { return obstacle.uniqueId == uniqueId; });
}

FVector2 FlowField::GetFlowAt(FVector2 position, fint radius, int collisionMask,
                              const FlowFieldObstacle& obstacle) {
  if ((collisionMask & obstacle.collisionMask) == 0) return FVector2::zero;
  // At this distance the edges of the mover and the obstacle touch.
  const fint inner = obstacle.radius + radius;
  // The obstacle's radius counts twice: a bigger one is felt from farther away.
  const fint outer = inner + ObstaclesInfluenceRadius + obstacle.radius;
  const FVector2 offset = position - obstacle.position;
  // Every moving unit asks all obstacles in every step, and nearly all of them are this far away.
  if (FMath::Abs(offset.x) >= outer || FMath::Abs(offset.y) >= outer) return FVector2::zero;
  const fint sqrDistance = offset.GetSqrMagnitude();
  if (sqrDistance >= FMath::PowSqr(outer)) return FVector2::zero;
  const fint distance = FMath::Sqrt(sqrDistance);
  if (distance == fint::zero) return FVector2::zero;  // there is no direction to push in
  // With an obstacle of radius 1 and a mover of radius 0.5, inner is 1.5 and outer is 2.75. At a
  // distance of 2.125 the strength is therefore one half.
  const fint strength = FMath::Lerp(fint::one, fint::zero, (distance - inner) / (outer - inner));
  return offset / distance * strength;
}

FVector2 FlowField::GetFlowAt(FVector2 position, fint radius, int collisionMask) const {
  FVector2 flow;
  for (const FlowFieldObstacle& obstacle : obstacles)
    flow += GetFlowAt(position, radius, collisionMask, obstacle);
  // A wall's centre lies half a metre outside the world and its radius is 0.6, so it reaches 0.1 m
  // inside. A mover of radius 0.5 feels the full push at 0.6 m from the edge and none from 1.45 m
  // on. The wall borrows the mover's own mask, so it repels whatever has a mask bit set.
  if (bounds == FVector2::zero) return flow;
  // Each edge of the world acts as an obstacle directly opposite the position.
  for (const FVector2 wall : {FVector2{-fint::half, position.y}, FVector2{bounds.x + fint::half, position.y},
                              FVector2{position.x, -fint::half}, FVector2{position.x, bounds.y + fint::half}})
    flow += GetFlowAt(position, radius, collisionMask, {wall, CELL_OBSTACLE_RADIUS, collisionMask, -1});
  return flow;
}

FVector2 FlowField::GetNavigationFlowAt(FVector2 fromPosition, FVector2 toPosition, fint radius,
                                        int collisionMask) const {
  if (toPosition == fromPosition) return FVector2::zero;
  const FVector2 direction = (toPosition - fromPosition).GetNormalized();
  const FVector2 flow = GetFlowAt(fromPosition, radius, collisionMask);
  if (flow == FVector2::zero) return direction;
  // A push of strength 0.5 gets a weight of 0.33, and one of strength 1 gets 0.66, so a single
  // obstacle at its edge still leaves a third to the goal.
  const fint weight = flow.GetMagnitude() * MaxFlowInfluence;
  // The blend is zero when a push of about 0.83 points straight back from the goal: the weight is
  // then about 0.55, and both parts come to about 0.45.
  const FVector2 result = FVector2::Lerp(direction, flow, weight).GetNormalized();
  if (result != FVector2::zero) return result;
  // The repulsion cancels the desired direction: steer around the obstacle.
  return FVector2::Lerp(flow.GetNormal(), flow, weight).GetNormalized();
}

void FlowFieldManager::OnInit(const SimulationParameters*) {
  flowField.SetBounds(GetManager<World>()->GetSizeMeters());
}

void FlowFieldManager::OnComponentAdded(SimulationComponent& component) {
  const auto* transform = dynamic_cast<WorldTransform*>(&component);
  if (!IsObstacle(transform)) return;
  const int id = transform->GetEntity()->GetId();
  const int mask = transform->GetCollisionMask();
  if (transform->GetShape().GetType() == WorldShapeType::Circle) {
    flowField.AddObstacle({transform->GetPosition(), transform->GetCircleRadius(), mask, id});
    return;
  }
  std::vector<WorldCell*> cells;
  transform->GetCellsBelow(cells);
  // Other shapes are covered by one circle for each cell below them. They share the entity's id,
  // so a single removal clears them all.
  for (const WorldCell* cell : cells) {
    const FVector2 center = World::CellPositionToWorldPositionCenter(cell->GetPosition());
    flowField.AddObstacle({center, CELL_OBSTACLE_RADIUS, mask, id});
  }
}

void FlowFieldManager::OnComponentRemoved(SimulationComponent& component) {
  if (IsObstacle(dynamic_cast<WorldTransform*>(&component)))
    flowField.RemoveObstacleByUniqueId(component.GetEntity()->GetId());
}

}  // namespace GameBattle
