#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

/// Free chests accrue one per interval after a reference time, up to a maximum; both are game constants.
class FreeChestData {
public:
  FreeChestData() = default;
  explicit FreeChestData(std::int64_t lastOpening) : lastChestOpeningServerTime(lastOpening) {}
  static void Describe(GantryEngine::Class<FreeChestData>& c);

  /// The reference time; 0 means that none was ever opened and all are available.
  std::int64_t GetLastChestOpeningServerTime() const { return lastChestOpeningServerTime; }
  void SetLastChestOpeningServerTime(std::int64_t time) { lastChestOpeningServerTime = time; }

  int GetAvailableChests(std::int64_t now) const;
  bool CanBeOpened(std::int64_t now) const { return GetAvailableChests(now) > 0; }
  /// The seconds until one more is waiting; 0 at the maximum.
  int GetSecondsToNextFreeChest(std::int64_t now) const;
  /// Takes one chest and keeps the progress of the next. Logs an error when none is waiting.
  void Open(std::int64_t now);
  /// The reference time at which so many chests are waiting and the next is so far away (0: a full interval).
  static std::int64_t GetNewLastChestOpeningServerTime(std::int64_t now, int availableChests,
                                                       int secondsToNextFreeChest);

  std::string ToString() const;
  bool operator==(const FreeChestData&) const = default;

private:
  std::int64_t lastChestOpeningServerTime = 0;
};

}  // namespace GamePlayer
