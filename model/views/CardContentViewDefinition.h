#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How what a card brings, a unit or a power-up, is shown.
class CardContentViewDefinition : public BaseCatalogEntry {
public:
  static void Describe(Class<CardContentViewDefinition>& c);

  /// The name of the template that the view factory copies; empty for a power-up that shows nothing.
  const std::string& GetBlueprint() const { return blueprint; }
  /// The ids of the stats that the summary page shows.
  const std::vector<std::string>& GetSummaryStats() const { return summaryStats; }
  /// The ids of the stats that the information popup shows.
  const std::vector<std::string>& GetInfoStats() const { return infoStats; }
  /// The ids of the stats that the tooltip shows.
  const std::vector<std::string>& GetTooltipStats() const { return tooltipStats; }

private:
  std::string blueprint;
  std::vector<std::string> summaryStats;
  std::vector<std::string> infoStats;
  std::vector<std::string> tooltipStats;
};

}  // namespace GameCatalog
