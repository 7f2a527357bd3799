/*
 * Ties the serialized names of a quest to its fields; the chest stays a plain id that is not
 * looked up here.
 */
#include "model/catalogs/QuestDefinition.h"

namespace GameCatalog {

void QuestDefinition::Describe(Class<QuestDefinition>& c) {
  c.Name("GameCatalog.Model.QuestDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&QuestDefinition::questType>("QuestType")
      .Field<&QuestDefinition::goalAmount>("GoalAmount")
      .Field<&QuestDefinition::chestId>("ChestId");
}

}  // namespace GameCatalog
