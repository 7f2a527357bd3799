#pragma once

// Power-ups that put new things into the battle.

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

/// Spawns units at the target position, facing the opposing mothership; not usable without one.
class PowerUpSpawnUnit final : public PowerUp {
public:
  using PowerUp::PowerUp;

  bool CanUse(const PowerUpUseInfo& useInfo) override;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
};

/// Spawns an object next to the target team's mothership; it flies along the track towards the target
/// position's side.
class PowerUpSpawnMovableTrackObject final : public PowerUp {
public:
  using PowerUp::PowerUp;

  bool CanUse(const PowerUpUseInfo& useInfo) override;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
};

}  // namespace GameBattle
