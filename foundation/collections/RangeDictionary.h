#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A sorted map that falls back to the nearest key: the greatest one below the key asked for or, without
/// `useLowerLimits`, the smallest one above it.
template <class K, class V>
class RangeDictionary {
public:
  explicit RangeDictionary(bool lowerLimits = true) : useLowerLimits(lowerLimits) {}

  int GetCount() const { return static_cast<int>(entries.size()); }
  std::vector<V> GetValues() const {
    std::vector<V> values;
    for (const auto& entry : entries) values.push_back(entry.second);
    return values;
  }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

  /// Adds an entry; an existing key throws a DuplicateKeyException.
  void Add(const K& key, V value) {
    const auto place = LowerBound(key);
    if (place != entries.end() && place->first == key) throw DuplicateKeyException(Value(key).ToString());
    entries.emplace(place, key, std::move(value));
  }
  bool Remove(const K& key) {
    return std::erase_if(entries, [&](const auto& entry) { return entry.first == key; }) > 0;
  }
  void Clear() { entries.clear(); }

  // Removes the entry at an index; an invalid one throws an IndexOutOfRangeException.
  void RemoveAt(int index) { entries.erase(entries.begin() + Checked(index)); }
  const V& operator[](int index) const { return entries[Checked(index)].second; }
  const K& GetKey(int index) const { return entries[Checked(index)].first; }

  /// The position of the key or its nearest one; -1 or the count when there is none.
  int GetIndex(const K& key) const {
    const auto place = LowerBound(key);
    const bool found = place != entries.end() && place->first == key;
    return static_cast<int>(place - entries.begin()) - (useLowerLimits && !found ? 1 : 0);
  }
  /// The value of the key or its nearest one, or V's default.
  V Get(const K& key) const {
    const int index = GetIndex(key);
    return index >= 0 && index < GetCount() ? (*this)[index] : V();
  }

private:
  auto LowerBound(const K& key) const {
    return std::ranges::lower_bound(entries, key, {}, &std::pair<K, V>::first);
  }
  std::size_t Checked(int index) const {
    if (index < 0 || index >= GetCount()) throw IndexOutOfRangeException(index, entries.size());
    return static_cast<std::size_t>(index);
  }

  std::vector<std::pair<K, V>> entries;
  bool useLowerLimits;
};

}  // namespace Solvane
