#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// A goal that earns a chest.
class QuestDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<QuestDefinition>& c);

  /// The counter that the quest follows: "SimpleVictoriesQuest", "FullScoreVictoriesQuest" or
  /// "ShipsDestroyedQuest".
  const std::string& GetQuestType() const { return questType; }
  int GetGoalAmount() const { return goalAmount; }
  const std::string& GetChestId() const { return chestId; }

private:
  std::string questType;
  int goalAmount = 0;
  std::string chestId;
};

class QuestsCatalog final : public BaseCatalog<QuestDefinition> {
public:
  QuestsCatalog() : BaseCatalog("QuestsCatalog") {}
};

}  // namespace GameCatalog
