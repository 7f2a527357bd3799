/*
 * Splits a command line into options with at most one value each, plus the words that belong to no
 * option. The Get functions are lenient and fall back to a default, while the Take functions check
 * a value and remove its option. RefuseRest therefore belongs after the last Take call, when
 * whatever remains is unknown.
 */
#include "foundation/startup/Arguments.h"

#include "base/NumberText.h"

namespace Solvane {

Arguments::Arguments(const std::vector<std::string>& commandLine) {
  for (std::size_t i = 0; i < commandLine.size(); ++i) {
    if (!commandLine[i].starts_with('-')) {
      // A word right after an option is its value, and the word at index 0 is the program's name.
      // In "game -port 80 extra" only "extra" is stray.
      if (i > 0 && !commandLine[i - 1].starts_with('-')) strayWords.push_back(commandLine[i]);
      continue;
    }
    const std::string next = i + 1 < commandLine.size() ? commandLine[i + 1] : "";
    const std::string arg = commandLine[i].substr(1);
    // A following word with a dash is the next option, so a value can't begin with one: "-port -5"
    // gives "port" an empty value and adds an option "5".
    if (!parsedArgs.emplace(arg, next.starts_with('-') ? "" : next).second)
      throw UsageException("-" + arg + " is given twice");
  }
}

std::string Arguments::GetString(const std::string& arg, const std::string& defaultValue) const {
  const auto place = parsedArgs.find(arg);
  return place == parsedArgs.end() ? defaultValue : place->second;
}

int Arguments::GetInt(const std::string& arg, int defaultValue) const {
  const long long value = ReadInteger(GetString(arg, "")).ValueOr(defaultValue);
  // A number that doesn't fit an int gives the default instead of being cut off.
  return std::in_range<int>(value) ? static_cast<int>(value) : defaultValue;
}

bool Arguments::TakeFlag(const std::string& arg) {
  return TakeText(
             arg, [](const std::string& value) { return value.empty(); }, "no value")
      .has_value();
}

std::optional<std::string> Arguments::TakeText(const std::string& arg,
                                               const std::function<bool(const std::string&)>& valid,
                                               const std::string& wanted) {
  const auto taken = parsedArgs.extract(arg);
  if (taken.empty()) return std::nullopt;
  if (!valid(taken.mapped())) throw UsageException("-" + arg + " takes " + wanted);
  return taken.mapped();
}

std::optional<int> Arguments::TakeInt(const std::string& arg, int lowest, int highest) {
  const auto taken = parsedArgs.extract(arg);
  if (taken.empty()) return std::nullopt;
  // Unreadable text becomes the number just below the range, so the check below rejects it too.
  // The long long keeps the subtraction from overflowing at the smallest int.
  const long long value = ReadInteger(taken.mapped()).ValueOr(lowest - 1LL);
  if (value < lowest || value > highest)
    throw UsageException("-" + arg + " takes a number from " + std::to_string(lowest) + " to " +
                         std::to_string(highest));
  return static_cast<int>(value);
}

void Arguments::RefuseRest() const {
  if (!parsedArgs.empty())
    throw UsageException("-" + parsedArgs.begin()->first + " is no option; -help lists them");
  if (!strayWords.empty())
    throw UsageException('"' + strayWords.front() + "\" belongs to no option; -help lists them");
}

}  // namespace Solvane
