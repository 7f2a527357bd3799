#pragma once

#include "model/player/ChestData.h"

namespace GamePlayer {

/// The player's chests, in the order in which they came. The limits are game constants, read at each call.
class ChestsData {
public:
  static void Describe(GantryEngine::Class<ChestsData>& c);

  const std::vector<std::shared_ptr<ChestData>>& GetChests() const { return chests; }
  int GetAmount() const { return static_cast<int>(chests.size()); }
  /// The number of slots.
  int GetMax() const;
  int GetMaxOpeningChests() const;

  /// Whether a slot is free.
  bool CanAddChest() const { return GetAmount() < GetMax(); }
  /// Adds the chest itself, even when all slots are taken. One without a slot gets the first free one, or 0.
  void AddChest(std::shared_ptr<ChestData> chest);
  /// Adds a closed chest with the next id; returns false when no slot is free.
  bool AddChest(const std::string& chestType, int mapNumber);
  /// The id for a new chest: one above the highest, at least 1.
  int GetNextChestId() const;
  /// Removes the first chest with this id, if there is one.
  void RemoveChest(int id);
  void RemoveChest(const ChestData& chest) { RemoveChest(chest.GetId()); }

  /// The first chest with an id, or null.
  std::shared_ptr<ChestData> FindById(int id) const;
  /// The first chest in a slot.
  Solvane::Optional<std::shared_ptr<ChestData>> FindChestBySlotNumber(int slot) const;

  /// Whether the chest is closed and not too many others are opening.
  bool CanStartOpeningChest(const ChestData& chest, std::int64_t now) const;
  bool CanFinishOpeningChest(const ChestData& chest, std::int64_t now) const {
    return chest.CanFinishOpening(now);
  }
  bool CanSpeedupOpeningChest(const ChestData& chest, std::int64_t now) const {
    return chest.CanSpeedupOpening(now);
  }
  /// Empties and removes a chest. The server has agreed, so one that is not ready only logs an error.
  void FinishOpeningChest(ChestData& chest, std::int64_t now);
  /// Empties and removes a chest. The server has agreed, so one that is ready already only logs an error.
  void SpeedupOpeningChest(ChestData& chest, std::int64_t now);

  int GetClosedChestsCount() const { return GetInStateChestsCount(0, ChestState::Closed); }
  int GetNotClosedChestsCount() const { return GetAmount() - GetClosedChestsCount(); }
  int GetOpenedChestsCount(std::int64_t now) const { return GetInStateChestsCount(now, ChestState::Opened); }
  int GetInStateChestsCount(std::int64_t now, ChestState state) const;

  /// Numbers the slots in list order when the first chest has none.
  void CheckAndFixIntegrity(const GameCatalog::Catalogs& catalogs);

  std::string ToString() const { return BracketText(this); }
  bool operator==(const ChestsData& other) const;

private:
  void OnDeserialized() { CheckRecords(chests); }
  int GetNextSlotNumber() const;
  void Consume(ChestData& chest);

  std::vector<std::shared_ptr<ChestData>> chests;
};

}  // namespace GamePlayer
