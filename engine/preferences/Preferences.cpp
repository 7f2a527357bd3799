/*
 * Keeps text and integer preferences in memory and stores them as one JSON file. The constructor
 * loads them, the getters fall back when a key is absent or holds the other type, and Save writes
 * only if the values differ from the last stored state. A file that could not be read blocks
 * saving, so that its content is not overwritten.
 */
#include "engine/preferences/Preferences.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <fstream>
#include <nlohmann/json.hpp>
#include <system_error>
#include <unistd.h>

#include "engine/scene/Log.h"

namespace GantryEngine {

namespace {

Preferences::Values Parse(const std::string& text) {
  Preferences::Values values;
  // Throws if the text is malformed, its top level is no object, or a value is null, an array or
  // an object; the caller then keeps no values at all.
  for (const auto& [key, value] : nlohmann::json::parse(text).get<nlohmann::json::object_t>()) {
    if (value.is_string())
      values[key] = value.get<std::string>();
    else
      values[key] = value.get<std::int32_t>();
  }
  return values;
}

[[noreturn]] void Fail() { throw std::system_error(errno, std::generic_category()); }

/// Creates a file, with a unique ending in place of its name's XXXXXX, and returns when the text has reached
/// the disk. Nobody else may read the file: it can hold credentials.
void WriteThrough(std::string& file, std::string_view text) {
  // Writes the chosen name back into the caller's string, which needs it for renaming or removing
  // the file. The file is created with access for its owner only.
  const int target = mkostemp(file.data(), O_CLOEXEC);
  if (target < 0) Fail();
  // A single write may take only part of the text, so the rest is tried again.
  while (!text.empty()) {
    const auto written = write(target, text.data(), text.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) break;
    text.remove_prefix(written);
  }
  const bool whole = text.empty() && fsync(target) == 0;
  // Closing can change errno, which Fail reads for its message.
  const int error = errno;
  close(target);
  errno = error;
  if (!whole) Fail();
}

}  // namespace

Preferences::Preferences(const std::filesystem::path& folder) : file(folder / "preferences.json") {
  std::error_code error;
  // A missing file is the normal first start: the values stay empty and saving is allowed.
  if (!exists(file, error) && !error) return;
  std::ifstream stream(file, std::ios::binary);
  std::string text;
  std::getline(stream, text, '\0');  // the whole file: JSON contains no null character
  // An empty file does not count as unreadable; it reaches Parse, which throws, and is handled as
  // damaged.
  unreadable = error || !stream.is_open() || stream.bad();
  if (unreadable) {
    GetLog().Error("The preferences could not be opened; nothing will be saved over " + file.string());
    return;
  }
  try {
    saved = values = Parse(text);
  } catch (const std::exception&) {  // its text could quote a stored value
    auto aside = file;
    aside += ".damaged";
    std::filesystem::rename(file, aside, error);
    GetLog().Error("The preferences could not be read and start anew; the old file is now " + aside.string());
  }
}

std::filesystem::path Preferences::GetUserFolder() {
  const char* own = std::getenv("XDG_CONFIG_HOME");
  // An empty variable counts as unset. With HOME=/home/me the result is then /home/me/.config.
  if (own != nullptr && *own != 0) return own;
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home != nullptr ? home : ".") / ".config";
}

std::string Preferences::GetText(const std::string& key, std::string fallback) const {
  const auto place = values.find(key);
  const auto* text = place == values.end() ? nullptr : std::get_if<std::string>(&place->second);
  return text != nullptr ? *text : std::move(fallback);
}

std::int32_t Preferences::GetInt(const std::string& key, std::int32_t fallback) const {
  const auto place = values.find(key);
  const auto* number = place == values.end() ? nullptr : std::get_if<std::int32_t>(&place->second);
  return number != nullptr ? *number : fallback;
}

void Preferences::Save() {
  if (values == saved) return;
  if (unreadable) {
    GetLog().Error("The preferences are not saved, since their file could not be read at the start");
    return;
  }
  auto stored = nlohmann::json::object();
  for (const auto& [key, value] : values)
    std::visit([&, &key = key](const auto& held) { stored[key] = held; }, value);
  // The new file lies in the same folder because a rename replaces the old one in a single step
  // only within one file system. Until then the old preferences remain intact.
  std::string fresh = file.string() + ".XXXXXX";
  try {
    std::filesystem::create_directories(file.parent_path());
    // Invalid UTF-8 is stored as replacement characters; by default dump would throw and nothing
    // would be saved.
    WriteThrough(fresh, stored.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
    std::filesystem::rename(fresh, file);
    // Updated only after the rename, so a failed save is tried again at the next call.
    saved = values;
  } catch (const std::exception& error) {
    std::error_code ignored;
    std::filesystem::remove(fresh, ignored);
    GetLog().Error("The preferences could not be saved: " + std::string(error.what()));
  }
}

}  // namespace GantryEngine
