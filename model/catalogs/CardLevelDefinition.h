#pragma once

#include <algorithm>

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

class CardDefinition;

/// What one cast of a card spawns at one card level. Its place in the card's list counts, not its Level.
class CardLevelDefinition final : public BaseCatalogEntry, public ICardLevelDefinition {
public:
  CardLevelDefinition() = default;
  /// The level that follows another one: as many units, one unit level higher.
  CardLevelDefinition(const CardLevelDefinition& previous, int position);
  static void Describe(Class<CardLevelDefinition>& c);

  const std::string& GetCardId() const { return cardId; }
  int GetLevel() const override { return level; }
  int GetUnitsAmount() const override { return std::clamp(unitsAmount, 0, MAX_SPAWN_AMOUNT); }
  int GetUnitsLevel() const override { return unitsLevel; }

  /// The card that this level belongs to, or null.
  std::shared_ptr<CardDefinition> GetCardDefinition() const { return cardDefinition.lock(); }

  void Validate(const Catalogs& catalogs) const override;
  void InitDependencies(const Catalogs& catalogs) override;

private:
  std::string cardId;
  int level = 0;
  int unitsAmount = 0;
  int unitsLevel = 0;

  std::weak_ptr<CardDefinition> cardDefinition;
};

/// Completes each card's levels up to the number that its rarity has.
class CardsLevelsCatalog final : public BaseCatalog<CardLevelDefinition> {
public:
  CardsLevelsCatalog() : BaseCatalog("CardsLevelsCatalog") {}

  /// The levels of a card, the completed ones too; empty when it has none.
  EntryList FindAllLevelsByCardId(const std::string& cardId) const {
    return FindOrEmpty(entriesByCardIdAndLevel, cardId);
  }

  void Init(const Catalogs& catalogs) override;

private:
  void OnInit(const Catalogs& catalogs) override;

  std::map<std::string, EntryList> entriesByCardIdAndLevel;
  std::size_t appendedCount = 0;  // the completed levels stand at the end of the entries
};

}  // namespace GameCatalog
