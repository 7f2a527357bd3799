#pragma once

// What the client remembers on this device between runs: texts and whole numbers by key, in one JSON file.
//
// The file is written beside the old one and then takes its place, so a crash, a full disk or a flat battery
// leaves either the old values or the new ones, and of two clients that save at once the last one wins. A
// file that does not parse is set aside, under the same name with ".damaged". One that cannot be read at all
// may be sound: it stays, and this run saves nothing over it.

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <variant>

#include "engine/scene/Service.h"

namespace GantryEngine {

class Preferences {
public:
  using Values = std::map<std::string, std::variant<std::int32_t, std::string>>;

  /// Reads what the folder holds. Two players on one machine need a folder each.
  explicit Preferences(const std::filesystem::path& folder);
  /// Where the user's programs keep their settings.
  static std::filesystem::path GetUserFolder();
  /// The folder of this profile, for other files that belong to it.
  std::filesystem::path GetFolder() const { return file.parent_path(); }

  bool Has(const std::string& key) const { return values.contains(key); }
  // The getters also return the fallback for a value of the other type.
  std::string GetText(const std::string& key, std::string fallback = "") const;
  std::int32_t GetInt(const std::string& key, std::int32_t fallback = 0) const;
  void SetText(const std::string& key, std::string value) { values[key] = std::move(value); }
  void SetInt(const std::string& key, std::int32_t value) { values[key] = value; }
  void Delete(const std::string& key) { values.erase(key); }
  void DeleteAll() { values.clear(); }

  /// Writes the values to disk, if they have changed. A failure is logged.
  void Save();

private:
  std::filesystem::path file;
  Values values;
  Values saved;  // what the file holds
  bool unreadable = false;
};

inline Preferences& GetPreferences() { return GetService<Preferences>(); }

}  // namespace GantryEngine
