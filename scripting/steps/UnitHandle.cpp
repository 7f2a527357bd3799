/*
 * Lets scripts read a battle unit through a handle that does not own it. Describe ties each
 * property name to a getter of the unit, by way of Read, which locks the weak pointer for the
 * length of one call and wraps the result in a Value. Nothing is cached, so each read gives the
 * unit's state at that moment. Once the battle is gone these properties give an empty Value, while
 * Alive gives false.
 */
#include "scripting/steps/UnitHandle.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "foundation/simulation/FixedPointTypes.h"

namespace GameBattle {

/// The names by which scripts know what a unit does.
constexpr auto EnumTable(UnitState) {
  using enum UnitState;
  // Scripts depend on the strings, not on the enumerators, so changing a string breaks the scripts
  // that compare with it.
  return EnumMembers<UnitState>({{"Idle", Idle},
                                 {"WalkingToTarget", WalkingToTarget},
                                 {"StartingAttack", StartingAttack},
                                 {"AttackingTarget", AttackingTarget},
                                 {"WalkingTrack", WalkingTrack},
                                 {"Dead", Dead},
                                 {"Draw", Draw},
                                 {"Victory", Victory},
                                 {"Defeat", Defeat}});
}

}  // namespace GameBattle

namespace Game {

using GameBattle::Unit;

bool UnitHandle::Alive() const {
  const auto live = Lock();
  // Two cases give false: the battle is gone, or it still exists and the unit in it is dead. In
  // the second case the other properties can still be read.
  return live && live->Alive();
}

// The getter is a template argument, so each one yields a member function of its own without
// parameters, which is the form that Property is given below.
template <auto GETTER>
GantryEngine::Value UnitHandle::Read() const {
  // The local shared pointer keeps the unit in existence until its getter has returned.
  const auto live = Lock();
  // The raw pointer is needed because shared_ptr has no ->* operator.
  return live ? GantryEngine::ValueOfResult((live.get()->*GETTER)()) : GantryEngine::Value();
}

void UnitHandle::Describe(GantryEngine::Class<UnitHandle>& c) {
  // The class is registered under the unit's name, not the handle's, so scripts need not know that
  // a handle lies between.
  c.Name("GameBattle.Simulation.Unit");
  c.Property<&UnitHandle::Read<&Unit::GetDefinition>>("Definition");
  c.Property<&UnitHandle::Read<&Unit::GetLevelDefinition>>("LevelDefinition");
  c.Property<&UnitHandle::Read<&Unit::GetLevel>>("Level");
  c.Property<&UnitHandle::Read<&Unit::GetPlayerTeam>>("PlayerTeam");
  c.Property<&UnitHandle::Read<&Unit::GetLayer>>("Layer");
  c.Property<&UnitHandle::Read<&Unit::GetState>>("State");

  // Alive is bound directly and not through Read, so that scripts get a plain false, not an empty
  // Value, after the battle has ended.
  c.Property<&UnitHandle::Alive>("Alive");
  c.Property<&UnitHandle::Read<&Unit::GetHealth>>("Health");
  c.Property<&UnitHandle::Read<&Unit::GetMaxHealth>>("MaxHealth");
  c.Property<&UnitHandle::Read<&Unit::GetMinHealth>>("MinHealth");
  c.Property<&UnitHandle::Read<&Unit::ImmuneToDamage>>("ImmuneToDamage");
  c.Property<&UnitHandle::Read<&Unit::CanBeTargeted>>("CanBeTargeted");
  c.Property<&UnitHandle::Read<&Unit::IsInvisible>>("IsInvisible");

  c.Property<&UnitHandle::Read<&Unit::IsDeploying>>("IsDeploying");
  c.Property<&UnitHandle::Read<&Unit::GetDeployTime>>("DeployTime");
  c.Property<&UnitHandle::Read<&Unit::GetRemainingDeployTime>>("RemainingDeployTime");
  c.Property<&UnitHandle::Read<&Unit::GetMoveSpeed>>("MoveSpeed");
  c.Property<&UnitHandle::Read<&Unit::IsMovementFrozen>>("IsMovementFrozen");

  c.Property<&UnitHandle::Read<&Unit::GetAttackDelay>>("AttackDelay");
  c.Property<&UnitHandle::Read<&Unit::GetAttackAnimationDuration>>("AttackAnimationDuration");
  c.Property<&UnitHandle::Read<&Unit::GetAttackDamage>>("AttackDamage");
  c.Property<&UnitHandle::Read<&Unit::GetMainShipsAttackDamage>>("MainShipsAttackDamage");
  c.Property<&UnitHandle::Read<&Unit::GetAttackSplashDamageRadius>>("AttackSplashDamageRadius");
  c.Property<&UnitHandle::Read<&Unit::GetDamageType>>("DamageType");
  c.Property<&UnitHandle::Read<&Unit::GetAttackRangeOnly>>("AttackRangeOnly");
  c.Property<&UnitHandle::Read<&Unit::GetAttackRange>>("AttackRange");
  c.Property<&UnitHandle::Read<&Unit::GetViewRangeOnly>>("ViewRangeOnly");
  c.Property<&UnitHandle::Read<&Unit::GetViewRange>>("ViewRange");
  c.Property<&UnitHandle::Read<&Unit::IsAttackFrozen>>("IsAttackFrozen");
  c.Property<&UnitHandle::Read<&Unit::AttackStarted>>("AttackStarted");
  c.Property<&UnitHandle::Read<&Unit::CanAttack>>("CanAttack");
}

}  // namespace Game
