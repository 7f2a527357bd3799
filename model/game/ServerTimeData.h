#pragma once

#include <cstdint>

#include "engine/scene/Time.h"

namespace GamePlayer {

/// The game server's clock: its time at login, advanced by the device's clock. Server times are whole seconds
/// since 1970-01-01 UTC.
class ServerTimeData {
public:
  using Date = GantryEngine::Time::Moment;

  /// Starts the clock at the time that the server has just sent.
  explicit ServerTimeData(std::int64_t serverTime);

  /// The present server time, which every timer compares with.
  std::int64_t GetNow() const;
  /// The present server time with its fraction.
  double GetNowDouble() const;
  /// The present server time as a date.
  Date GetNowDate() const { return GetUtcDateTimeFromServerTime(GetNow()); }

  /// The date of server time 0.
  static constexpr Date GetServerReferenceTime() { return {}; }
  /// The date of a server time, or the nearest one that a Date can hold.
  static Date GetUtcDateTimeFromServerTime(std::int64_t serverTime);
  /// The server time of a date, without the fraction.
  static std::int64_t GetServerTimeFromUtcDateTime(Date date);

private:
  std::int64_t referenceServerTime;
  Date referenceServerTimeDate;
};

}  // namespace GamePlayer
