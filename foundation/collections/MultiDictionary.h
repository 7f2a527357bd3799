#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace Solvane {

/// Lists of values by key, all in insertion order. Lookup is linear, so it suits some tens of keys. A key is
/// dropped when its list becomes empty.
template <class K, class V>
class MultiDictionary {
public:
  /// The number of keys.
  int GetCount() const { return static_cast<int>(lists.size()); }
  int ListCount(const K& key) const { return static_cast<int>(Get(key).size()); }
  /// The number of values.
  int GetTotalCount() const { return static_cast<int>(GetValues().size()); }
  std::vector<K> GetKeys() const {
    std::vector<K> keys;
    for (const auto& [key, list] : lists) keys.push_back(key);
    return keys;
  }
  std::vector<V> GetValues() const {
    std::vector<V> values;
    for (const auto& [key, list] : lists) values.insert(values.end(), list.begin(), list.end());
    return values;
  }

  bool ContainsKey(const K& key) const { return Find(key) != lists.end(); }
  /// A copy of a key's values, so that the dictionary may change during a loop over them. Empty for a missing
  /// key.
  std::vector<V> Get(const K& key) const {
    const auto place = Find(key);
    return place == lists.end() ? std::vector<V>() : place->second;
  }
  std::vector<V> operator[](const K& key) const { return Get(key); }

  void Add(const K& key, V value) { AddRange(key, {std::move(value)}); }
  /// Appends values; creates the key even when there are none.
  void AddRange(const K& key, const std::vector<V>& values) {
    if (!ContainsKey(key)) lists.emplace_back(key, std::vector<V>());
    auto& list = Find(key)->second;
    list.insert(list.end(), values.begin(), values.end());
  }
  /// Puts the values of one key behind those of another. False when there is no such key.
  bool Move(const K& fromKey, const K& toKey) {
    if (!ContainsKey(fromKey)) return false;
    const std::vector<V> moved = Get(fromKey);
    Remove(fromKey);
    AddRange(toKey, moved);
    return true;
  }

  // The Remove functions return whether something was removed.
  bool Remove(const K& key) {
    return std::erase_if(lists, [&](const auto& entry) { return entry.first == key; }) > 0;
  }
  /// Removes the first equal value.
  bool Remove(const K& key, const V& value) {
    const std::vector<V> list = Get(key);
    return RemoveAt(key, static_cast<int>(std::ranges::find(list, value) - list.begin()));
  }
  bool RemoveAt(const K& key, int index) {
    if (index < 0 || index >= ListCount(key)) return false;
    RemoveRange(key, index, 1);
    return true;
  }
  /// Removes up to `count` values from the index on.
  void RemoveRange(const K& key, int index, int count) {
    const auto place = Find(key);
    if (place == lists.end()) return;
    auto& list = place->second;
    const auto first = list.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(list));
    list.erase(first, first + std::clamp<std::ptrdiff_t>(count, 0, list.end() - first));
    if (list.empty()) lists.erase(place);
  }
  void Clear() { lists.clear(); }

  /// Take out the last or the first value; V's default when there is none.
  V Pop(const K& key) { return Take(key, ListCount(key) - 1); }
  V Shift(const K& key) { return Take(key, 0); }

private:
  using Lists = std::vector<std::pair<K, std::vector<V>>>;

  typename Lists::const_iterator Find(const K& key) const {
    return std::ranges::find(lists, key, &Lists::value_type::first);
  }
  typename Lists::iterator Find(const K& key) {
    return std::ranges::find(lists, key, &Lists::value_type::first);
  }
  V Take(const K& key, int index) {
    const auto place = Find(key);
    if (place == lists.end() || place->second.empty()) return V();
    V value = place->second[static_cast<std::size_t>(index)];
    RemoveAt(key, index);
    return value;
  }

  Lists lists;
};

}  // namespace Solvane
