#pragma once

#include "model/views/CardContentViewDefinition.h"

namespace GameCatalog {

/// How the power-up with the same id is shown.
class PowerUpViewDefinition final : public CardContentViewDefinition {
public:
  static void Describe(Class<PowerUpViewDefinition>& c);

  void Validate(const Catalogs& catalogs) const override;
};

class PowerUpsViewCatalog final : public BaseCatalog<PowerUpViewDefinition> {
public:
  PowerUpsViewCatalog() : BaseCatalog("PowerUpsViewCatalog") {}
};

}  // namespace GameCatalog
