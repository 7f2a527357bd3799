#pragma once

#include <filesystem>

#include "engine/registry/Value.h"

namespace GameAnalytics {

/// A stream of analytics as the desktop keeps it: one JSON object a line, in the profile's folder. A full
/// file replaces the one before it, which has ".old" behind its name. What cannot be written is dropped.
class AnalyticsFile {
public:
  static constexpr std::uintmax_t MAX_BYTES = 256 << 10;

  explicit AnalyticsFile(std::string streamName) : name(std::move(streamName)) {}

  /// "analytics-NAME.jsonl" in the profile's folder.
  std::filesystem::path GetPath() const;

  /// Names the user of the events that follow.
  void SetUserId(const std::string& id) const { Write({{"userId", id}}); }
  /// Describes the user of the events that follow.
  void SetUserProperties(const GantryEngine::NamedValues& properties) const {
    Write({{"userProperties", properties}});
  }
  void LogEvent(const std::string& event, const GantryEngine::NamedValues& properties) const {
    Write({{"event", event}, {"properties", properties}});
  }

private:
  void Write(GantryEngine::NamedValues record) const;

  std::string name;
};

}  // namespace GameAnalytics
