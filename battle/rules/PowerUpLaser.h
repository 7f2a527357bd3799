#pragma once

#include <vector>

#include "battle/rules/PowerUp.h"

namespace GameBattle {

/// A beam from the caster's mothership to the target position. In every step it damages each entity near it
/// once, and the main ships around its end.
class PowerUpLaser final : public PowerUp {
public:
  using PowerUp::PowerUp;

  /// Where the beam starts; nothing when the caster has no mothership.
  static Optional<MothershipUnit*> GetSource(const PowerUpUseInfo& useInfo);
  bool CanUse(const PowerUpUseInfo& useInfo) override { return GetSource(useInfo).IsPresent(); }

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override { DamageEverythingInPath(useInfo); }
  void OnUpdate(const PowerUpUseInfo& useInfo) override { DamageEverythingInPath(useInfo); }

private:
  // How near to the end point, in metres.
  static constexpr fint MothershipVisibleRadius = fint::CreateFromBase100(130);
  static constexpr fint CompanionshipVisibleRadius = fint::CreateFromBase100(100);

  void DamageEverythingInPath(const PowerUpUseInfo& useInfo);
  void GetEntitiesInPath(const PowerUpUseInfo& useInfo, FVector2 from, std::vector<WorldEntity*>& toReturn);
  void AddMainShipsNear(const PowerUpUseInfo& useInfo, std::vector<WorldEntity*>& toReturn);

  std::vector<WorldEntity*> tmpEntitiesHit;    // scratch
  std::vector<WorldTransform*> tmpTransforms;  // scratch
};

}  // namespace GameBattle
