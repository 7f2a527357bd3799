#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

/// The day's reward counters. The server keeps them; the client only shows them.
class RewardsReceivedTodayData {
public:
  static void Describe(GantryEngine::Class<RewardsReceivedTodayData>& c);

  /// How many battles have paid gold today.
  int GetGoldRewardsReceivedToday() const { return goldRewardsReceivedToday; }
  std::int64_t GetExpirationServerTime() const { return expirationServerTime; }
  /// The seconds until the counters expire.
  int GetRemainingSeconds(std::int64_t now) const { return SecondsUntil(expirationServerTime, now); }

  void CheatSetGoldRewardsReceivedToday(int count) { goldRewardsReceivedToday = count; }
  void CheatSetExpirationServerTime(std::int64_t time) { expirationServerTime = time; }

  std::string ToString() const;
  bool operator==(const RewardsReceivedTodayData&) const = default;

private:
  int goldRewardsReceivedToday = 0;
  std::int64_t expirationServerTime = 0;
};

class PlayerRewardsData {
public:
  static void Describe(GantryEngine::Class<PlayerRewardsData>& c);

  const RewardsReceivedTodayData& GetRewardsReceivedToday() const { return rewardsReceivedToday; }
  void CheatSetRewardsReceivedToday(const RewardsReceivedTodayData& value) { rewardsReceivedToday = value; }

  std::string ToString() const;
  bool operator==(const PlayerRewardsData&) const = default;

private:
  RewardsReceivedTodayData rewardsReceivedToday;
};

}  // namespace GamePlayer
