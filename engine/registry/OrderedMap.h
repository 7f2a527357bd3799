#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace GantryEngine {

/// A map with string keys that keeps their insertion order. Iteration must not change the keys.
template <class T>
class OrderedMap {
public:
  using mapped_type = T;
  using Entry = std::pair<std::string, T>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> initial) : entries(initial) {}

  /// The value of a key, or null.
  T* Find(std::string_view key) {
    if (!index.empty()) {
      const auto found = index.find(key);
      return found == index.end() ? nullptr : &entries[found->second].second;
    }
    for (Entry& entry : entries)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  const T* Find(std::string_view key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  /// The value of a key; a missing key is appended.
  T& operator[](std::string_view key) {
    if (T* found = Find(key)) return *found;
    entries.emplace_back(std::string(key), T());
    if (entries.size() > SCANNED)
      for (std::size_t i = index.size(); i < entries.size(); ++i) index.emplace(entries[i].first, i);
    return entries.back().second;
  }
  void Remove(std::string_view key) {
    std::erase_if(entries, [key](const Entry& entry) { return entry.first == key; });
    index.clear();
  }

  std::size_t size() const { return entries.size(); }
  bool empty() const { return entries.empty(); }
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries == b.entries; }

private:
  static constexpr std::size_t SCANNED = 32;  // up to this size, a linear search needs no index

  std::vector<Entry> entries;
  std::map<std::string, std::size_t, std::less<>> index;  // of all entries, or empty
};

}  // namespace GantryEngine
