/*
 * Works out the waiting chests and the countdown from one stored time, so no counter has to be
 * kept up to date. Opening a chest moves that time so that the same sums then give one chest
 * fewer. The interval and the maximum are read from the game constants on each call.
 */
#include "model/player/FreeChestData.h"

#include "engine/registry/Conversion.h"
#include "engine/scene/Log.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GamePlayer {

namespace {

std::int64_t FreeChestInterval() { return GameData::GetGameConstants().GetTimeBetweenFreeChestsInSeconds(); }
int MaxFreeChests() { return GameData::GetGameConstants().GetMaxFreeChests(); }

}  // namespace

void FreeChestData::Describe(GantryEngine::Class<FreeChestData>& c) {
  c.Name("GamePlayer.Model.FreeChest.FreeChestData")
      .JsonFields()
      .Field<&FreeChestData::lastChestOpeningServerTime>("lastChestOpeningServerTime");
}

int FreeChestData::GetAvailableChests(std::int64_t now) const {
  if (lastChestOpeningServerTime == 0) return MaxFreeChests();
  // Keeps the division below from dividing by zero and the clamp from getting an upper bound under
  // its lower one.
  if (FreeChestInterval() < 1 || MaxFreeChests() < 1) return 0;
  const std::int64_t accrued = SecondsBetween(lastChestOpeningServerTime, now) / FreeChestInterval();
  return std::clamp(ClampToInt(accrued), 0, MaxFreeChests());
}

int FreeChestData::GetSecondsToNextFreeChest(std::int64_t now) const {
  const int available = GetAvailableChests(now);
  if (available >= MaxFreeChests()) return 0;
  const std::int64_t elapsed = SecondsBetween(lastChestOpeningServerTime, now);
  return SecondsUntil(FreeChestInterval() * (available + 1), elapsed);
}

void FreeChestData::Open(std::int64_t now) {
  const int available = GetAvailableChests(now);
  if (available < 1) return GantryEngine::GetLog().Error("Chest can't be opened");
  // Both values are worked out from the old time before it is replaced. With an interval of 100, a
  // maximum of 3, a stored time of 1000 and now 1250, 2 chests wait and the next is 50 away; the
  // new time is 1250 - (100 + 50) = 1100, which leaves 1 chest and still 50 seconds.
  lastChestOpeningServerTime =
      GetNewLastChestOpeningServerTime(now, available - 1, GetSecondsToNextFreeChest(now));
}

std::int64_t FreeChestData::GetNewLastChestOpeningServerTime(std::int64_t now, int availableChests,
                                                             int secondsToNextFreeChest) {
  // Turns the wait into time already served; 0 means no progress, as after opening from a full
  // stock.
  const std::int64_t towardsNext =
      secondsToNextFreeChest < 1 ? 0 : FreeChestInterval() - secondsToNextFreeChest;
  return SecondsBetween(availableChests * FreeChestInterval() + towardsNext, now);
}

std::string FreeChestData::ToString() const { return GantryEngine::FieldsText(this); }

}  // namespace GamePlayer
