/*
 * Splits a length in seconds into days, hours, minutes and seconds and joins them as text. The
 * three formats share Duration, which rounds up before it splits, so a carry reaches the larger
 * units: 59.5 seconds become one minute.
 */
#include "foundation/utils/DateTimeHelper.h"

#include <cmath>

namespace Solvane::DateTimeHelper {

namespace {

constexpr const char* DAYS = "days";
constexpr const char* HOURS = "h";
constexpr const char* MINUTES = "m";
constexpr const char* SECONDS = "s";

struct Duration {
  explicit Duration(float length) : total(static_cast<long long>(std::ceil(length))) {}

  // The parts below are initialised from total in the order of declaration, so it must stay first.
  // 93785 gives 1 day, 2 hours, 3 minutes and 5 seconds.
  long long total;
  long long days = total / 86400;
  long long hours = total / 3600 % 24;
  long long minutes = total / 60 % 60;
  long long seconds = total % 60;
};

/// A number, padded to two digits when something precedes it.
std::string Number(const std::string& before, long long number) {
  return (before.empty() || number >= 10 ? "" : "0") + std::to_string(number);
}

}  // namespace

std::string FormatClock(float seconds, bool verboseMins, bool verboseHs) {
  // A negative length is shown as zero.
  const Duration duration(std::max(seconds, 0.0F));
  std::string text;
  if (verboseHs || duration.hours > 0) text += Number(text, duration.hours) + ":";
  // Once hours are shown, minutes must follow even when they are 0: 3605 gives "1:00:05", which
  // would otherwise read "1:05".
  if (verboseMins || !text.empty() || duration.minutes > 0) text += Number(text, duration.minutes) + ":";
  return text + Number(text, duration.seconds);
}

std::string Format(float seconds) {
  const Duration duration(seconds);
  std::string text;
  const auto add = [&](long long number, const char* unit) {
    text += (text.empty() ? "" : " ") + Number(text, number) + unit;
  };
  if (duration.hours > 0) add(duration.hours, HOURS);
  if (duration.minutes > 0) add(duration.minutes, MINUTES);
  // A total of zero still gives "0s", while a negative one has no positive part and leaves the
  // text empty.
  if (duration.seconds > 0 || duration.total == 0) add(duration.seconds, SECONDS);
  return text;
}

std::string RoundFloorFormat(float seconds) {
  const Duration duration(seconds);
  const auto part = [](long long number, const char* unit) { return std::to_string(number) + unit + " "; };
  const std::string days = duration.days > 0 ? part(duration.days, DAYS) : "";
  // What is below the first unit found is cut off: 7385 seconds give "2h ", without the 3 minutes.
  if (duration.hours > 0) return days + part(duration.hours, HOURS);
  if (duration.minutes > 0) return days + part(duration.minutes, MINUTES);
  if (duration.seconds > 0 || duration.total == 0) return days + part(duration.seconds, SECONDS);
  // Reached by whole days, such as 86400, which gives "1days ", and by negative lengths, which
  // give an empty text.
  return days;
}

}  // namespace Solvane::DateTimeHelper
