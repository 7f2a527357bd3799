/*
 * Runs a unit's life: it deploys, lets its brain act in each step, attacks, and is killed or
 * removes itself. The brain decides, and the unit supplies timing, ranges and damage and passes on
 * what happens to it. An attack ends in a strike, a projectile or a power-up, depending on the
 * definition. UnitFactory builds the units that stand in the world rather than on a track, and
 * accepts just those types for which a brain is listed here.
 */
#include "battle/rules/units/Unit.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleManager.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/Projectile.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/rules/units/UnitBrainDefault.h"
#include "battle/rules/units/UnitBrains.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// The definitions are kept as pointers, so they must outlive the parameters and the unit that
// copies the pointers from them.
void UnitParameters::SetUnit(PlayerTeam team, const IUnitDefinition& definition,
                             const IUnitLevelDefinition& levelDefinition, fint deploySeconds) {
  playerTeam = team;
  layer = definition.GetLayer();
  maxHealth = levelDefinition.GetHealth();
  unitDefinition = &definition;
  unitLevelDefinition = &levelDefinition;
  deployTime = deploySeconds;
}

namespace {

using BrainMaker = std::unique_ptr<UnitBrain> (*)(Unit&);

template <class Brain>
std::unique_ptr<UnitBrain> MakeBrain(Unit& unit) {
  return std::make_unique<Brain>(unit);
}

/// None for a type that has no brain of its own: main ships are units of other classes.
BrainMaker GetBrainMaker(UnitType unitType) {
  // This list serves both GetNewBrain and CanBuildUnit, so a type added here becomes buildable at
  // the same time.
  switch (unitType) {
    case UnitType::Default: return MakeBrain<UnitBrainDefault>;
    case UnitType::Stationary: return MakeBrain<UnitBrainStationary>;
    case UnitType::Building: return MakeBrain<UnitBrainBuilding>;
    default: return nullptr;
  }
}

}  // namespace

// --- Life ---

void Unit::OnInit(const SimulationParameters* initParameters) {
  WorldAttackingEntity::OnInit(initParameters);
  const auto& parameters = ParametersAs<UnitParameters>(initParameters);
  definition = parameters.unitDefinition;
  levelDefinition = parameters.unitLevelDefinition;
  remainingDeployTime = deployTime = parameters.deployTime;
  cardSpawnUnitInfo = parameters.cardSpawnUnitInfo;
  // The level's values become the base amounts that effects add to. The two frozen attributes
  // start at zero, and IsFrozen reads anything above zero as frozen.
  attributes.Add(
      AttributeModifiers{{AttributeType::AttackDamage, levelDefinition->GetAttackDamage()},
                         {AttributeType::MainShipsAttackDamage, levelDefinition->GetMainShipsAttackDamage()},
                         {AttributeType::ViewRange, levelDefinition->GetViewRange()},
                         {AttributeType::AttackRange, levelDefinition->GetAttackRange()},
                         {AttributeType::MoveSpeed, levelDefinition->GetMoveSpeed()},
                         {AttributeType::AttackDelay, levelDefinition->GetAttackDelay()},
                         {AttributeType::MovementFrozen, fint::zero},
                         {AttributeType::AttackFrozen, fint::zero}});
  // The brain comes last, so that the definitions and attributes are ready when its constructor
  // receives the unit. Derived classes choose another brain by overriding GetNewBrain.
  brain = GetNewBrain();
}

// The maker must not be null here. BuildUnit refuses types without one, and track units and main
// ships override this method.
std::unique_ptr<UnitBrain> Unit::GetNewBrain() { return GetBrainMaker(definition->GetUnitType())(*this); }

void Unit::OnUpdate() {
  // The step that uses up the last of the deploy time does not run the brain yet; the brain starts
  // in the next one.
  if (IsDeploying()) {
    remainingDeployTime -= GetSimulationTime().GetDeltaTime();
  } else {
    brain->Update();
    // The exchange returns the old flag, so deployment is completed once, right after the brain's
    // first update.
    if (!std::exchange(deployed, true)) CompleteDeployment();
    // The brain or the spawn power-up may have destroyed the unit, and then the base update must
    // not run.
    if (Destroyed()) return;
  }
  WorldAttackingEntity::OnUpdate();
}

void Unit::CompleteDeployment() {
  battleManager->GetBattleStats().UnitDeployed(*this);
  // Its first step may have been its last.
  if (!Destroyed()) UsePowerUp(definition->GetSpawnPowerUpDefinition());
}

void Unit::OnKilled(WorldEntity* killer, const DamageInfo&) {
  // The death power-up goes first, while the unit still has its position, brain and effects. The
  // entity is destroyed last.
  UsePowerUp(definition->GetDeathPowerUpDefinition());
  brain->OnKilled(killer);
  RemoveAllEffects();
  DestroySelfEntity();
}

void Unit::Suicide() {
  // This way out uses no death power-up and does not call the brain's OnKilled; only the view is
  // told.
  GetSimulation()->Notify(listener, [](auto& view) { view.OnSuicide(); });
  DestroySelfEntity();
}

void Unit::UsePowerUp(const IPowerUpDefinition* powerUpDefinition) {
  // Null means that the definition has no power-up for this occasion.
  if (powerUpDefinition == nullptr) return;
  // The unit's own level selects the power-up's level, so a unit of level 3 asks for level 3 of
  // its power-ups.
  const std::shared_ptr<PowerUp> powerUp = GetManager<PowerUpManager>()->BuildPowerUp(
      powerUpDefinition->GetPowerUpType(), *powerUpDefinition,
      *powerUpDefinition->GetLevelDefinition(GetLevel()), TargetTeamType::OpponentTeam);
  const PowerUpUseInfo useInfo{GetSimulation(), this, GetPosition(), this};
  if (powerUp->CanUse(useInfo)) {
    powerUp->Use(useInfo);
  } else {
    // The power-up has already been built by the manager, so one that cannot be used is removed at
    // once.
    powerUp->Remove();
  }
}

// --- What the brain is told ---

void Unit::OnDamaged(WorldEntity* damager, const DamageInfo& damageInfo) {
  brain->OnDamaged(damager);
  battleManager->GetBattleStats().SetDamage(*this, damageInfo, damager);
}

void Unit::OnHealed(WorldEntity& healer) { brain->OnHealed(healer); }

void Unit::OnTargetDamaged(WorldEntity& target, const DamageInfo& damageInfo) {
  WorldAttackingEntity::OnTargetDamaged(target, damageInfo);
  brain->OnTargetDamaged(target, damageInfo);
}

void Unit::OnTargetHealed(WorldEntity& target, const DamageInfo& healInfo) {
  WorldAttackingEntity::OnTargetHealed(target, healInfo);
  brain->OnTargetHealed(target, healInfo);
}

// --- What the brain asks ---

int Unit::GetLevel() const { return levelDefinition->GetLevel(); }

fint Unit::GetAttackAnimationDuration() const {
  // The cap keeps the waiting time in AttackStarted from going below zero when attacks follow
  // faster than the animation lasts.
  return FMath::Min(GetAttackDelay(), definition->GetAttackAnimationDuration());
}

fint Unit::GetAttackSplashDamageRadius() const { return levelDefinition->GetAttackSplashDamageRadius(); }

DamageType Unit::GetDamageType() const { return definition->GetAttackDamageType(); }

bool Unit::IsFrozen(AttributeType attribute) const {
  const IBattleCheatsConfiguration& cheats = battleContext->GetBattleCheatsConfiguration();
  return (cheats.CheatsEnabled() && cheats.DummyUnits()) || attributes.GetValue(attribute) > fint::zero;
}

// With a delay of 2 s and an animation of 0.5 s, this turns true 1.5 s after the last attack was
// performed. CanAttack also waits until 0.5 s have passed since the attack was started, so the
// blow falls at the end of the animation.
bool Unit::AttackStarted() const {
  return GetSimulationTime().GetTime() - timeLastAttackPerformed >=
         GetAttackDelay() - GetAttackAnimationDuration();
}

bool Unit::CanAttack() const {
  return AttackStarted() &&
         GetSimulationTime().GetTime() - timeLastAttackStarted >= GetAttackAnimationDuration();
}

// --- Attacks ---

void Unit::AttackTarget(WorldEntity* target) {
  WorldAttackingEntity::AttackTarget(target);
  if (Destroyed()) return;  // the view has ended the battle
  const AttackType attackType = definition->GetAttackType();
  if (attackType != AttackType::Melee && attackType != AttackType::Ranged) {
    LogError("Unit doesn't attack");
    return;
  }
  const IPowerUpDefinition* powerUp = definition->GetAttackPowerUpDefinition();
  // For a melee unit the power-up replaces the blow: no direct damage is dealt and none is counted
  // below. A ranged unit goes on and hands its power-up to the projectile.
  if (attackType == AttackType::Melee && powerUp != nullptr) {
    UsePowerUp(powerUp);
    return;
  }
  // A target can be missing, and then just the units meant to attack empty space carry on.
  if (target == nullptr && definition->GetAttackBehavior() != AttackBehavior::AttackEmptySpace) return;

  const DamageInfo damageInfo{GetDamageType(), GetAttackDamage(), GetMainShipsAttackDamage()};
  if (attackType == AttackType::Melee) {
    Strike(target, damageInfo);
  } else {
    Shoot(target, damageInfo, powerUp);
  }
  // Counted once for each attack, at the moment it is made, however many targets the splash
  // reaches and before a projectile lands.
  if (powerUp == nullptr)
    battleManager->GetBattleStats().IncrementCausedDamage(*this, damageInfo.amount.ToInt());
}

void Unit::Strike(WorldEntity* target, const DamageInfo& damageInfo) {
  const std::vector<UnitLayerType>& layers = definition->GetAttackLayerTargets();
  if (target != nullptr) {
    // The splash is centred on the attacker, not on the target.
    DamageTarget(damageInfo, *target, GetPosition(), GetAttackSplashDamageRadius(), &layers);
  } else {
    DamageEmptySpace(damageInfo, GetPosition(), GetAttackSplashDamageRadius(), &layers);
  }
}

void Unit::Shoot(WorldEntity* target, const DamageInfo& damageInfo, const IPowerUpDefinition* powerUp) {
  ProjectileParameters projectile;
  projectile.targetEntity = target;
  // Without a target the shot goes straight ahead to the end of the range: 4 m in front of the
  // unit for a range of 4. The range is the level's own, so effects on the AttackRange attribute
  // do not move this point.
  if (target == nullptr) {
    projectile.targetPosition =
        GetPosition() + transform->GetForward().GetNormalized() * levelDefinition->GetAttackRange();
  }
  projectile.damageInfo = damageInfo;
  projectile.speed = levelDefinition->GetProjectileSpeed();
  projectile.splashDamageRadius = GetAttackSplashDamageRadius();
  // A plain projectile is limited to the layers that the unit may attack. One with a power-up
  // carries its level and target team instead.
  if (powerUp == nullptr) {
    projectile.attackLayerTargets = &definition->GetAttackLayerTargets();
  } else {
    projectile.powerUpDefinition = powerUp;
    projectile.powerUpLevelDefinition = powerUp->GetLevelDefinition(GetLevel());
    projectile.powerUpTargetTeam = definition->GetTargetTeam();
  }
  SpawnProjectile(std::move(projectile));
}

// --- Building ---

bool UnitFactory::CanBuildUnit(const IUnitDefinition& unitDefinition) {
  return GetBrainMaker(unitDefinition.GetUnitType()) != nullptr;
}

Unit* UnitFactory::BuildUnit(Simulation& simulation, PlayerTeam team, FVector2 position, fint rotation,
                             const IUnitDefinition& unitDefinition,
                             const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                             const CardSpawnUnitInfo& cardSpawnUnitInfo) {
  const UnitType unitType = unitDefinition.GetUnitType();
  // Callers that cannot be sure of the type should ask CanBuildUnit first, as the unit-spawning
  // power-up does.
  if (!CanBuildUnit(unitDefinition)) {
    throw Solvane::NullReferenceException("Unit '" + unitDefinition.GetId() + "' of UnitType '" +
                                          Solvane::EnumText(unitType) + "' has no Brain defined.");
  }
  constexpr int ANY = Mask(CollisionMaskType::Any);
  constexpr int SEARCH_RADIUS = 5;  // cells
  World& world = *simulation.GetManager<World>();
  const FVector2 size = world.GetSizeMeters();
  const int layer = static_cast<int>(unitDefinition.GetLayer());
  const WorldShape shape(unitDefinition.GetSize());
  // A position outside the world is first pulled to the nearest edge. If the shape collides there,
  // the closest walkable position within the search radius is taken, so the unit may appear away
  // from the requested place.
  position = {FMath::Clamp(position.x, fint::zero, size.x), FMath::Clamp(position.y, fint::zero, size.y)};
  if (world.Collides(ANY, layer, position, shape, false))
    position = world.GetClosestWalkablePositionToCenter(ANY, layer, position, shape, false, SEARCH_RADIUS);

  auto body = std::make_shared<WorldTransformParameters>();
  body->position = position;
  body->rotation = rotation;
  body->collisionMask = unitDefinition.GetMovementCollisionMask();
  body->shape = shape;
  // Stationary units and buildings cannot be pushed or walk, and they block their cells. Being not
  // dynamic is also what lets FlowFieldManager treat a solid body as an obstacle.
  if (unitType != UnitType::Default) {
    body->canMove = false;
    body->dynamic = false;
    body->blockCell = true;
  }
  auto parameters = std::make_shared<UnitParameters>();
  parameters->SetUnit(team, unitDefinition, unitLevelDefinition, deployTime);
  // SetUnit does not cover the card's data, so it is stored separately; OnInit copies it to the
  // unit.
  parameters->cardSpawnUnitInfo = cardSpawnUnitInfo;

  EntityTemplate entityTemplate;
  entityTemplate.AddComponent<WorldTransform>(body);
  entityTemplate.AddComponent<Unit>(parameters);
  return simulation.AddEntity(entityTemplate)->GetComponent<Unit>();
}

}  // namespace GameBattle
