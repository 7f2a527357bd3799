#pragma once

// An action of the battle: damage in an area, a freeze, a laser, units that appear … Cards, units,
// projectiles and other power-ups use them. A power-up keeps no clock: its owner says when it is cast, used,
// updated, timed out and removed.

#include "battle/rules/effects/EffectRoles.h"

namespace GameBattle {

struct PowerUpUseInfo {
  Simulation* simulation = nullptr;
  PowerUpCaster* caster = nullptr;
  FVector2 targetPosition;
  WorldEntity* target = nullptr;  // may be none

  PlayerTeam GetCasterTeam() const { return caster->GetPlayerTeam(); }
  PlayerTeam GetTargetTeam(const PowerUp& powerUp) const;
};

/// Notified of each operation after the power-up has carried it out.
class PowerUpListener {
public:
  virtual ~PowerUpListener() = default;
  virtual void OnCasting(const PowerUpUseInfo& useInfo, fint remainingCastTime) = 0;
  virtual void OnUse(const PowerUpUseInfo& useInfo) = 0;
  virtual void OnUpdate(const PowerUpUseInfo& useInfo) = 0;
  virtual void OnTimedOut(const PowerUpUseInfo& useInfo) = 0;
  virtual void OnRemove() = 0;
};

/// The base of all power-ups. Every kind inherits the constructor, so that the factory can be a table.
class PowerUp : public EffectOrigin {
public:
  PowerUp(PowerUpType type, const IPowerUpDefinition& powerUp, const IPowerUpLevelDefinition& powerUpLevel,
          TargetTeamType team)
      : powerUpType(type), definition(powerUp), levelDefinition(powerUpLevel), targetTeam(team) {}
  PowerUp(const PowerUp&) = delete;
  PowerUp& operator=(const PowerUp&) = delete;

  PowerUpListener* listener = nullptr;  // the view; not owned

  /// The simulation that keeps the power-up; null for one that was not built through its manager.
  Simulation* GetSimulation() const { return simulation; }
  PowerUpType GetPowerUpType() const { return powerUpType; }
  const IPowerUpDefinition& GetDefinition() const { return definition; }
  const IPowerUpLevelDefinition& GetLevelDefinition() const { return levelDefinition; }
  /// Whether it acts on the caster's team or on the opponent's.
  TargetTeamType GetTargetTeam() const { return targetTeam; }

  virtual bool CanUse(const PowerUpUseInfo&) { return true; }
  void Casting(const PowerUpUseInfo& useInfo, fint remainingCastTime);
  void Use(const PowerUpUseInfo& useInfo);
  void Update(const PowerUpUseInfo& useInfo);
  void TimedOut(const PowerUpUseInfo& useInfo);
  void Remove();

protected:
  virtual void OnCasting(const PowerUpUseInfo&, fint /*remainingCastTime*/) {}
  virtual void OnUse(const PowerUpUseInfo& useInfo) = 0;
  virtual void OnUpdate(const PowerUpUseInfo&) {}
  virtual void OnTimedOut(const PowerUpUseInfo&) {}
  virtual void OnRemove() {}

private:
  friend class PowerUpManager;

  template <class Call>
  void Notify(Call&& call) const;

  Simulation* simulation = nullptr;  // set by the manager; keeps a view's errors out of the battle
  PowerUpType powerUpType;
  const IPowerUpDefinition& definition;
  const IPowerUpLevelDefinition& levelDefinition;
  TargetTeamType targetTeam;
};

/// Can always be used and does nothing.
class PowerUpDefault final : public PowerUp {
public:
  using PowerUp::PowerUp;

protected:
  void OnUse(const PowerUpUseInfo&) override {}
};

}  // namespace GameBattle
