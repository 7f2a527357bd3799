#pragma once

#include "battle/session/commands/BattleCommand.h"

namespace GameBattle {

/// A server's time rules for one battle: when simulation time is granted, and with which step everything else
/// is stamped. The single-player connector and the development server both run on it.
class BattleClock {
public:
  static constexpr int StepsPerSecond = 20;
  static constexpr int DelayBetweenTimeDispatchInSteps = 2;
  static constexpr int StepsBetweenHashes = 40;

  /// A clock before its first grant. Both durations are in seconds.
  explicit BattleClock(int battleDuration = 0, int suddenDeathDuration = 0);

  /// The information of a battle that runs on this clock, still without players.
  std::shared_ptr<BattleInfoData> CreateBattleInfo(const FindBattleOptions& options, int seed) const;

  /// Advances by a frame's seconds and gives the stamped command that is due, if any: a Time, or an EndBattle
  /// once all time is granted, after which the clock must not be updated again.
  std::shared_ptr<BattleCommand> Update(float deltaTime);
  /// The step for a command sent now: 1 to 3 steps after the last granted one, so that no client has passed
  /// it.
  int GetCurrentStep() const;

private:
  int battleDurationInSteps;  // sudden death included
  int suddenDeathDurationInSteps;
  int battleSteps = 0;             // granted so far
  float nextTimeDispatchTime = 0;  // seconds
};

}  // namespace GameBattle
