#pragma once

// What the player's records share: the catalogs' classes by name, and arithmetic that cannot overflow.
//
// The records are read from the game server's replies. A member that a reply leaves out is zero or empty,
// never null, null entries of a list are dropped, and a reply of absurd length is refused. Records that
// screens and requests hold on to (player, deck, card, chest, quest, offer) are shared objects; the others
// are plain members of their parent.

#include <algorithm>
#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/registry/Value.h"

namespace GameCatalog {
class CardDefinition;
class CardParameterLevel;
class CardsCatalog;
class CardsParametersLevelsCatalog;
class Catalogs;
class ChestDefinition;
class ChestsCatalog;
class GameConstants;
class MapDefinition;
class PlayerLevelsCatalog;
class QuestDefinition;
class QuestsCatalog;
}  // namespace GameCatalog

namespace GamePlayer {

class PlayerData;

/// The largest amount, price or remaining time.
constexpr int MAX_AMOUNT = std::numeric_limits<int>::max();

/// The nearest number that an int can hold.
constexpr int ClampToInt(std::int64_t value) {
  return static_cast<int>(std::clamp<std::int64_t>(value, std::numeric_limits<int>::min(), MAX_AMOUNT));
}

/// The seconds from one server time to another. Saturates, since a reply may hold any number.
constexpr std::int64_t SecondsBetween(std::int64_t from, std::int64_t to) {
  std::int64_t seconds = 0;
  if (!__builtin_sub_overflow(to, from, &seconds)) return seconds;
  return to > from ? std::numeric_limits<std::int64_t>::max() : std::numeric_limits<std::int64_t>::min();
}

/// The seconds left until `end`; 0 once it has passed.
constexpr int SecondsUntil(std::int64_t end, std::int64_t now) {
  return std::max(0, ClampToInt(SecondsBetween(now, end)));
}

/// An id above those of all the records, and at least 1.
template <class Record>
int NextIdAfter(const std::vector<std::shared_ptr<Record>>& records) {
  std::int64_t highest = 0;
  for (const auto& record : records) highest = std::max<std::int64_t>(highest, record->GetId());
  return ClampToInt(highest + 1);
}

/// Refuses a name of over 1,000 letters. Like the lists below, no sound server sends one, and to show it
/// would take minutes and gigabytes.
void CheckName(std::string_view name);
/// Refuses a list of over 1,000 entries.
void CheckLength(std::size_t entries);
/// The same for a list of records, whose null entries are dropped.
template <class Record>
void CheckRecords(std::vector<std::shared_ptr<Record>>& records) {
  CheckLength(records.size());
  std::erase(records, nullptr);
}

/// A described record as a text for the log: "[CurrencyData: amount=5]".
std::string BracketText(const GantryEngine::Value& record);

}  // namespace GamePlayer
