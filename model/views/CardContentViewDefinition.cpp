/*
 * Names the blueprint and the three stat lists for the registry. Definitions that extend this one,
 * such as PowerUpViewDefinition, need not list these fields again.
 */
#include "model/views/CardContentViewDefinition.h"

namespace GameCatalog {

void CardContentViewDefinition::Describe(Class<CardContentViewDefinition>& c) {
  c.Name("GameCatalog.Model.CardContentViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&CardContentViewDefinition::blueprint>("Blueprint")
      .Field<&CardContentViewDefinition::summaryStats>("SummaryStats")
      .Field<&CardContentViewDefinition::infoStats>("InfoStats")
      .Field<&CardContentViewDefinition::tooltipStats>("TooltipStats");
}

}  // namespace GameCatalog
