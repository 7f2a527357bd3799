#pragma once

#include <iosfwd>

#include "engine/registry/Value.h"

namespace Game {

/// Lines of key=value, in the order in which the keys came. "#" starts a comment, also inside quotes; there
/// are no escapes, sections or continued lines.
class Properties {
public:
  using Dictionary = GantryEngine::OrderedMap<std::string>;

  int GetCount() const { return static_cast<int>(properties.size()); }
  std::vector<std::string> GetPropertyNames() const;
  /// The entries themselves, not a copy.
  Dictionary& ToDictionary() { return properties; }

  /// Adds the entries of a text and skips the lines that hold none.
  void Load(std::istream& reader);
  /// Writes the comment lines, then every entry, without quotes.
  void Save(std::ostream& writer, const std::string& comments) const;

  /// The value of a key; nothing when the key is absent.
  Solvane::Optional<std::string> GetProperty(std::string_view key) const;
  /// Adds or replaces an entry.
  void Set(std::string_view key, std::string value) { properties[key] = std::move(value); }
  /// Stores the text of a value; none removes the key.
  void SetProperty(std::string_view key, const GantryEngine::Value& value);
  void Clear() { properties = {}; }

private:
  Dictionary properties;
};

}  // namespace Game
