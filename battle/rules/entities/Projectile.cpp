/*
 * Moves projectiles and carries out their effect on arrival. An update asks the virtual
 * GetNewPosition for the next point, moves there and, when that point equals targetPosition, runs
 * TargetReached, which calls the subclass hook. Subclasses steer by changing targetPosition; the
 * boomerang also uses a timer and two flags. A followed target is hit or healed through the
 * owner's methods, which add the splash, while the boomerang damages entities directly.
 */
#include "battle/rules/entities/Projectile.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldAttackingEntity.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// --- Projectile ---

void Projectile::OnInitDependencies() {
  WorldObject::OnInitDependencies();
  powerUpManager = GetManager<PowerUpManager>();
}

void Projectile::OnInit(const SimulationParameters* projectileParameters) {
  parameters = ParametersAs<ProjectileParameters>(projectileParameters);
  targetPosition = parameters.targetPosition;
}

// Arrival is an exact comparison, so it relies on MoveTowards returning the target itself once the
// rest of the way fits into one step. At 10 metres per second and a step of 0.05 seconds, that is
// the last 0.5 metres.
void Projectile::OnUpdate() {
  const FVector2 position = GetNewPosition();
  transform->LookAt(position);
  transform->MoveTo(position, true);
  if (position == targetPosition) TargetReached();
}

FVector2 Projectile::GetNewPosition() {
  return FVector2::MoveTowards(GetPosition(), targetPosition,
                               parameters.speed * GetSimulationTime().GetDeltaTime());
}

void Projectile::TargetReached() {
  GetSimulation()->Notify(listener, [](auto& view) { view.OnProjectileTargetReached(); });
  OnTargetReached();
  if (Destroyed()) return;  // together with the whole battle
  // The level definition is dereferenced along with the definition, so whoever sets one must set
  // both.
  if (parameters.powerUpDefinition != nullptr) UsePowerUp();
  if (destroyOnTargetReached) DestroySelfEntity();
}

void Projectile::UsePowerUp() {
  const IPowerUpDefinition& definition = *parameters.powerUpDefinition;
  const auto powerUp =
      powerUpManager->BuildPowerUp(definition.GetPowerUpType(), definition,
                                   *parameters.powerUpLevelDefinition, parameters.powerUpTargetTeam);
  powerUp->Use({GetSimulation(), parameters.owner, targetPosition, parameters.targetEntity});
}

// --- To an entity ---

void ProjectileEntityTarget::OnInit(const SimulationParameters* projectileParameters) {
  // The base call must come first: it fills the parameters from which GetTargetEntity reads its
  // pointer.
  Projectile::OnInit(projectileParameters);
  targetPosition = GetTargetEntity().GetPosition();
}

FVector2 ProjectileEntityTarget::GetNewPosition() {
  targetPosition = GetTargetEntity().GetPosition();
  return Projectile::GetNewPosition();
}

// The splash is centred on the projectile. Damage types other than Heal and Default, such as the
// initial None, do nothing here, so a projectile may carry just a power-up.
void ProjectileEntityTarget::OnTargetReached() {
  const DamageInfo& damageInfo = parameters.damageInfo;
  if (damageInfo.damageType == DamageType::Heal) {
    GetOwner().HealTarget(damageInfo, GetTargetEntity(), GetPosition(), parameters.splashDamageRadius);
  } else if (damageInfo.damageType == DamageType::Default) {
    GetOwner().DamageTarget(damageInfo, GetTargetEntity(), GetPosition(), parameters.splashDamageRadius,
                            parameters.attackLayerTargets);
  }
}

// --- The boomerang ---

void ProjectileBoomerang::OnInitDependencies() {
  Projectile::OnInitDependencies();
  worldEntityManager = GetManager<WorldEntityManager>();
}

void ProjectileBoomerang::OnInit(const SimulationParameters* projectileParameters) {
  Projectile::OnInit(projectileParameters);
  // Keeps the boomerang alive when it reaches the far end and while it waits there. GetNewPosition
  // sets the flag again for the way back.
  destroyOnTargetReached = false;
}

void ProjectileBoomerang::OnUpdate() {
  HitOpponents();
  // An outbound flight that is blocked ends early and turns back from where it is. The flag is
  // tested first, so this extra GetNewPosition call never runs during the wait, where it would
  // count the time down twice in one update.
  if (!returningToOwner && !transform->CanMoveTo(GetNewPosition(), true)) ReturnToOwner();
  Projectile::OnUpdate();
}

void ProjectileBoomerang::HitOpponents() {
  if (TurningAround()) return;
  worldEntityManager->GetEntitiesInRadius(GetPosition(), transform->GetCircleRadius(), tmpEntities);
  for (WorldEntity* entity : tmpEntities) {
    if (entity->GetPlayerTeam() == GetOwner().GetPlayerTeam() ||
        std::find(alreadyHit.begin(), alreadyHit.end(), entity) != alreadyHit.end())
      continue;
    entity->ReceiveDamage(parameters.damageInfo, GetOwner());
    alreadyHit.push_back(entity);
  }
}

FVector2 ProjectileBoomerang::GetNewPosition() {
  if (TurningAround()) {
    turningAroundTime -= GetSimulationTime().GetDeltaTime();
    if (TurningAround()) return GetPosition();
    destroyOnTargetReached = true;
    alreadyHit.clear();
  }
  // Read again on each moving step, so the boomerang follows an owner that moves.
  if (returningToOwner) targetPosition = GetOwner().GetPosition();
  return Projectile::GetNewPosition();
}

// The arrival at the owner needs nothing here, since TargetReached then destroys the projectile.
void ProjectileBoomerang::OnTargetReached() {
  if (!returningToOwner) ReturnToOwner();
}

void ProjectileBoomerang::ReturnToOwner() {
  returningToOwner = true;
  turningAroundTime = TotalTurnAroundTime;
}

// --- Building ---

namespace {

template <class T>
T* Spawn(Simulation& simulation, FVector2 position, fint radius, ProjectileParameters parameters) {
  auto body = std::make_shared<WorldTransformParameters>();
  body->position = position;
  body->solid = false;
  body->shape = WorldShape(radius);

  EntityTemplate entityTemplate;
  entityTemplate.AddComponent<WorldTransform>(body);
  entityTemplate.AddComponent<T>(std::make_shared<ProjectileParameters>(std::move(parameters)));
  return simulation.AddEntity(entityTemplate)->template GetComponent<T>();
}

}  // namespace

// A target entity takes precedence: the given target position is then replaced by the entity's
// own.
Projectile* ProjectileFactory::SpawnProjectile(Simulation& simulation, FVector2 position,
                                               ProjectileParameters parameters) {
  if (parameters.targetEntity != nullptr)
    return Spawn<ProjectileEntityTarget>(simulation, position, fint::quarter, std::move(parameters));
  return Spawn<Projectile>(simulation, position, fint::quarter, std::move(parameters));
}

ProjectileBoomerang* ProjectileFactory::SpawnBoomerangProjectile(Simulation& simulation,
                                                                 ProjectileParameters parameters,
                                                                 fint radius) {
  // The owner must be set, as its position is the starting point.
  const FVector2 position = parameters.owner->GetPosition();
  return Spawn<ProjectileBoomerang>(simulation, position, radius, std::move(parameters));
}

}  // namespace GameBattle
