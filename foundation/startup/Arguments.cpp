#include "foundation/startup/Arguments.h"

#include "base/Exceptions.h"
#include "base/NumberText.h"

namespace Solvane {

Arguments::Arguments(const std::vector<std::string>& commandLine) {
  for (std::size_t i = 0; i < commandLine.size(); ++i) {
    if (!commandLine[i].starts_with('-')) continue;
    const std::string next = i + 1 < commandLine.size() ? commandLine[i + 1] : "";
    const std::string key = commandLine[i].substr(1);
    if (!parsedArgs.emplace(key, next.starts_with('-') ? "" : next).second) throw DuplicateKeyException(key);
  }
}

std::string Arguments::GetString(const std::string& arg, const std::string& defaultValue) const {
  const auto place = parsedArgs.find(arg);
  return place == parsedArgs.end() ? defaultValue : place->second;
}

int Arguments::GetInt(const std::string& arg, int defaultValue) const {
  const long long value = ReadInteger(GetString(arg, "")).ValueOr(defaultValue);
  return std::in_range<int>(value) ? static_cast<int>(value) : defaultValue;
}

}  // namespace Solvane
