#include "foundation/collections/Properties.h"

#include <sstream>

#include "base/Strings.h"

namespace Game {

namespace {

std::string_view WithoutQuotes(std::string_view value) {
  const bool quoted =
      value.size() >= 2 && value.front() == value.back() && (value[0] == '"' || value[0] == '\'');
  return quoted ? value.substr(1, value.size() - 2) : value;
}

}  // namespace

std::vector<std::string> Properties::GetPropertyNames() const {
  std::vector<std::string> names;
  for (const auto& entry : properties) names.push_back(entry.first);
  return names;
}

void Properties::Load(std::istream& reader) {
  for (std::string line; std::getline(reader, line);) {
    const std::string_view entry = std::string_view(line).substr(0, line.find('#'));
    const std::size_t equals = entry.find('=');
    if (equals == std::string_view::npos) continue;
    properties[Solvane::Trim(entry.substr(0, equals))] =
        WithoutQuotes(Solvane::Trim(entry.substr(equals + 1)));
  }
}

void Properties::Save(std::ostream& writer, const std::string& comments) const {
  std::istringstream lines(comments);
  for (std::string line; std::getline(lines, line);) writer << "# " << line << '\n';
  for (const auto& [key, value] : properties) writer << key << '=' << value << '\n';
}

Solvane::Optional<std::string> Properties::GetProperty(std::string_view key) const {
  const std::string* value = properties.Find(key);
  return value != nullptr ? Solvane::Just(*value) : Solvane::Nothing<std::string>();
}

void Properties::SetProperty(std::string_view key, const GantryEngine::Value& value) {
  if (value.HasValue())
    Set(key, value.ToString());
  else
    properties.Remove(key);
}

}  // namespace Game
