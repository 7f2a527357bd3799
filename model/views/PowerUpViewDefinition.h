#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How the power-up with the same id is shown.
class PowerUpViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<PowerUpViewDefinition>& c);

  /// The name of the template that the power-up view factory copies; empty when nothing is shown.
  const std::string& GetBlueprint() const { return blueprint; }
  /// The ids of the stats that the summary page shows.
  const std::vector<std::string>& GetSummaryStats() const { return summaryStats; }
  /// The ids of the stats that the information popup shows.
  const std::vector<std::string>& GetInfoStats() const { return infoStats; }
  /// The ids of the stats that the tooltip shows.
  const std::vector<std::string>& GetTooltipStats() const { return tooltipStats; }

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string blueprint;
  std::vector<std::string> summaryStats;
  std::vector<std::string> infoStats;
  std::vector<std::string> tooltipStats;
};

class PowerUpsViewCatalog final : public BaseCatalog<PowerUpViewDefinition> {
public:
  PowerUpsViewCatalog() : BaseCatalog("PowerUpsViewCatalog") {}
};

}  // namespace GameCatalog
