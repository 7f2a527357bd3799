#pragma once

#include "model/catalogs/BaseCatalog.h"
#include "model/catalogs/ChestChancesDefinition.h"

namespace GameCatalog {

/// The chest that one step of the tutorial gives, with its fixed contents.
class TutorialProgressEntryDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<TutorialProgressEntryDefinition>& c);

  const std::string& GetChestId() const { return chestId; }
  int GetGold() const { return gold; }
  int GetGems() const { return gems; }
  /// The chest's cards, written "cardId:amount,cardId:amount".
  const std::string& GetCards() const { return cards; }
  /// Random epic cards on top of the listed ones.
  int GetRandomEpic() const { return randomEpic; }

  /// The contents as chest information shows them. Malformed pieces and unknown cards are skipped.
  std::shared_ptr<ChestChancesDefinition> GetChances() const;
  std::string ToString() const { return "[TutorialProgressEntryDefinition: id=" + GetId() + "]"; }

private:
  std::string chestId;
  int gold = 0;
  int gems = 0;
  std::string cards;
  int randomEpic = 0;
};

class TutorialProgressCatalog final : public BaseCatalog<TutorialProgressEntryDefinition> {
public:
  TutorialProgressCatalog() : BaseCatalog("TutorialProgressCatalog") {}
};

}  // namespace GameCatalog
