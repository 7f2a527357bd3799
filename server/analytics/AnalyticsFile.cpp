/*
 * Appends each analytics record as one JSON line, stamped with the server time, to a file of
 * limited size.
 */
#include "server/analytics/AnalyticsFile.h"

#include <fstream>

#include "engine/preferences/Preferences.h"
#include "engine/registry/Json.h"
#include "engine/scene/Time.h"
#include "model/game/ServerTimeData.h"

namespace GameAnalytics {

std::filesystem::path AnalyticsFile::GetPath() const {
  return GantryEngine::GetPreferences().GetFolder() / ("analytics-" + name + ".jsonl");
}

void AnalyticsFile::Write(GantryEngine::NamedValues record) const {
  record["time"] = GamePlayer::ServerTimeData::GetServerTimeFromUtcDateTime(GantryEngine::GetTime().GetNow());
  const std::string line = GantryEngine::ToJson(record) + '\n';
  if (line.size() > MAX_BYTES) return;

  const std::filesystem::path file = GetPath();
  std::error_code error;
  create_directories(file.parent_path(), error);
  const std::uintmax_t size = file_size(file, error);
  // On the first write file_size sets error, so nothing is renamed. With 262,000 bytes stored, a
  // 200-byte line would pass the 262,144 limit, so the file moves aside first.
  if (!error && size + line.size() > MAX_BYTES) rename(file, file.string() + ".old", error);
  std::ofstream(file, std::ios::app) << line;
}

}  // namespace GameAnalytics
