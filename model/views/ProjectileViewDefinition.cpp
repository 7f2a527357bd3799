/*
 * Names the blueprint as the one field that a projectile's view adds to the base entry.
 */
#include "model/views/ProjectileViewDefinition.h"

namespace GameCatalog {

void ProjectileViewDefinition::Describe(Class<ProjectileViewDefinition>& c) {
  c.Name("GameCatalog.Model.ProjectileViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ProjectileViewDefinition::blueprint>("Blueprint");
}

}  // namespace GameCatalog
