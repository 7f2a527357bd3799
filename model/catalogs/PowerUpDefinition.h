#pragma once

#include <algorithm>

#include "model/catalogs/BaseCatalog.h"
#include "model/catalogs/PowerUpLevelDefinition.h"

namespace GameCatalog {

class PowerUpViewDefinition;

/// An effect that a card or a unit triggers. What its parameters mean depends on its type.
class PowerUpDefinition final : public BaseCatalogEntry, public IPowerUpDefinition {
public:
  static void Describe(Class<PowerUpDefinition>& c);

  PowerUpType GetPowerUpType() const override { return powerUpType; }
  const std::vector<std::string>& GetNestedPowerUpIds() const { return nestedPowerUpIds; }
  bool OnlyOnce() const override { return onlyOnce; }
  fint GetWidth() const override { return width; }
  fint GetRadius() const override {
    return powerUpType == PowerUpType::Boomerang ? LimitMetres(radius) : radius;
  }
  fint GetBoost() const override { return boost; }
  fint GetSpeed() const override { return speed; }
  fint GetAttackDelay() const override { return attackDelay; }
  const std::string& GetTrackObjectId() const override { return trackObjectId; }
  const std::string& GetUnitId() const override { return unitId; }
  const std::string& GetProjectileId() const override { return projectileId; }
  int GetAmount() const override { return std::clamp(amount, 0, MAX_SPAWN_AMOUNT); }

  const std::vector<const IPowerUpDefinition*>& GetNestedPowerUps() const override { return nestedPowerUps; }
  /// The level at this position, counted from 0; outside the list, with a warning, the nearest one.
  const PowerUpLevelDefinition* GetLevelDefinition(int level) const override {
    return PickLevel(levelDefinitions, level, "power up");
  }
  /// Whether it and all that it nests have any level; without one GetLevelDefinition throws.
  bool HasLevels() const;
  /// The power-up's view; an empty one when it has none.
  std::shared_ptr<PowerUpViewDefinition> GetView() const;

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  friend class PowerUpsCatalog;  // links the nested power-ups, since it alone can see a circle

  /// The nested power-ups as objects that can be read by name.
  const std::vector<std::shared_ptr<PowerUpDefinition>>& GetNestedOwners() const { return nestedOwners; }

  PowerUpType powerUpType = PowerUpType::None;
  std::vector<std::string> nestedPowerUpIds;
  bool onlyOnce = false;
  fint width;
  fint radius;
  fint boost;
  fint speed;
  fint attackDelay;
  std::string trackObjectId;
  std::string unitId;
  std::string projectileId;
  int amount = 0;

  std::vector<std::shared_ptr<PowerUpLevelDefinition>> levelDefinitions;
  std::vector<const IPowerUpDefinition*> nestedPowerUps;
  std::vector<std::shared_ptr<PowerUpDefinition>> nestedOwners;  // keeps the nested power-ups alive
};

/// A power-up that led back to itself, through nesting or through a unit that it spawns, would multiply
/// without end in a battle. The link that closes such a circle is logged and left out.
class PowerUpsCatalog final : public BaseCatalog<PowerUpDefinition> {
public:
  PowerUpsCatalog() : BaseCatalog("PowerUpsCatalog") {}

private:
  enum class Visit { NotYet, OnPath, Done };
  using Visits = std::map<const PowerUpDefinition*, Visit>;

  void OnInitDependencies(const Catalogs& catalogs) override;
  /// Links all that a power-up leads to, depth first. False when the power-up is on the current path.
  bool Link(PowerUpDefinition& powerUp, const Catalogs& catalogs, Visits& visits);
};

}  // namespace GameCatalog
