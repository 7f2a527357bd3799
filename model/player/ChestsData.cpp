/*
 * Holds the chests as shared pointers and applies the limits on slots and simultaneous openings.
 * AddChest fills in missing slots, and finishing and speeding up both end in Consume, which
 * empties the chest and drops it from the list. The loops dereference each entry without a null
 * test, so no null may enter the list.
 */
#include "model/player/ChestsData.h"

#include "engine/scene/Log.h"
#include "foundation/collections/CollectionUtils.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GamePlayer {

void ChestsData::Describe(GantryEngine::Class<ChestsData>& c) {
  c.Name("GamePlayer.Model.Inventory.Chest.ChestsData")
      .JsonFields()
      .Field<&ChestsData::chests>("chests")
      .AfterReading<&ChestsData::OnDeserialized>();
}

int ChestsData::GetMax() const { return GameData::GetGameConstants().GetMaxChests(); }

int ChestsData::GetMaxOpeningChests() const { return GameData::GetGameConstants().GetMaxOpeningChests(); }

void ChestsData::AddChest(std::shared_ptr<ChestData> chest) {
  if (chest == nullptr) throw Solvane::ArgumentException("No chest to add", "chest");
  if (chest->GetSlotNumber() < 0) chest->SetSlotNumber(GetNextSlotNumber());
  chests.push_back(std::move(chest));
}

bool ChestsData::AddChest(const std::string& chestType, int mapNumber) {
  if (!CanAddChest()) return false;
  // The slot of -1 makes the other overload pick a free one.
  AddChest(std::make_shared<ChestData>(GetNextChestId(), chestType, mapNumber, -1));
  return true;
}

int ChestsData::GetNextChestId() const { return NextIdAfter(chests); }

int ChestsData::GetNextSlotNumber() const {
  // Searches for a gap, since removals can leave holes: with chests in slots 0 and 2, the next one
  // gets 1.
  for (int slot = 0; slot < GetMax(); ++slot)
    if (!FindChestBySlotNumber(slot).IsPresent()) return slot;
  return 0;
}

// Erases by pointer, so another chest with the same id stays.
void ChestsData::RemoveChest(int id) { std::erase(chests, FindById(id)); }

std::shared_ptr<ChestData> ChestsData::FindById(int id) const {
  for (const auto& chest : chests)
    if (chest->GetId() == id) return chest;
  return nullptr;
}

Solvane::Optional<std::shared_ptr<ChestData>> ChestsData::FindChestBySlotNumber(int slot) const {
  for (const auto& chest : chests)
    if (chest->GetSlotNumber() == slot) return Solvane::Just(chest);
  return {};
}

bool ChestsData::CanStartOpeningChest(const ChestData& chest, std::int64_t now) const {
  // Opened chests that still wait in the list don't count towards the limit.
  return chest.CanStartingOpening() &&
         GetInStateChestsCount(now, ChestState::Opening) < GetMaxOpeningChests();
}

void ChestsData::FinishOpeningChest(ChestData& chest, std::int64_t now) {
  // The test has to come before Consume, which clears the times that it reads.
  if (!CanFinishOpeningChest(chest, now)) GantryEngine::GetLog().Error("Can't open the chest");
  Consume(chest);
}

void ChestsData::SpeedupOpeningChest(ChestData& chest, std::int64_t now) {
  if (!CanSpeedupOpeningChest(chest, now)) GantryEngine::GetLog().Error("Can't speedup the chest opening");
  Consume(chest);
}

void ChestsData::Consume(ChestData& chest) {
  chest.FinishOpening();
  // The chest is already emptied here, so the match by value relies on it being the held object
  // itself and not a copy. The erase can destroy it; a caller that needs the chest afterwards must
  // own a pointer to it.
  const auto place = std::ranges::find_if(chests, [&](const auto& held) { return *held == chest; });
  if (place != chests.end()) chests.erase(place);
}

int ChestsData::GetInStateChestsCount(std::int64_t now, ChestState state) const {
  return static_cast<int>(
      std::ranges::count(chests, state, [now](const auto& chest) { return chest->GetChestState(now); }));
}

void ChestsData::CheckAndFixIntegrity(const GameCatalog::Catalogs& /*catalogs*/) {
  if (chests.empty() || chests.front()->GetSlotNumber() >= 0) return;
  int slot = 0;
  // Renumbers every chest, so slots -1, 2, -1 become 0, 1, 2 without duplicates.
  for (const auto& chest : chests) chest->SetSlotNumber(slot++);
}

bool ChestsData::operator==(const ChestsData& other) const {
  return Game::CollectionUtils::ArraysEqual(chests, other.chests);
}

}  // namespace GamePlayer
