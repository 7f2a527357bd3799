#pragma once

#include <map>
#include <string>
#include <vector>

namespace Solvane {

/// What the program was started with: "-server test -verbose" gives "server" the value "test".
class Arguments {
public:
  /// The program itself comes first. A key that is given twice raises a DuplicateKeyException.
  explicit Arguments(const std::vector<std::string>& commandLine);

  std::string GetString(const std::string& arg, const std::string& defaultValue) const;
  int GetInt(const std::string& arg, int defaultValue) const;
  /// Whether it was given, with or without a value.
  bool GetBool(const std::string& arg) const { return parsedArgs.contains(arg); }

private:
  std::map<std::string, std::string> parsedArgs;
};

}  // namespace Solvane
