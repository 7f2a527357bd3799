/*
 * Estimates the server's clock from one timestamp and the local time that has passed since, and
 * converts between server seconds and dates.
 */
#include "model/game/ServerTimeData.h"

#include <algorithm>

namespace GamePlayer {

using std::chrono::duration_cast;
using std::chrono::seconds;

ServerTimeData::ServerTimeData(std::int64_t serverTime)
    : referenceServerTime(serverTime), referenceServerTimeDate(GantryEngine::GetTime().GetNow()) {}

// With a server time of 1000 taken 2.5 seconds ago this gives 1002.5, which GetNow cuts to 1002.
double ServerTimeData::GetNowDouble() const {
  const std::chrono::duration<double> elapsed = GantryEngine::GetTime().GetNow() - referenceServerTimeDate;
  return static_cast<double>(referenceServerTime) + elapsed.count();
}

std::int64_t ServerTimeData::GetNow() const {
  constexpr double limit = 0x1p62;  // a reply may hold any number; callers need room to add to it
  return static_cast<std::int64_t>(std::clamp(GetNowDouble(), -limit, limit));
}

ServerTimeData::Date ServerTimeData::GetUtcDateTimeFromServerTime(std::int64_t serverTime) {
  // Limits the seconds to what Date's duration can hold before they are converted to it.
  constexpr auto limit = duration_cast<seconds>(Date::duration::max());
  return GetServerReferenceTime() + std::clamp(seconds(serverTime), -limit, limit);
}

std::int64_t ServerTimeData::GetServerTimeFromUtcDateTime(Date date) {
  // The cast drops fractions toward zero, so 1.9 seconds becomes 1.
  return duration_cast<seconds>(date - GetServerReferenceTime()).count();
}

}  // namespace GamePlayer
