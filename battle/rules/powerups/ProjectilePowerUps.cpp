/*
 * Fires projectiles from the caster's mothership at the target position, and does nothing if there
 * is no mothership. One kind loads the projectile with another power-up, the other with damage of
 * its own. Both only fill in the parameters and spawn; what follows is up to the projectile.
 */
#include "battle/rules/powerups/ProjectilePowerUps.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/Projectile.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"

namespace GameBattle {

void PowerUpPowerUpProjectile::OnUse(const PowerUpUseInfo& useInfo) {
  const auto& nested = GetDefinition().GetNestedPowerUps();
  // Only the first entry that is not empty is carried: of null, A and B, it is A.
  const auto carried =
      std::find_if(nested.begin(), nested.end(), [](auto* entry) { return entry != nullptr; });
  MothershipUnit* mothership =
      UnitUtils::GetMothership(*useInfo.simulation, useInfo.GetCasterTeam()).ValueOrDefault();
  if (mothership == nullptr || carried == nested.end()) return;

  ProjectileParameters projectile;
  projectile.owner = mothership;
  projectile.id = GetDefinition().GetProjectileId();
  projectile.targetPosition = useInfo.targetPosition;
  projectile.speed = GetDefinition().GetSpeed();
  projectile.powerUpDefinition = *carried;
  // The carried power-up takes the level of this one, and below also its choice of team.
  projectile.powerUpLevelDefinition = (*carried)->GetLevelDefinition(GetLevelDefinition().GetLevel());
  projectile.powerUpTargetTeam = GetTargetTeam();
  ProjectileFactory::SpawnProjectile(*useInfo.simulation, mothership->GetPosition(), std::move(projectile));
}

void PowerUpBoomerang::OnUse(const PowerUpUseInfo& useInfo) {
  MothershipUnit* mothership =
      UnitUtils::GetMothership(*useInfo.simulation, useInfo.GetCasterTeam()).ValueOrDefault();
  if (mothership == nullptr) return;

  ProjectileParameters projectile;
  projectile.owner = mothership;
  projectile.id = GetDefinition().GetProjectileId();
  projectile.targetPosition = useInfo.targetPosition;
  projectile.speed = GetDefinition().GetSpeed();
  projectile.damageInfo = {DamageType::Default, GetLevelDefinition().GetDamage(),
                           GetLevelDefinition().GetMainShipsDamage()};
  // Unlike the other spawn call, this one passes no start position, but the radius from the
  // definition.
  ProjectileFactory::SpawnBoomerangProjectile(*useInfo.simulation, std::move(projectile),
                                              GetDefinition().GetRadius());
}

}  // namespace GameBattle
