#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

class PowerUpDefinition;

/// A power-up's numbers at one level. Its place in the power-up's list counts, not its Level.
class PowerUpLevelDefinition final : public BaseCatalogEntry, public IPowerUpLevelDefinition {
public:
  static void Describe(Class<PowerUpLevelDefinition>& c);

  const std::string& GetPowerUpId() const { return powerUpId; }
  int GetLevel() const override { return level; }
  fint GetDuration() const override { return duration; }
  fint GetDamage() const override { return damage; }
  fint GetMainShipsDamage() const override { return mainShipsDamage; }
  fint GetHealth() const override { return health; }

  /// The power-up that this level belongs to, or null.
  std::shared_ptr<PowerUpDefinition> GetPowerUpDefinition() const { return powerUpDefinition.lock(); }

  void InitDependencies(const Catalogs& catalogs) override;

private:
  std::string powerUpId;
  int level = 0;
  fint duration;
  fint damage;
  fint mainShipsDamage;
  fint health;

  std::weak_ptr<PowerUpDefinition> powerUpDefinition;
};

class PowerUpsLevelsCatalog final : public BaseCatalog<PowerUpLevelDefinition> {
public:
  PowerUpsLevelsCatalog() : BaseCatalog("PowerUpsLevelsCatalog") {}

  /// The levels of a power-up in document order; empty when it has none.
  EntryList FindAllLevelsByPowerUpId(const std::string& powerUpId) const {
    return FindOrEmpty(entriesByPowerUpIdAndLevel, powerUpId);
  }

private:
  void OnInit(const Catalogs& catalogs) override;

  std::map<std::string, EntryList> entriesByPowerUpIdAndLevel;
};

}  // namespace GameCatalog
