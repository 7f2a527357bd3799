#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Solvane {

/// Texts by their keys, which are in capitals.
using TextTable = std::map<std::string, std::string, std::less<>>;

/// Reads the texts of one language:
///
///   TID_yes;Yes
///   TID_rules;Destroy the mothership
///   before the time is up            (continues the text above; a heading before the first text is ignored)
///   "TID_no";"No"
///
/// A line that begins with TID or TTID is a text, and needs a ';'. What stands behind a second ';' is
/// ignored. Nothing is escaped.
class CsvLocalizationParser {
public:
  /// Parses texts, which override those of `merge`. A text without ';' throws a FormatException.
  static TextTable Parse(std::string_view data, TextTable merge = {});
};

}  // namespace Solvane
