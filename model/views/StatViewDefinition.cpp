/*
 * Registers the fields of a stat line under their names in the view data, and turns a numeric
 * speed into the text id of a word.
 */
#include "model/views/StatViewDefinition.h"

namespace GameCatalog {

void StatViewDefinition::Describe(Class<StatViewDefinition>& c) {
  c.Name("GameCatalog.Model.StatViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&StatViewDefinition::property>("Property")
      .Field<&StatViewDefinition::atlas>("Atlas")
      .Field<&StatViewDefinition::icon>("Icon")
      .Field<&StatViewDefinition::format>("Format")
      .Field<&StatViewDefinition::replace>("Replace")
      .Field<&StatViewDefinition::separator>("Separator");
}

std::string StatViewDefinition::GetSpeedLocalizationId(float speed) {
  // The bounds are inclusive and tested in rising order, so the first match wins: 0.78 is medium,
  // 0.8 is fast and 1.6 is ultra fast.
  if (speed <= SPEED_SLOW) return "TID_speed_slow";
  if (speed <= SPEED_MEDIUM) return "TID_speed_medium";
  if (speed <= SPEED_FAST) return "TID_speed_fast";
  if (speed <= SPEED_VERY_FAST) return "TID_speed_very_fast";
  return "TID_speed_ultra_fast";
}

}  // namespace GameCatalog
