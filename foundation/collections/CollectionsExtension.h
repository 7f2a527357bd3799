#pragma once

#include <map>
#include <memory>

#include "engine/math/Random.h"
#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Something that can be merged with others of its kind; see Consolidate.
template <class T>
class IConsolidable {
public:
  virtual ~IConsolidable() = default;
  virtual std::string GetConsolidationKey() const = 0;
  virtual std::shared_ptr<T> Consolidate(const std::shared_ptr<T>& other) = 0;
};

namespace CollectionsExtension {

template <class T>
concept Dictionary = requires(const T& table) {
  std::begin(table)->first;
  std::begin(table)->second;
};

/// Converts a table of untyped values to a map of V.
template <class V>
OrderedMap<V> ToDictionary(const NamedValues& table) {
  OrderedMap<V> dictionary;
  for (const auto& [key, value] : table) dictionary[key] = value.template Get<V>();
  return dictionary;
}

/// "{a=1, b=2}", or "[1, 2]" for a list. No separator follows items at the start whose text is empty.
template <class Sequence>
std::string ToString(const Sequence& items, std::string_view open, std::string_view separator,
                     std::string_view close) {
  std::string text;
  for (const auto& item : items) {
    if (!text.empty()) text += separator;
    if constexpr (Dictionary<Sequence>)
      text += Value(item.first).ToString() + "=" + Value(item.second).ToString();
    else
      text += Value(item).ToString();
  }
  return std::string(open) + text + std::string(close);
}
template <class Sequence>
std::string ToString(const Sequence& items, std::string_view separator) {
  return ToString(items, "", separator, "");
}
template <class Sequence>
std::string ToString(const Sequence& items) {
  return Dictionary<Sequence> ? ToString(items, "{", ", ", "}") : ToString(items, "[", ", ", "]");
}

/// Copies the entries of the others; a later value replaces an earlier one.
template <Dictionary D, class... Others>
void Append(D& me, const Others&... others) {
  const auto copy = [&me](const auto& other) {
    for (const auto& [key, value] : other) me[key] = value;
  };
  (copy(others), ...);
}
template <Dictionary D, class... Others>
D MergeLeft(const D& me, const Others&... others) {
  D merged = me;
  Append(merged, others...);
  return merged;
}

/// The value of the key or the default, which may also be a function that makes it.
template <class K, class V, class Default>
V GetValueOrDefault(const std::map<K, V>& dictionary, const K& key, Default&& defaultValue) {
  const auto place = dictionary.find(key);
  if (place != dictionary.end()) return place->second;
  if constexpr (std::is_invocable_r_v<V, Default>)
    return defaultValue();
  else
    return std::forward<Default>(defaultValue);
}

/// Merges items with the same key, each older one into the newer. Items that cannot be merged come first.
template <class T>
std::vector<std::shared_ptr<T>> Consolidate(const std::vector<std::shared_ptr<T>>& sequence) {
  std::vector<std::shared_ptr<T>> result;
  OrderedMap<std::shared_ptr<T>> merged;
  for (const auto& item : sequence) {
    auto* const consolidable = dynamic_cast<IConsolidable<T>*>(item.get());
    if (consolidable != nullptr) {
      std::shared_ptr<T>& stored = merged[consolidable->GetConsolidationKey()];
      stored = stored == nullptr ? item : consolidable->Consolidate(stored);
    } else if (item != nullptr) {
      result.push_back(item);
    }
  }
  for (const auto& [key, item] : merged) result.push_back(item);
  return result;
}

/// A random item; throws when the list is empty.
template <class T>
const T& RandomElement(const std::vector<T>& sequence) {
  if (sequence.empty()) throw IndexOutOfRangeException(0, 0);
  return sequence[static_cast<std::size_t>(Random::Int(0, static_cast<int>(sequence.size())))];
}
template <class T>
T RandomElementOrDefault(const std::vector<T>& sequence) {
  return sequence.empty() ? T() : RandomElement(sequence);
}

}  // namespace CollectionsExtension

}  // namespace Solvane
