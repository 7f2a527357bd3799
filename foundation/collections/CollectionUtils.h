#pragma once

// Equality by value for collections whose items may be shared objects.

#include <algorithm>
#include <memory>

namespace Game::CollectionUtils {

template <class T>
bool ValuesEqual(const T& a, const T& b) {
  return a == b;
}
/// Whether two shared objects hold equal values, or are both null.
template <class T>
bool ValuesEqual(const std::shared_ptr<T>& a, const std::shared_ptr<T>& b) {
  return a == b || (a != nullptr && b != nullptr && *a == *b);
}

/// Whether two lists hold equal items in the same order.
template <class List>
bool ArraysEqual(const List& array1, const List& array2) {
  return std::ranges::equal(array1, array2, [](const auto& a, const auto& b) { return ValuesEqual(a, b); });
}

/// Whether two maps hold the same pairs, in whatever order.
template <class Map>
bool DictionariesEqual(const Map& dic1, const Map& dic2) {
  return std::is_permutation(
      dic1.begin(), dic1.end(), dic2.begin(), dic2.end(),
      [](const auto& a, const auto& b) { return a.first == b.first && ValuesEqual(a.second, b.second); });
}

}  // namespace Game::CollectionUtils
