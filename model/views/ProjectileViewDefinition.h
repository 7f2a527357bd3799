#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How the projectiles with the same id are shown.
class ProjectileViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<ProjectileViewDefinition>& c);

  /// The name of the template that the projectile view factory copies.
  const std::string& GetBlueprint() const { return blueprint; }

private:
  std::string blueprint;
};

class ProjectilesViewCatalog final : public BaseCatalog<ProjectileViewDefinition> {
public:
  ProjectilesViewCatalog() : BaseCatalog("ProjectilesViewCatalog") {}
};

}  // namespace GameCatalog
