#pragma once

// What attacks and power-ups throw. A projectile flies at a fixed speed towards a point or an entity and acts
// when it gets there. Its owner and its target may be destroyed on the way; it goes on with them as they were
// left.

#include <string>
#include <vector>

#include "battle/rules/entities/DamageInfo.h"
#include "battle/rules/entities/WorldObject.h"

namespace GameBattle {

class ProjectileListener {
public:
  virtual ~ProjectileListener() = default;
  virtual void OnProjectileTargetReached() = 0;
};

struct ProjectileParameters : SimulationParameters {
  WorldAttackingEntity* owner = nullptr;
  std::string id;  // names its view; empty for the shots of units
  FVector2 targetPosition;
  WorldEntity* targetEntity = nullptr;  // when set it is followed, and hit or healed on arrival
  DamageInfo damageInfo;
  fint speed;  // metres per second
  fint splashDamageRadius;
  const std::vector<UnitLayerType>* attackLayerTargets = nullptr;  // of the splash; none: all layers
  // A power-up that is used on arrival, or none.
  const IPowerUpDefinition* powerUpDefinition = nullptr;
  const IPowerUpLevelDefinition* powerUpLevelDefinition = nullptr;
  TargetTeamType powerUpTargetTeam = TargetTeamType::SameTeam;
};

/// A projectile that flies to a position. This base class deals no damage.
class Projectile : public WorldObject {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.Projectile";

  ProjectileListener* listener = nullptr;  // the view; not owned

  WorldAttackingEntity& GetOwner() const { return *parameters.owner; }
  const std::string& GetId() const { return parameters.id; }
  FVector2 GetTargetPosition() const { return targetPosition; }
  const DamageInfo& GetDamageInfo() const { return parameters.damageInfo; }
  fint GetSpeed() const { return parameters.speed; }
  fint GetSplashDamageRadius() const { return parameters.splashDamageRadius; }

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* projectileParameters) override;
  void OnUpdate() override;

  virtual FVector2 GetNewPosition();
  virtual void OnTargetReached() {}

  ProjectileParameters parameters;
  FVector2 targetPosition;
  bool destroyOnTargetReached = true;

private:
  void TargetReached();
  void UsePowerUp();

  PowerUpManager* powerUpManager = nullptr;
};

/// Follows an entity and hits or heals it.
class ProjectileEntityTarget final : public Projectile {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.ProjectileEntityTarget";

  WorldEntity& GetTargetEntity() const { return *parameters.targetEntity; }

protected:
  void OnInit(const SimulationParameters* projectileParameters) override;
  FVector2 GetNewPosition() override;
  void OnTargetReached() override;
};

/// Hits every opponent on its way, waits at the far end, and hits them again on its way back to its owner.
class ProjectileBoomerang final : public Projectile {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.ProjectileBoomerang";

  /// Seconds left at the far end.
  fint GetTurningAroundTime() const { return turningAroundTime; }
  bool TurningAround() const { return turningAroundTime > fint::zero; }
  bool ReturningToOwner() const { return returningToOwner; }

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* projectileParameters) override;
  void OnUpdate() override;
  FVector2 GetNewPosition() override;
  void OnTargetReached() override;

private:
  static constexpr fint TotalTurnAroundTime = fint::CreateFromBase100(175);  // seconds

  void HitOpponents();
  void ReturnToOwner();

  std::vector<WorldEntity*> alreadyHit;  // on this leg of the flight
  fint turningAroundTime;
  bool returningToOwner = false;
  WorldEntityManager* worldEntityManager = nullptr;
  std::vector<WorldEntity*> tmpEntities;  // scratch
};

namespace ProjectileFactory {

/// Follows the parameters' target entity, or flies to their target position when there is none.
Projectile* SpawnProjectile(Simulation& simulation, FVector2 position, ProjectileParameters parameters);
/// Starts at its owner and hits what comes within `radius`.
ProjectileBoomerang* SpawnBoomerangProjectile(Simulation& simulation, ProjectileParameters parameters,
                                              fint radius);

}  // namespace ProjectileFactory

}  // namespace GameBattle
