#pragma once

#include "battle/rules/units/TrackUnit.h"

namespace GameBattle {

/// The base of motherships and companion ships: effects do not change their speed, and cheats can stop them.
class MainShipUnit : public TrackUnit {
public:
  static constexpr bool Covers(WorldEntityKind kind) { return kind >= WorldEntityKind::MothershipUnit; }

  fint GetMoveSpeed() const override;
  bool IsMovementFrozen() const override { return false; }
  bool IsAttackFrozen() const override;
  bool ImmuneToDamage() const override;

protected:
  explicit MainShipUnit(WorldEntityKind entityKind) : TrackUnit(entityKind) {}
};

/// Passive until it is damaged or one of its companions is killed: it neither attacks nor is a target.
class MothershipUnit final : public MainShipUnit {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.MothershipUnit";
  static constexpr bool Covers(WorldEntityKind kind) { return kind == WorldEntityKind::MothershipUnit; }

  MothershipUnit() : MainShipUnit(WorldEntityKind::MothershipUnit) {}

  bool AllCompanionsAlive() const { return allCompanionsAlive; }
  bool GotDamaged() const { return gotDamaged; }
  bool IsActive() const { return gotDamaged || !allCompanionsAlive; }
  void OnCompanionUnitKilled() { allCompanionsAlive = false; }

  bool CanBeTargeted() const override { return IsActive(); }
  bool AttackStarted() const override { return IsActive() && MainShipUnit::AttackStarted(); }
  bool CanAttack() const override { return IsActive() && MainShipUnit::CanAttack(); }

protected:
  void OnDamaged(WorldEntity* damager, const DamageInfo& damageInfo) override;
  std::unique_ptr<UnitBrain> GetNewBrain() override;

private:
  bool allCompanionsAlive = true;
  bool gotDamaged = false;
};

struct CompanionShipUnitParameters : TrackUnitParameters {
  MothershipUnit* mothershipToFollow = nullptr;
};

class CompanionShipUnit final : public MainShipUnit {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.CompanionShipUnit";
  static constexpr bool Covers(WorldEntityKind kind) { return kind == WorldEntityKind::CompanionShipUnit; }

  CompanionShipUnit() : MainShipUnit(WorldEntityKind::CompanionShipUnit) {}

  /// The mothership that it follows, which may be destroyed already.
  MothershipUnit* GetMothershipToFollow() const { return mothershipToFollow; }

protected:
  void OnInit(const SimulationParameters* parameters) override;
  std::unique_ptr<UnitBrain> GetNewBrain() override;

private:
  MothershipUnit* mothershipToFollow = nullptr;
};

}  // namespace GameBattle
