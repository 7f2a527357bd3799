#pragma once

#include <vector>

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

class MainShipUnit;

/// A beam from the caster's mothership to the target position. In every step it damages each entity near it
/// once, and the main ships around its end.
class PowerUpLaser final : public PowerUp {
public:
  using PowerUp::PowerUp;

  /// The mothership that fires the beam; nothing when the caster has none.
  static Optional<MothershipUnit*> GetSource(const PowerUpUseInfo& useInfo);
  bool CanUse(const PowerUpUseInfo& useInfo) override { return GetSource(useInfo).IsPresent(); }

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override { DamageEverythingInPath(useInfo); }
  void OnUpdate(const PowerUpUseInfo& useInfo) override { DamageEverythingInPath(useInfo); }

private:
  // How near to the beam's end a ship must be to be hit, in metres.
  static constexpr fint MothershipVisibleRadius = fint::CreateFromBase100(130);
  static constexpr fint CompanionshipVisibleRadius = fint::CreateFromBase100(100);

  void DamageEverythingInPath(const PowerUpUseInfo& useInfo);
  void AddEntitiesInPath(const PowerUpUseInfo& useInfo, FVector2 from);
  void AddMainShipsAtEnd(const PowerUpUseInfo& useInfo);
  /// Adds an entity to the targets if it exists, is of the target team and has not been hit yet.
  void AddTarget(const PowerUpUseInfo& useInfo, WorldEntity* entity);

  // Scratch lists.
  std::vector<WorldEntity*> tmpEntitiesHit;
  std::vector<WorldTransform*> tmpTransforms;
  std::vector<MainShipUnit*> tmpMainShips;
};

}  // namespace GameBattle
