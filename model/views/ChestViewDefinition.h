#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How the chest type with the same id is shown.
class ChestViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<ChestViewDefinition>& c);

  /// The name of the template that the chest icon factory copies.
  const std::string& GetIcon() const { return icon; }
  /// The name of the template that the chest model factory copies.
  const std::string& GetModel() const { return model; }
  bool Enabled() const { return enabled; }

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string icon;
  std::string model;
  bool enabled = false;
};

class ChestsViewCatalog final : public BaseCatalog<ChestViewDefinition> {
public:
  ChestsViewCatalog() : BaseCatalog("ChestsViewCatalog") {}
};

}  // namespace GameCatalog
