#pragma once

#include "model/views/CardContentViewDefinition.h"

namespace GameCatalog {

/// How the unit with the same id is shown.
class UnitViewDefinition final : public CardContentViewDefinition {
public:
  static void Describe(Class<UnitViewDefinition>& c);

  /// The text id of a stat that is shown as a word, "AttackLayerTargets" or "MoveSpeed"; otherwise empty.
  std::string GetStatView(const IUnitDefinition& unit, const IUnitLevelDefinition& level,
                          std::string_view property) const;

  void Validate(const Catalogs& catalogs) const override;
};

class UnitsViewCatalog final : public BaseCatalog<UnitViewDefinition> {
public:
  UnitsViewCatalog() : BaseCatalog("UnitsViewCatalog") {}
};

}  // namespace GameCatalog
