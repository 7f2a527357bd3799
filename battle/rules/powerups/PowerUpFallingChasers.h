#pragma once

// Missiles that come down around the target position, one after the other, each on one of the strongest
// entities there. Missiles beyond their number fall at random spots and hurt nobody. A missile is no entity:
// only its damage reaches the battle.

#include <functional>
#include <memory>
#include <vector>

#include "battle/rules/entities/DamageInfo.h"
#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

class PowerUpFallingChasersMissile {
public:
  /// A missile that chases an entity.
  PowerUpFallingChasersMissile(Simulation& simulation, fint flightTime, WorldEntity& target,
                               const DamageInfo& damage, PlayerTeam team);
  /// A missile that falls on a position.
  PowerUpFallingChasersMissile(Simulation& simulation, fint flightTime, FVector2 target,
                               const DamageInfo& damage, PlayerTeam team);

  void Update(fint deltaTime);

  /// Seconds of flight left, and of the whole flight.
  fint GetHitTime() const { return hitTime; }
  fint GetStartingHitTime() const { return startingHitTime; }
  /// The position where the missile lands.
  FVector2 GetTargetPosition() const { return targetPosition; }
  /// Whether the missile has landed.
  bool HitTarget() const { return hitTarget; }
  Simulation& GetSimulation() const { return simulation; }
  /// The chased entity, which may be destroyed; null when the missile falls on a random spot.
  WorldEntity* GetTargetEntity() const { return targetEntity; }
  PlayerTeam GetPlayerTeam() const { return playerTeam; }
  /// Whether the target left the battle before the launch; the missile then falls on its last position.
  bool TooLate() const { return tooLate; }

private:
  fint hitTime;
  FVector2 targetPosition;
  bool hitTarget = false;
  bool tooLate = false;
  Simulation& simulation;
  WorldEntity* targetEntity = nullptr;
  DamageInfo damageInfo;
  PlayerTeam playerTeam;
  fint startingHitTime;
};

class PowerUpFallingChasers final : public PowerUp {
public:
  using MissileCreated = std::function<void(PowerUpFallingChasersMissile&, const PowerUpUseInfo&)>;
  using MissileHitTarget = std::function<void(PowerUpFallingChasersMissile&)>;

  using PowerUp::PowerUp;

  // Sets the callback for each new missile; an empty one clears it.
  void SetOnMissileCreated(MissileCreated callback) { onMissileCreated = std::move(callback); }
  void SetOnMissileHitTarget(MissileHitTarget callback) { onMissileHitTarget = std::move(callback); }

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
  void OnUpdate(const PowerUpUseInfo& useInfo) override;

private:
  int GetTotalMissiles() const;
  void FindTargets(const PowerUpUseInfo& useInfo);
  void LaunchMissile(const PowerUpUseInfo& useInfo);
  FVector2 GetRandomPosition(const PowerUpUseInfo& useInfo) const;
  bool IsValidPosition(const PowerUpUseInfo& useInfo, FVector2 position) const;

  fint nextAttackIn;
  std::vector<WorldEntity*> targets;                                    // strongest first
  std::vector<std::unique_ptr<PowerUpFallingChasersMissile>> missiles;  // in the order of their launch
  MissileCreated onMissileCreated;
  MissileHitTarget onMissileHitTarget;
};

}  // namespace GameBattle
