/*
 * Checks that a power-up's view has its power-up; the fields all come from
 * CardContentViewDefinition.
 */
#include "model/views/PowerUpViewDefinition.h"

#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void PowerUpViewDefinition::Describe(Class<PowerUpViewDefinition>& c) {
  c.Name("GameCatalog.Model.PowerUpViewDefinition").Extends<CardContentViewDefinition>();
}

void PowerUpViewDefinition::Validate(const Catalogs& catalogs) const {
  // CardContentViewDefinition declares no Validate, so the base entry's checks are called
  // directly.
  BaseCatalogEntry::Validate(catalogs);
  if (catalogs.GetPowerUps().FindById(GetId()) == nullptr)
    LogValidationError("No PowerUpDefinition with id " + GetId() + " found in PowerUps catalog");
}

}  // namespace GameCatalog
