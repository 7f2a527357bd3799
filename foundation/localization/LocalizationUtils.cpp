/*
 * Writes numbers and durations the way the player's language does, by choosing text keys and
 * handing the figures to GameLocalizationManager.
 */
#include "foundation/localization/LocalizationUtils.h"

#include "engine/registry/Format.h"
#include "foundation/localization/GameLocalizationManager.h"

namespace Game::LocalizationUtils {

namespace {

constexpr int Minute = 60;
constexpr int Hour = 60 * Minute;
constexpr int Day = 24 * Hour;

/// The first of two units, and the second one when it is not 0.
std::string Format(const char* unit, int first, const char* smallerUnit, int second) {
  // The key depends on whether the second unit is shown: "m" with "_s" gives "TID_timer_m_s", or
  // "TID_timer_m" when the seconds are 0. Both figures are passed in either case.
  const std::string key = std::string("TID_timer_") + unit + (second == 0 ? "" : smallerUnit);
  return GameLocalizationManager::Instance()->GetText(key, {std::to_string(first), std::to_string(second)});
}

}  // namespace

std::string FormatNumber(std::int32_t number) {
  return LocalizeDigitGroups(GantryEngine::Format("{0:N0}", std::array<GantryEngine::Value, 1>{number}));
}

std::string LocalizeDigitGroups(std::string_view number) {
  std::string text;
  for (const char sign : number)
    text += sign == ',' ? GameLocalizationManager::Instance()->GetText("TID_digit_group_separator")
                        : std::string(1, sign);
  return text;
}

std::string FormatTimeSpan(std::int32_t totalSeconds) {
  const int s = std::max(totalSeconds, 0);
  if (s < Minute) return GameLocalizationManager::Instance()->GetText("TID_timer_s", {std::to_string(s)});
  if (s < Hour) return Format("m", s / Minute, "_s", s % Minute);
  // Smaller units are cut off, not rounded. 7325 seconds give 2 hours and 7325 % 3600 / 60 = 2
  // minutes, and the last 5 seconds are dropped. 7230 seconds give 0 minutes, so only the hours
  // appear.
  if (s < Day) return Format("h", s / Hour, "_m", s % Hour / Minute);
  return Format("d", s / Day, "_h", s % Day / Hour);
}

}  // namespace Game::LocalizationUtils
