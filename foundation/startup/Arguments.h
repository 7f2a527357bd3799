#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Exceptions.h"

namespace Solvane {

/// An invalid command line. The message is one line for the user.
class UsageException : public Exception {
public:
  using Exception::Exception;
};

/// The parsed command line: "-server test -verbose" gives "server" the value "test".
class Arguments {
public:
  /// Parses a command line that starts with the program's name. A repeated option raises a UsageException.
  explicit Arguments(const std::vector<std::string>& commandLine);

  std::string GetString(const std::string& arg, const std::string& defaultValue) const;
  int GetInt(const std::string& arg, int defaultValue) const;
  /// Whether the option was given, with or without a value.
  bool GetBool(const std::string& arg) const { return parsedArgs.contains(arg); }

  // Strict reading: each of these removes its option, and raises a UsageException for a bad value.
  /// Whether an option that takes no value was given.
  bool TakeFlag(const std::string& arg);
  /// The value of an option, if it was given; `wanted` says in words what `valid` accepts.
  std::optional<std::string> TakeText(const std::string& arg,
                                      const std::function<bool(const std::string&)>& valid,
                                      const std::string& wanted);
  /// The number of an option, if it was given; both limits are included.
  std::optional<int> TakeInt(const std::string& arg, int lowest, int highest);
  /// Raises a UsageException for an option that nobody took, or a word that belongs to none.
  void RefuseRest() const;

private:
  std::map<std::string, std::string> parsedArgs;
  std::vector<std::string> strayWords;
};

}  // namespace Solvane
