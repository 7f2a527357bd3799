/*
 * Holds either a pair of definitions or an owned card, and answers both getters from whichever it
 * has. An owned card takes precedence and is looked up in the current catalogs at each read, so a
 * level gained later shows without new data. The getters return bare pointers that carry no
 * ownership.
 */
#include "ui/common/cards/CardUIData.h"

#include "model/catalogs/Catalogs.h"

namespace Game {

namespace {

/// Shares the ownership of a catalog entry; any other definition is only pointed at.
template <class T>
std::shared_ptr<const T> ShareDefinition(const T* definition) {
  const auto* entry = dynamic_cast<const GameCatalog::BaseCatalogEntry*>(definition);
  // The pointer shares the entry's ownership but points at the definition. Without an entry it
  // owns nothing, yet still returns the definition, which must then outlive this data.
  return {entry != nullptr ? entry->weak_from_this().lock() : nullptr, definition};
}

}  // namespace

void CardUIData::Describe(Class<CardUIData>& c) {
  c.Name("Game.UI.CardUIData").Property<&CardUIData::GetDefinition>("Definition");
  c.Property<&CardUIData::GetLevelDefinition>("LevelDefinition");
}

CardUIData::CardUIData(const ICardDefinition* card, const ICardLevelDefinition* level)
    : definition(ShareDefinition(card)), levelDefinition(ShareDefinition(level)) {}

const ICardDefinition* CardUIData::GetDefinition() const {
  return cardData ? cardData->GetDefinition(GameCatalog::Catalogs::Instance().GetCards()).get()
                  : definition.get();
}

const ICardLevelDefinition* CardUIData::GetLevelDefinition() const {
  return cardData ? cardData->GetLevelDefinition(GameCatalog::Catalogs::Instance().GetCards())
                  : levelDefinition.get();
}

// Two owned cards are compared by value; if either side has none, both must have none.
bool CardUIData::operator==(const CardUIData& other) const {
  return definition == other.definition && levelDefinition == other.levelDefinition &&
         (cardData && other.cardData ? *cardData == *other.cardData : cardData == other.cardData);
}

// Only the id of an owned card goes in, so cards that differ elsewhere can share a hash and
// operator== tells them apart.
std::uint32_t CardUIData::GetHashCode() const {
  const auto hash = [](const void* object) { return std::uint32_t(std::hash<const void*>()(object)); };
  return (((hash(definition.get()) * 397) ^ hash(levelDefinition.get())) * 397) ^
         (cardData ? std::uint32_t(cardData->GetId()) : 0);
}

}  // namespace Game
