#pragma once

// Several values in one text: "1, 2 ,3". Blanks around items don't count; nothing is quoted or escaped. A
// blank text has no items, "a,,b" has an empty one. An item that is no number where one is needed raises a
// FormatException.

#include <set>

#include "base/Strings.h"
#include "engine/math/Vector.h"
#include "engine/registry/Type.h"
#include "foundation/Engine.h"
#include "foundation/collections/RangeSet.h"

namespace Solvane::CsvHelper {

/// Splits the text and maps each item.
template <class F>
auto Split(std::string_view csv, char separator, F&& map) {
  std::vector<std::invoke_result_t<F, std::string_view>> items;
  for (const std::string_view item : Solvane::Split(csv, separator)) items.push_back(map(item));
  return items;
}
template <class F>
auto Split(std::string_view csv, F&& map) {
  return Split(csv, ',', std::forward<F>(map));
}

std::vector<std::string> GetStrings(std::string_view csv);
std::vector<std::string> GetLowerStrings(std::string_view csv);
std::set<std::string> GetStringsSet(std::string_view csv);
std::set<std::string> GetLowerStringsSet(std::string_view csv);
std::vector<int> GetIntegers(std::string_view csv);
std::set<int> GetIntegersSet(std::string_view csv);
std::vector<float> GetFloats(std::string_view csv);
std::vector<double> GetDoubles(std::string_view csv);
/// Parses the first three items; fewer throw an IndexOutOfRangeException.
Vector3 GetVector3(std::string_view csv);
/// Looks up types by name; null for an unknown name.
std::vector<const Type*> GetTypes(std::string_view csv);
/// Parses non-negative numbers and ranges: "3-5, 9".
RangeSet GetRangeSet(std::string_view csv);

}  // namespace Solvane::CsvHelper
