#pragma once

// What the player holds. Amounts saturate at MAX_AMOUNT and stop at 0; negative arguments change nothing.

#include "model/player/ChestsData.h"

namespace GamePlayer {

/// An amount of gold or gems.
class CurrencyData {
public:
  static void Describe(GantryEngine::Class<CurrencyData>& c);

  static constexpr int GetMin() { return 0; }
  static constexpr int GetMax() { return MAX_AMOUNT; }

  int GetAmount() const { return amount; }
  void Add(int toAdd);
  void Remove(int toRemove);
  void Set(int newAmount);

  std::string ToString() const { return BracketText(this); }
  bool operator==(const CurrencyData&) const = default;

private:
  int amount = 0;
};

/// Card parts by card type, in the order in which the types came. A type without parts has no entry.
class CardPartsData {
public:
  static void Describe(GantryEngine::Class<CardPartsData>& c);

  int GetAmount(std::string_view cardType) const;
  /// The most parts that a type can have.
  static constexpr int GetMax(std::string_view /*cardType*/) { return MAX_AMOUNT; }
  /// The parts of all types together.
  int GetAllAmounts() const;
  /// The types that have parts.
  std::vector<std::string> GetCardsTypes() const;
  /// The pairs of type and count.
  const GantryEngine::OrderedMap<int>& GetAmounts() const { return amounts; }

  void Add(std::string_view cardType, int toAdd);
  void Remove(std::string_view cardType, int toRemove);
  void CheatSetCardParts(std::string_view cardType, int amount) { Store(cardType, amount); }

  std::string ToString() const { return BracketText(this); }
  bool operator==(const CardPartsData& other) const;

private:
  void Store(std::string_view cardType, std::int64_t amount);

  GantryEngine::OrderedMap<int> amounts;
};

class InventoryData {
public:
  static void Describe(GantryEngine::Class<InventoryData>& c);

  CurrencyData& GetGold() { return gold; }
  const CurrencyData& GetGold() const { return gold; }
  CurrencyData& GetGems() { return gems; }
  const CurrencyData& GetGems() const { return gems; }
  CardPartsData& GetCardParts() { return cardParts; }
  const CardPartsData& GetCardParts() const { return cardParts; }
  ChestsData& GetChests() { return chests; }
  const ChestsData& GetChests() const { return chests; }

  /// Repairs the chests' slot numbers.
  void CheckAndFixIntegrity(const GameCatalog::Catalogs& catalogs) { chests.CheckAndFixIntegrity(catalogs); }

  std::string ToString() const { return BracketText(this); }
  bool operator==(const InventoryData&) const = default;

private:
  CurrencyData gold;
  CurrencyData gems;
  CardPartsData cardParts;
  ChestsData chests;
};

}  // namespace GamePlayer
