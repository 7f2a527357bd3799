/*
 * Launches missiles one at a time and counts down their flights. The targets are gathered once, on
 * use; each update then moves the missiles in flight, reports those that land, and launches at
 * most one more. Landed missiles stay in the list, because its size tells both how many were
 * launched and which target comes next. Targets are plain pointers that may outlive their
 * entities' time in the battle, so a missile checks its target at launch and in every step of its
 * flight.
 */
#include "battle/rules/powerups/PowerUpFallingChasers.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// --- The missile ---

PowerUpFallingChasersMissile::PowerUpFallingChasersMissile(Simulation& battleSimulation, fint flightTime,
                                                           WorldEntity& target, const DamageInfo& damage,
                                                           PlayerTeam team)
    : PowerUpFallingChasersMissile(battleSimulation, flightTime, target.GetPosition(), damage, team) {
  // The delegated constructor has already taken the target's position. That is all that counts if
  // the target left between the use of the power-up and this launch.
  targetEntity = &target;
  tooLate = !IsLive(&target);
}

PowerUpFallingChasersMissile::PowerUpFallingChasersMissile(Simulation& battleSimulation, fint flightTime,
                                                           FVector2 target, const DamageInfo& damage,
                                                           PlayerTeam team)
    : hitTime(flightTime),
      targetPosition(target),
      simulation(battleSimulation),
      damageInfo(damage),
      playerTeam(team),
      startingHitTime(flightTime) {}

void PowerUpFallingChasersMissile::Update(fint deltaTime) {
  if (hitTarget) return;
  hitTime = FMath::Max(hitTime - deltaTime, fint::zero);
  // Asked anew in each step. Once the target is gone, the position stays as it was last seen, and
  // the missile lands there without doing damage.
  const bool chasing = IsLive(targetEntity) && targetEntity->Alive();
  if (chasing) targetPosition = targetEntity->GetPosition();
  if (hitTime > fint::zero) return;
  // Means landed, not that damage was done: a missile on an empty spot sets it too. Later updates
  // then return at once, so damage is dealt at most once.
  hitTarget = true;
  if (chasing) targetEntity->ReceiveDamage(damageInfo, playerTeam);
}

// --- The power-up ---

int PowerUpFallingChasers::GetTotalMissiles() const { return GetDefinition().GetAmount(); }

void PowerUpFallingChasers::OnUse(const PowerUpUseInfo& useInfo) {
  FindTargets(useInfo);
  // The first missile waits a whole delay as well. With a delay of 0.5 and steps of 0.25, it
  // leaves in the second update.
  nextAttackIn = GetDefinition().GetAttackDelay();
}

void PowerUpFallingChasers::FindTargets(const PowerUpUseInfo& useInfo) {
  const PlayerTeam team = useInfo.GetTargetTeam(*this);
  useInfo.simulation->GetManager<WorldEntityManager>()->GetEntitiesInRadius(
      useInfo.targetPosition, GetDefinition().GetRadius(), targets);
  std::erase_if(targets, [&](const WorldEntity* entity) { return entity->GetPlayerTeam() != team; });
  // Stable, so that entities of equal health keep the order in which the query gave them. An
  // unstable sort may order them differently from one standard library to another, and clients
  // would then choose different targets.
  std::stable_sort(targets.begin(), targets.end(), [](const WorldEntity* a, const WorldEntity* b) {
    return a->GetHealth() > b->GetHealth();
  });
}

void PowerUpFallingChasers::OnUpdate(const PowerUpUseInfo& useInfo) {
  const fint deltaTime = useInfo.simulation->GetSimulationTime().GetDeltaTime();
  for (const auto& missile : missiles) {
    if (missile->HitTarget()) continue;
    missile->Update(deltaTime);
    if (missile->HitTarget()) {
      useInfo.simulation->Notify(onMissileHitTarget ? &onMissileHitTarget : nullptr,
                                 [&](const auto& tell) { tell(*missile); });
    }
  }
  if (!useInfo.simulation->Initialized()) return;  // a view has ended the battle after a hit
  // Counts landed missiles too, so the total is a limit for the whole use and not for the missiles
  // in the air.
  if (static_cast<int>(missiles.size()) >= GetTotalMissiles()) return;
  nextAttackIn -= deltaTime;
  if (nextAttackIn > fint::zero) return;
  LaunchMissile(useInfo);
  // Starts from the full delay and drops any overshoot. With a delay of 0.3 and steps of 0.2,
  // missiles leave every 0.4.
  nextAttackIn = GetDefinition().GetAttackDelay();
}

void PowerUpFallingChasers::LaunchMissile(const PowerUpUseInfo& useInfo) {
  const IPowerUpLevelDefinition& level = GetLevelDefinition();
  const DamageInfo damage{DamageType::Default, level.GetDamage(), level.GetMainShipsDamage()};
  // A flight takes half of one missile's share of the duration: 4 seconds and 5 missiles give 4 /
  // 10 = 0.4 seconds.
  const fint flightTime = level.GetDuration() / fint::CreateFromInt(2 * GetTotalMissiles());
  // Generic, because the argument's type picks the constructor: an entity is chased, a position is
  // only fallen on.
  const auto launch = [&](auto&& target) {
    missiles.push_back(std::make_unique<PowerUpFallingChasersMissile>(*useInfo.simulation, flightTime, target,
                                                                      damage, useInfo.GetCasterTeam()));
  };
  // The size before the launch is the new missile's index. With 3 targets and 5 missiles, indices
  // 0 to 2 chase and 3 and 4 fall at random.
  if (missiles.size() < targets.size()) {
    launch(*targets[missiles.size()]);
  } else {
    launch(GetRandomPosition(useInfo));
  }
  useInfo.simulation->Notify(onMissileCreated ? &onMissileCreated : nullptr,
                             [&](const auto& tell) { tell(*missiles.back(), useInfo); });
}

FVector2 PowerUpFallingChasers::GetRandomPosition(const PowerUpUseInfo& useInfo) const {
  constexpr int TRIES = 11;
  DeterministicRandom& random = *useInfo.simulation->GetManager<DeterministicRandom>();
  FVector2 position;
  // Each try draws three numbers in a fixed order, and the number of tries depends on the checks.
  // Changing either shifts the random sequence and makes clients diverge. If all eleven tries
  // fail, the last position is used although it did not pass.
  for (int i = 0; i < TRIES; i++) {
    const fint x = random.Value();
    const fint y = random.Value();
    const fint distance = random.Value() * GetDefinition().GetRadius();
    position = useInfo.targetPosition + FVector2{x, y}.GetNormalized() * distance;
    if (IsValidPosition(useInfo, position)) break;
  }
  return position;
}

bool PowerUpFallingChasers::IsValidPosition(const PowerUpUseInfo& useInfo, FVector2 position) const {
  World& world = *useInfo.simulation->GetManager<World>();
  if (!world.IsValidPosition(position)) return false;
  // The least distance between landing spots: a radius of 3 and 5 missiles give 3 / 10 = 0.3. The
  // comparison uses squares and so needs no root.
  const fint spacing = GetDefinition().GetRadius() / fint::CreateFromInt(2 * GetTotalMissiles());
  // A missile that was launched too late blocks no spot, though it lands on one. If it did, other random
  // numbers would be drawn, and two versions of the client would desynchronise.
  const bool tooNear = std::any_of(missiles.begin(), missiles.end(), [&](const auto& missile) {
    return !missile->TooLate() &&
           (missile->GetTargetPosition() - position).GetSqrMagnitude() < FMath::PowSqr(spacing);
  });
  if (tooNear) return false;
  constexpr int GROUND = Mask(CollisionMaskType::Ground);
  WorldCell& cell = world.GetCell(position);
  // Tests a shape as large as the cell at the cell's centre, so the answer is the same for every
  // position within one cell.
  return !cell.Collides(GROUND, GROUND, World::CellPositionToWorldPositionCenter(cell.GetPosition()),
                        WorldShape(FVector2::one * World::CELL_SIZE), false);
}

}  // namespace GameBattle
