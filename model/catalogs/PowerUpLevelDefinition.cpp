/*
 * Connects level entries with their power-ups in both directions. OnInit groups the levels by
 * power-up id, and PowerUpDefinition::InitDependencies fetches its group from there, so the
 * grouping has to come first.
 */
#include "model/catalogs/PowerUpLevelDefinition.h"

#include "foundation/simulation/FixedPointTypes.h"
#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void PowerUpLevelDefinition::Describe(Class<PowerUpLevelDefinition>& c) {
  c.Name("GameCatalog.Model.PowerUpLevelDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<IPowerUpLevelDefinition>()
      .Field<&PowerUpLevelDefinition::powerUpId>("PowerUpId")
      .Field<&PowerUpLevelDefinition::level>("Level")
      .Field<&PowerUpLevelDefinition::duration>("Duration")
      .Field<&PowerUpLevelDefinition::damage>("Damage")
      .Field<&PowerUpLevelDefinition::mainShipsDamage>("MainShipsDamage")
      .Field<&PowerUpLevelDefinition::health>("Health");
  c.Property<&PowerUpLevelDefinition::GetPowerUpDefinition>("PowerUpDefinition").JsonIgnore();
}

// The link back is weak because the power-up owns its levels through shared pointers; a strong one
// would keep both alive for good. An unknown id is logged and the entry stays without a power-up.
void PowerUpLevelDefinition::InitDependencies(const Catalogs& catalogs) {
  powerUpDefinition = catalogs.GetPowerUps().FindById(powerUpId);
  if (powerUpDefinition.expired()) LogValidationError("No PowerUpDefinition for powerUpId " + powerUpId);
}

void PowerUpsLevelsCatalog::OnInit(const Catalogs&) {
  entriesByPowerUpIdAndLevel.clear();
  // Appending in catalog order fixes each level's position, which is what GetLevelDefinition picks
  // by.
  for (const auto& entry : entries) entriesByPowerUpIdAndLevel[entry->GetPowerUpId()].push_back(entry);
}

}  // namespace GameCatalog
