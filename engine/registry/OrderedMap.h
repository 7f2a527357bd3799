#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace GantryEngine {

/// A map from text that keeps the order in which its keys came. For some tens of entries: it looks them up
/// one by one.
template <class T>
class OrderedMap {
public:
  using mapped_type = T;
  using Entry = std::pair<std::string, T>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> initial) : entries(initial) {}

  /// Null when the key is missing.
  T* Find(std::string_view key) {
    for (Entry& entry : entries)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  const T* Find(std::string_view key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  /// Appended when it is missing.
  T& operator[](std::string_view key) {
    if (T* found = Find(key)) return *found;
    return entries.emplace_back(std::string(key), T()).second;
  }
  void Remove(std::string_view key) {
    std::erase_if(entries, [key](const Entry& entry) { return entry.first == key; });
  }

  std::size_t size() const { return entries.size(); }
  bool empty() const { return entries.empty(); }
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

  friend bool operator==(const OrderedMap&, const OrderedMap&) = default;

private:
  std::vector<Entry> entries;
};

}  // namespace GantryEngine
