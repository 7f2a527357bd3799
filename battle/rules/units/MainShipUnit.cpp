/*
 * Gives main ships their speed, their cheats and their brains. Speed is computed from the level
 * definition and the battle configuration at each call, bypassing the attributes that effects
 * change.
 */
#include "battle/rules/units/MainShipUnit.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/units/UnitBrains.h"

namespace GameBattle {

fint MainShipUnit::GetMoveSpeed() const {
  if (battleContext->GetBattleCheatsConfiguration().DummyMainShips()) return fint::zero;
  return GetLevelDefinition().GetMoveSpeed() *
         battleContext->GetBattleConfiguration().GetMainshipSpeedMultiplier();
}

bool MainShipUnit::IsAttackFrozen() const {
  return battleContext->GetBattleCheatsConfiguration().DummyMainShips() || TrackUnit::IsAttackFrozen();
}

bool MainShipUnit::ImmuneToDamage() const {
  const IBattleCheatsConfiguration& cheats = battleContext->GetBattleCheatsConfiguration();
  return TrackUnit::ImmuneToDamage() || (cheats.CheatsEnabled() && cheats.ImmuneMainShips());
}

void MothershipUnit::OnDamaged(WorldEntity* damager, const DamageInfo& damageInfo) {
  // The base call tells the brain about the hit first, so on the first hit the brain may still see
  // a passive ship. The flag set afterwards is not reset in this class.
  MainShipUnit::OnDamaged(damager, damageInfo);
  gotDamaged = true;
}

std::unique_ptr<UnitBrain> MothershipUnit::GetNewBrain() {
  return std::make_unique<UnitBrainMothershipUnit>(*this);
}

void CompanionShipUnit::OnInit(const SimulationParameters* parameters) {
  // The base OnInit already creates the brain, so mothershipToFollow is still null while the
  // brain's constructor runs.
  MainShipUnit::OnInit(parameters);
  mothershipToFollow = ParametersAs<CompanionShipUnitParameters>(parameters).mothershipToFollow;
}

std::unique_ptr<UnitBrain> CompanionShipUnit::GetNewBrain() {
  return std::make_unique<UnitBrainCompanionShipUnit>(*this);
}

}  // namespace GameBattle
