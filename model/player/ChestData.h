#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

enum class ChestState { Closed = 0, Opening = 1, Opened = 2 };
constexpr auto EnumTable(ChestState) {
  return Solvane::EnumMembers<ChestState>(
      {{"Closed", ChestState::Closed}, {"Opening", ChestState::Opening}, {"Opened", ChestState::Opened}});
}

/// A chest in one of the player's slots. The server sets its times; `now` is always server time.
class ChestData {
public:
  ChestData() = default;
  /// A closed chest.
  ChestData(int chestId, std::string type, int map, int slot)
      : ChestData(chestId, std::move(type), map, 0, 0, slot) {}
  ChestData(int chestId, std::string type, int map, std::int64_t start, std::int64_t end, int slot);
  static void Describe(GantryEngine::Class<ChestData>& c);
  /// The placeholder that stands for an empty slot.
  static std::shared_ptr<ChestData> BuildEmptyChest(int slotNumber);

  /// The chest's id among the player's; -1 once it is finished, and for a placeholder.
  int GetId() const { return id; }
  /// The chest's id in the chests catalog.
  const std::string& GetChestType() const { return chestType; }
  /// The map on which the chest was won.
  int GetMapNumber() const { return mapNumber; }
  std::int64_t GetChestOpeningStartServerTime() const { return chestOpeningStartServerTime; }
  std::int64_t GetChestOpeningEndServerTime() const { return chestOpeningEndServerTime; }
  /// The chest's slot; -1 while it has none.
  int GetSlotNumber() const { return slotNumber; }
  void SetSlotNumber(int slot) { slotNumber = slot; }

  /// The catalog's entry for the chest's type, or null.
  std::shared_ptr<GameCatalog::ChestDefinition> GetDefinition(const GameCatalog::ChestsCatalog& chests) const;

  /// Whether the opening has not been started.
  bool IsClosed() const { return chestOpeningStartServerTime == 0; }
  /// Whether this is a placeholder or a finished chest.
  bool IsEmpty() const { return id < 0 || chestType.empty(); }
  /// Whether the end of the opening lies ahead.
  bool IsOpening(std::int64_t now) const { return chestOpeningEndServerTime > now; }
  ChestState GetChestState(std::int64_t now) const;
  bool CanStartingOpening() const { return IsClosed(); }
  bool CanFinishOpening(std::int64_t now) const { return GetChestState(now) == ChestState::Opened; }
  bool CanSpeedupOpening(std::int64_t now) const { return !CanFinishOpening(now); }
  /// The seconds until the chest is open; the largest int for a closed one.
  int GetRemainingTime(std::int64_t now) const;
  /// The gems that open the chest at once; 0 for a closed chest that the catalog lacks.
  int GetOpeningSpeedupCostInGems(std::int64_t now, const GameCatalog::ChestsCatalog& chestsCatalog) const;

  /// Takes over the opening times of the chest that the server sent.
  void StartOpening(const ChestData& receivedChest);
  /// Makes the chest empty.
  void FinishOpening();
  /// Makes the chest empty.
  void SpeedupOpening() { FinishOpening(); }
  void CheatSetChestOpeningStartAndEndServerTime(std::int64_t start, std::int64_t end);

  std::string ToString() const;
  bool operator==(const ChestData&) const = default;

private:
  int id = 0;
  std::string chestType;
  int mapNumber = 0;
  std::int64_t chestOpeningStartServerTime = 0;
  std::int64_t chestOpeningEndServerTime = 0;
  int slotNumber = -1;
};

}  // namespace GamePlayer
