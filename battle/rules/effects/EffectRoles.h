#pragma once

// The parts that battle objects play towards effects and power-ups. A thing that casts and carries effects
// has one team, answered once:
//   PlayerTeam GetPlayerTeam() const final { return playerTeam; }

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

/// Something that carries effects. The team getter is not virtual: the rules call it thousands of times a
/// step.
class EffectTarget {
public:
  virtual ~EffectTarget() = default;
  virtual void AddEffect(Effect& effect) = 0;
  virtual void RemoveEffect(Effect& effect) = 0;
  PlayerTeam GetPlayerTeam() const { return playerTeam; }

protected:
  explicit EffectTarget(PlayerTeam team = PlayerTeam::None) : playerTeam(team) {}

  PlayerTeam playerTeam;
};

class EffectCaster {
public:
  virtual ~EffectCaster() = default;
  virtual void OnEffectCastedOnTarget(EffectTarget& target, Effect& effect) = 0;
  virtual void OnEffectRemovedFromTarget(EffectTarget& target, Effect& effect) = 0;
  virtual PlayerTeam GetPlayerTeam() const = 0;
};

/// Names what created an effect: a power-up, a unit or a track object.
class EffectOrigin {
public:
  virtual ~EffectOrigin() = default;
};

/// Something that uses power-ups: a player, or any attacking entity.
class PowerUpCaster : public EffectCaster {};

}  // namespace GameBattle
