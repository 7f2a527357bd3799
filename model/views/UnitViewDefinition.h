#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How the unit with the same id is shown.
class UnitViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<UnitViewDefinition>& c);

  /// The name of the template that the unit view factory copies.
  const std::string& GetBlueprint() const { return blueprint; }
  /// The ids of the stats that the summary page shows.
  const std::vector<std::string>& GetSummaryStats() const { return summaryStats; }
  /// The ids of the stats that the information popup shows.
  const std::vector<std::string>& GetInfoStats() const { return infoStats; }
  /// The ids of the stats that the tooltip shows.
  const std::vector<std::string>& GetTooltipStats() const { return tooltipStats; }

  /// The text id of a stat that is shown as a word, "AttackLayerTargets" or "MoveSpeed"; otherwise empty.
  std::string GetStatView(const IUnitDefinition& unit, const IUnitLevelDefinition& level,
                          std::string_view property) const;

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string blueprint;
  std::vector<std::string> summaryStats;
  std::vector<std::string> infoStats;
  std::vector<std::string> tooltipStats;
};

class UnitsViewCatalog final : public BaseCatalog<UnitViewDefinition> {
public:
  UnitsViewCatalog() : BaseCatalog("UnitsViewCatalog") {}
};

}  // namespace GameCatalog
