#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

class UnitDefinition;

/// A unit's numbers at one level. Its place in the unit's list counts, not its Level.
class UnitLevelDefinition final : public BaseCatalogEntry, public IUnitLevelDefinition {
public:
  static void Describe(Class<UnitLevelDefinition>& c);

  const std::string& GetUnitId() const { return unitId; }
  int GetLevel() const override { return level; }
  fint GetHealth() const override { return health; }
  fint GetMoveSpeed() const override { return LimitMetres(moveSpeed); }
  fint GetAttackSplashDamageRadius() const override { return attackSplashDamageRadius; }
  fint GetAttackDamage() const override { return attackDamage; }
  fint GetMainShipsAttackDamage() const override { return mainShipsAttackDamage; }
  fint GetAttackDelay() const override { return attackDelay; }
  fint GetAttackRange() const override { return attackRange; }
  fint GetViewRange() const override { return viewRange; }
  fint GetLifetime() const override { return lifetime; }
  fint GetProjectileSpeed() const override { return projectileSpeed; }
  int GetPowerUpLevel() const { return powerUpLevel; }

  /// Damage per second; 0 without an attack delay.
  fint GetDPS() const { return attackDamage / attackDelay; }
  /// The extra parameters, written "key:value,key:value"; a piece without a colon is skipped.
  std::map<std::string, std::string> GetEffectParameters() const;
  /// The unit that this level belongs to, or null.
  std::shared_ptr<UnitDefinition> GetUnitDefinition() const { return unitDefinition.lock(); }

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  std::string unitId;
  int level = 0;
  fint health;
  fint moveSpeed;
  fint attackSplashDamageRadius;
  fint attackDamage;
  fint mainShipsAttackDamage;
  fint attackDelay;
  fint attackRange;
  fint viewRange;
  fint lifetime;
  fint projectileSpeed;
  int powerUpLevel = 0;

  std::string effectParameters;
  std::weak_ptr<UnitDefinition> unitDefinition;
};

class UnitsLevelsCatalog final : public BaseCatalog<UnitLevelDefinition> {
public:
  UnitsLevelsCatalog() : BaseCatalog("UnitsLevelsCatalog") {}

  /// The levels of a unit in document order; empty when it has none.
  EntryList FindAllLevelsByUnitId(const std::string& unitId) const {
    return FindOrEmpty(entriesByUnitIdAndLevel, unitId);
  }

private:
  void OnInit(const Catalogs& catalogs) override;

  std::map<std::string, EntryList> entriesByUnitIdAndLevel;
};

}  // namespace GameCatalog
