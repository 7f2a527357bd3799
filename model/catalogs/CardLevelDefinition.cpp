/*
 * Builds the full list of levels for each known card that has at least one listed. Init first
 * removes what an earlier run added, then OnInit groups the listed entries by card id and extends
 * each short list from its last level. It reads the rarity from Cards and the number of levels
 * from CardsParametersLevels, so both must be initialised before.
 */
#include "model/catalogs/CardLevelDefinition.h"

#include <limits>

#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

namespace {

/// A few bytes of a catalog can ask for a thousand completed levels, so their memory has a limit.
constexpr std::size_t MAX_COMPLETED_BYTES = 16'000'000;

}  // namespace

// Position 7 of card "a" gets the id "a-7". The minimum is taken before adding one, so a unit
// level at the top of int stays there and does not overflow.
CardLevelDefinition::CardLevelDefinition(const CardLevelDefinition& previous, int position)
    : BaseCatalogEntry(previous.cardId + "-" + std::to_string(position)),
      cardId(previous.cardId),
      level(position),
      unitsAmount(previous.unitsAmount),
      unitsLevel(std::min(previous.unitsLevel, std::numeric_limits<int>::max() - 1) + 1) {}

void CardLevelDefinition::Describe(Class<CardLevelDefinition>& c) {
  c.Name("GameCatalog.Model.CardLevelDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<ICardLevelDefinition>()
      .Field<&CardLevelDefinition::cardId>("CardId")
      .Field<&CardLevelDefinition::level>("Level")
      .Field<&CardLevelDefinition::unitsAmount>("UnitsAmount")
      .Field<&CardLevelDefinition::unitsLevel>("UnitsLevel");
  c.Property<&CardLevelDefinition::GetCardDefinition>("CardDefinition").JsonIgnore();
}

void CardLevelDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  if (cardId.empty() || catalogs.GetCards().FindById(cardId) == nullptr)
    LogValidationError("Invalid card id: " + cardId);
  // Only reported here: GetUnitsAmount still limits the amount that it hands out.
  if (unitsAmount > MAX_SPAWN_AMOUNT)
    LogValidationError("Invalid units amount: " + std::to_string(unitsAmount));
}

void CardLevelDefinition::InitDependencies(const Catalogs& catalogs) {
  // Held weakly, because the card owns its levels and a shared pointer back would keep both alive
  // for ever.
  cardDefinition = catalogs.GetCards().FindById(cardId);
}

void CardsLevelsCatalog::Init(const Catalogs& catalogs) {
  // With 3 listed and 7 added entries, a second Init cuts the 10 back to 3; otherwise the added
  // ones would pass for listed.
  entries.resize(entries.size() - std::exchange(appendedCount, 0));
  BaseCatalog::Init(catalogs);
}

void CardsLevelsCatalog::OnInit(const Catalogs& catalogs) {
  entriesByCardIdAndLevel.clear();
  for (const auto& entry : entries) entriesByCardIdAndLevel[entry->GetCardId()].push_back(entry);

  // The loop appends to the entries, so it stops at the count taken before and goes by index,
  // which survives a reallocation.
  const std::size_t listedCount = entries.size();
  std::size_t completedBytes = 0;
  for (std::size_t i = 0; i < listedCount; i++) {
    const auto card = catalogs.GetCards().FindById(entries[i]->GetCardId());
    if (card == nullptr) continue;
    EntryList& levels = entriesByCardIdAndLevel[card->GetId()];
    const int wanted = catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(card->GetCardRarity());
    // With 3 listed levels and 10 wanted, positions 3 to 9 are added. A further entry of the same
    // card finds the list complete and adds nothing. The list has a last level to copy, since the
    // entry itself was put there above.
    for (int position = static_cast<int>(levels.size()); position < wanted; position++) {
      completedBytes += sizeof(CardLevelDefinition) + 2 * card->GetId().size();
      if (completedBytes > MAX_COMPLETED_BYTES) throw ArgumentException("The cards have too many levels");
      levels.push_back(std::make_shared<CardLevelDefinition>(*levels.back(), position));
      entries.push_back(levels.back());
      // Counted at once, so the number is right even if a later step throws.
      appendedCount++;
    }
  }
}

}  // namespace GameCatalog
