/*
 * Turns frame time into stamped commands for one battle. Update counts down to the next grant and
 * hands out at most one command a call, so after a long frame the missed grants follow one by one
 * in later calls. GetCurrentStep reads the same countdown to stamp everything sent between grants.
 */
#include "battle/session/commands/BattleClock.h"

#include <algorithm>
#include <limits>

namespace GameBattle {

namespace {

constexpr float SECONDS_PER_GRANT =
    static_cast<float>(BattleClock::DelayBetweenTimeDispatchInSteps) / BattleClock::StepsPerSecond;

/// Durations come from a matchmaking reply, so they may be anything.
int SecondsToSteps(std::int64_t seconds) {
  // The 64-bit product cannot overflow for sums of two ints, and a negative duration becomes 0.
  // Half the int range leaves room for the steps added later.
  return static_cast<int>(std::clamp<std::int64_t>(seconds * BattleClock::StepsPerSecond, 0,
                                                   std::numeric_limits<int>::max() / 2));
}

}  // namespace

BattleClock::BattleClock(int battleDuration, int suddenDeathDuration)
    : battleDurationInSteps(SecondsToSteps(std::int64_t{battleDuration} + suddenDeathDuration)),
      suddenDeathDurationInSteps(SecondsToSteps(suddenDeathDuration)) {}

std::shared_ptr<BattleInfoData> BattleClock::CreateBattleInfo(const FindBattleOptions& options,
                                                              int seed) const {
  auto info = std::make_shared<BattleInfoData>(options.battleId);
  info->mapId = Just(options.GetMapId());
  info->seed = seed;
  info->stepsPerSecond = StepsPerSecond;
  info->stepsBetweenHashes = StepsBetweenHashes;
  info->delayBetweenTimeCommandsInSteps = DelayBetweenTimeDispatchInSteps;
  info->durationInSteps = battleDurationInSteps;
  info->suddenDeathDurationInSteps = suddenDeathDurationInSteps;
  return info;
}

std::shared_ptr<BattleCommand> BattleClock::Update(float deltaTime) {
  nextTimeDispatchTime -= deltaTime;
  if (nextTimeDispatchTime > 0) return nullptr;
  if (battleSteps >= battleDurationInSteps) {
    auto end = std::make_shared<BattleCommandEndBattle>();
    end->timeStep = GetCurrentStep();
    return end;
  }
  // Adding instead of resetting keeps the overshoot: a grant that comes 0.03 s late leaves 0.07 s
  // until the next.
  nextTimeDispatchTime += SECONDS_PER_GRANT;
  battleSteps += DelayBetweenTimeDispatchInSteps;
  auto time = std::make_shared<BattleCommandTime>();
  time->timeStep = battleSteps;
  return time;
}

int BattleClock::GetCurrentStep() const {
  // With 40 steps granted and 0.04 s left, 0.06 s have elapsed: 41 + 20 * 0.06 = 42.2, which gives
  // step 42.
  const float elapsed = std::clamp(SECONDS_PER_GRANT - nextTimeDispatchTime, 0.0F, SECONDS_PER_GRANT);
  return static_cast<int>(static_cast<float>(battleSteps + 1) + StepsPerSecond * elapsed);
}

}  // namespace GameBattle
