#pragma once

#include <algorithm>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane::ArrayUtils {

/// Whether two lists hold equal items in the same order.
template <class List1, class List2, class Comparer = std::ranges::equal_to>
bool Equals(const List1& list1, const List2& list2, Comparer comparer = {}) {
  return std::ranges::equal(list1, list2, comparer);
}

/// Joins the items' texts; a missing item is "null".
template <class List>
std::string Join(const List& list, std::string_view separator) {
  std::string text;
  for (const auto& item : list) {
    const Value value = item;
    if (&item != &*std::begin(list)) text += separator;
    text += value.HasValue() ? value.ToString() : "null";
  }
  return text;
}

}  // namespace Solvane::ArrayUtils
