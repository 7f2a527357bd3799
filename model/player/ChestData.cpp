/*
 * Keeps one chest and derives its state from two server times instead of storing it: a start of 0
 * means closed, an end after the given time means opening, anything else means opened.
 * StartOpening copies both times from the server's chest. FinishOpening clears them together with
 * the id, so the chest then counts as empty and as closed.
 */
#include "model/player/ChestData.h"

#include "engine/registry/Conversion.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GamePlayer {

ChestData::ChestData(int chestId, std::string type, int map, std::int64_t start, std::int64_t end, int slot)
    : id(chestId),
      chestType(std::move(type)),
      mapNumber(map),
      chestOpeningStartServerTime(start),
      chestOpeningEndServerTime(end),
      slotNumber(slot) {}

// The default of -1 belongs to slotNumber and is the value that ChestsData treats as having no
// slot.
void ChestData::Describe(GantryEngine::Class<ChestData>& c) {
  c.Name("GamePlayer.Model.Inventory.Chest.ChestData")
      .JsonFields()
      .Field<&ChestData::id>("id")
      .Field<&ChestData::chestType>("chestType")
      .Field<&ChestData::mapNumber>("mapNumber")
      .Field<&ChestData::chestOpeningStartServerTime>("chestOpeningStartServerTime")
      .Field<&ChestData::chestOpeningEndServerTime>("chestOpeningEndServerTime")
      .Field<&ChestData::slotNumber>("slotNumber")
      .JsonDefault(-1);
}

std::shared_ptr<ChestData> ChestData::BuildEmptyChest(int slotNumber) {
  return std::make_shared<ChestData>(-1, "", 0, slotNumber);
}

std::shared_ptr<GameCatalog::ChestDefinition> ChestData::GetDefinition(
    const GameCatalog::ChestsCatalog& chests) const {
  return chests.FindById(chestType);
}

ChestState ChestData::GetChestState(std::int64_t now) const {
  // Closed is tested first, because a closed chest with an end of 0 would otherwise pass for
  // opened.
  if (IsClosed()) return ChestState::Closed;
  return IsOpening(now) ? ChestState::Opening : ChestState::Opened;
}

int ChestData::GetRemainingTime(std::int64_t now) const {
  return IsClosed() ? MAX_AMOUNT : SecondsUntil(chestOpeningEndServerTime, now);
}

int ChestData::GetOpeningSpeedupCostInGems(std::int64_t now,
                                           const GameCatalog::ChestsCatalog& chestsCatalog) const {
  std::int64_t seconds = 0;
  // An opening chest is charged for the time left, a closed one for the full duration in the
  // catalog.
  if (!IsClosed())
    seconds = SecondsBetween(now, chestOpeningEndServerTime);
  else if (const auto definition = GetDefinition(chestsCatalog))
    seconds = definition->GetDuration();
  // Without this return, 0 seconds in steps of 600 would come to -1 / 600 + 1 = 1 paid step.
  if (seconds <= 0) return 0;

  const GameCatalog::GameConstants& constants = GameData::GetGameConstants();
  // The minimum of 1 prevents a division by zero.
  const int step = std::max(1, constants.GetOpeningChestSpeedupCostSeconds());
  // Rounds up to started steps: with a step of 600, 600 seconds make 1 step and 601 make 2. Both
  // factors are then in int range, so their product fits in 64 bits.
  const std::int64_t startedSteps = ClampToInt((seconds - 1) / step + 1);
  return ClampToInt(startedSteps * constants.GetOpeningChestSpeedupCostGems());
}

void ChestData::StartOpening(const ChestData& receivedChest) {
  chestOpeningStartServerTime = receivedChest.chestOpeningStartServerTime;
  chestOpeningEndServerTime = receivedChest.chestOpeningEndServerTime;
}

void ChestData::FinishOpening() {
  id = -1;
  chestOpeningStartServerTime = chestOpeningEndServerTime = 0;
}

void ChestData::CheatSetChestOpeningStartAndEndServerTime(std::int64_t start, std::int64_t end) {
  chestOpeningStartServerTime = start;
  chestOpeningEndServerTime = end;
}

std::string ChestData::ToString() const { return GantryEngine::FieldsText(this); }

}  // namespace GamePlayer
