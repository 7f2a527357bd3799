#pragma once

#include "base/Strings.h"
#include "foundation/collections/ArrayUtils.h"

namespace Game::StringUtils {

/// Splits at commas, drops empty parts and then trims the rest: " a, ,,b" has three.
inline std::vector<std::string> SplitCSV(std::string_view csv) {
  std::vector<std::string> parts;
  for (std::size_t start = 0; start < csv.size();) {
    const std::size_t end = std::min(csv.find(',', start), csv.size());
    if (end > start) parts.emplace_back(Solvane::Trim(csv.substr(start, end - start)));
    start = end + 1;
  }
  return parts;
}

/// Joins the items' texts; a missing item is "null".
template <class List>
std::string JoinStrings(const List& vals, std::string_view separator) {
  return Solvane::ArrayUtils::Join(vals, separator);
}
inline std::string JoinCSV(const std::vector<std::string>& values) { return JoinStrings(values, ","); }

}  // namespace Game::StringUtils
