/*
 * Damages what the beam touches, once on use and once in each update. Every pass looks up the
 * mothership again, gathers targets along the path and then around the beam's end, and only then
 * deals the damage. Both searches add through one filter, which checks the team and drops
 * duplicates, so a ship found by both is hit once.
 */
#include "battle/rules/powerups/PowerUpLaser.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

Optional<MothershipUnit*> PowerUpLaser::GetSource(const PowerUpUseInfo& useInfo) {
  return UnitUtils::GetMothership(*useInfo.simulation, useInfo.GetCasterTeam());
}

void PowerUpLaser::DamageEverythingInPath(const PowerUpUseInfo& useInfo) {
  MothershipUnit* source = GetSource(useInfo).ValueOrDefault();
  if (source == nullptr) return;
  const fint deltaTime = useInfo.simulation->GetSimulationTime().GetDeltaTime();
  // The level's damage is per second: 100 with a step of 0.25 gives 25 in each pass.
  const DamageInfo damageInfo{DamageType::Default, GetLevelDefinition().GetDamage() * deltaTime,
                              GetLevelDefinition().GetMainShipsDamage() * deltaTime};
  tmpEntitiesHit.clear();
  AddEntitiesInPath(useInfo, source->GetPosition());
  AddMainShipsAtEnd(useInfo);
  for (WorldEntity* entity : tmpEntitiesHit) entity->ReceiveDamage(damageInfo, *source);
}

void PowerUpLaser::AddEntitiesInPath(const PowerUpUseInfo& useInfo, FVector2 from) {
  const fint width = GetDefinition().GetWidth();
  // Without a width nothing on the way is hit, but the ships at the end still are.
  if (width <= fint::zero) return;
  const FVector2 to = useInfo.targetPosition;
  const FVector2 normal = (to - from).GetNormalized().GetNormal();
  World& world = *useInfo.simulation->GetManager<World>();
  const auto& entities = *useInfo.simulation->GetManager<WorldEntityManager>();
  // Three parallel lines cover the beam's breadth: a width of 1 gives lines at -1, 0 and 1. They
  // may find the same transform several times, or one outside the beam, hence the exact distance
  // check.
  for (const fint offset : {-width, fint::zero, width}) {
    world.GetTransformsInPath(from + normal * offset, to + normal * offset, tmpTransforms);
    for (const WorldTransform* transform : tmpTransforms) {
      if (FVector2::DistanceToSegment(from, to, transform->GetPosition()) < width)
        AddTarget(useInfo, entities.GetWorldEntity(*transform));
    }
  }
}

void PowerUpLaser::AddMainShipsAtEnd(const PowerUpUseInfo& useInfo) {
  // Searches with the larger of the two radii, then narrows by kind: at 1.2 metres a mothership is
  // hit and a companion ship is not.
  useInfo.simulation->GetManager<WorldEntityManager>()->GetEntitiesInRadius(
      useInfo.targetPosition, MothershipVisibleRadius, tmpMainShips);
  for (MainShipUnit* ship : tmpMainShips) {
    const fint radius = ship->GetKind() == WorldEntityKind::MothershipUnit ? MothershipVisibleRadius
                                                                           : CompanionshipVisibleRadius;
    if (FVector2::Distance(ship->GetPosition(), useInfo.targetPosition) <= radius) AddTarget(useInfo, ship);
  }
}

void PowerUpLaser::AddTarget(const PowerUpUseInfo& useInfo, WorldEntity* entity) {
  if (entity == nullptr || entity->GetPlayerTeam() != useInfo.GetTargetTeam(*this)) return;
  // A linear search keeps the order of finding, and damage is dealt in that order. Sorting by
  // pointer would make it depend on memory addresses.
  if (std::find(tmpEntitiesHit.begin(), tmpEntitiesHit.end(), entity) == tmpEntitiesHit.end())
    tmpEntitiesHit.push_back(entity);
}

}  // namespace GameBattle
