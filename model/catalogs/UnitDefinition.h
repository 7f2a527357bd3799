#pragma once

#include "model/catalogs/BaseCatalog.h"
#include "model/catalogs/PowerUpDefinition.h"
#include "model/catalogs/UnitLevelDefinition.h"

namespace GameCatalog {

class UnitViewDefinition;

/// A kind of ship or building: how it moves, what it attacks, and which power-ups it triggers.
class UnitDefinition final : public BaseCatalogEntry, public IUnitDefinition {
public:
  static void Describe(Class<UnitDefinition>& c);

  const std::string& GetId() const override { return BaseCatalogEntry::GetId(); }
  UnitType GetUnitType() const override { return unitType; }
  TargetTeamType GetTargetTeam() const override { return targetTeam; }
  UnitLayerType GetLayer() const override { return layer; }
  const std::vector<UnitLayerType>& GetAttackLayerTargets() const override { return attackLayerTargets; }
  /// The name by which the attack priorities of other units refer to this one.
  const std::string& GetGroupId() const { return groupId; }
  fint GetSize() const override { return LimitMetres(size); }
  fint GetAttackAnimationDuration() const override { return attackAnimationDuration; }
  AttackType GetAttackType() const override { return attackType; }
  AttackBehavior GetAttackBehavior() const override { return attackBehavior; }
  const std::vector<UnitType>& GetAttackTargets() const override { return attackTargets; }
  /// Group ids in the order in which the unit prefers its targets.
  const std::vector<std::string>& GetAttackGroupPriorities() const { return attackGroupPriorities; }
  DamageType GetAttackDamageType() const override { return attackDamageType; }
  const std::string& GetSpawnPowerUpId() const { return spawnPowerUpId; }
  const std::string& GetAttackPowerUpId() const { return attackPowerUpId; }
  const std::string& GetDeathPowerUpId() const { return deathPowerUpId; }

  const PowerUpDefinition* GetSpawnPowerUpDefinition() const override { return spawnPowerUpDefinition.get(); }
  const PowerUpDefinition* GetAttackPowerUpDefinition() const override {
    return attackPowerUpDefinition.get();
  }
  const PowerUpDefinition* GetDeathPowerUpDefinition() const override { return deathPowerUpDefinition.get(); }
  int GetMovementCollisionMask() const override { return layer == UnitLayerType::Air ? 2 : 1; }
  /// The level at this position, counted from 0; outside the list, with a warning, the nearest one.
  const UnitLevelDefinition* GetLevelDefinition(int level) const override {
    return PickLevel(levelDefinitions, level, "unit");
  }
  /// Whether there is any level; without one GetLevelDefinition throws.
  bool HasLevels() const { return !levelDefinitions.empty(); }
  /// The unit's view, or null.
  std::shared_ptr<UnitViewDefinition> GetView() const;

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  friend class PowerUpsCatalog;  // cuts the links that close a circle, or lead to what has no levels

  UnitType unitType = UnitType::None;
  TargetTeamType targetTeam = TargetTeamType::SameTeam;
  UnitLayerType layer = UnitLayerType::Ground;
  std::vector<UnitLayerType> attackLayerTargets;
  std::string groupId;
  fint size;
  fint attackAnimationDuration;
  AttackType attackType = AttackType::Melee;
  AttackBehavior attackBehavior = AttackBehavior::Default;
  std::vector<UnitType> attackTargets;
  std::vector<std::string> attackGroupPriorities;
  DamageType attackDamageType = DamageType::None;
  std::string spawnPowerUpId;
  std::string attackPowerUpId;
  std::string deathPowerUpId;

  std::vector<std::shared_ptr<UnitLevelDefinition>> levelDefinitions;
  std::shared_ptr<PowerUpDefinition> spawnPowerUpDefinition;
  std::shared_ptr<PowerUpDefinition> attackPowerUpDefinition;
  std::shared_ptr<PowerUpDefinition> deathPowerUpDefinition;
};

class UnitsCatalog final : public BaseCatalog<UnitDefinition>, public IUnitsCatalog {
public:
  UnitsCatalog() : BaseCatalog("UnitsCatalog") {}

  /// The unit for the rules; null when it is unknown or has no levels.
  const UnitDefinition* FindUnitById(const std::string& id) const override {
    const auto unit = FindById(id);
    return unit != nullptr && unit->HasLevels() ? unit.get() : nullptr;
  }
};

}  // namespace GameCatalog
