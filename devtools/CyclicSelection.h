#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "model/catalogs/Catalogs.h"

namespace Game {

/// The index that lies `step` (-1 or 1) further in a list of `count` entries, wrapping at both ends.
constexpr int StepAround(int index, int step, int count) { return (index + step + count) % count; }

/// One selected entry of a catalog, among which a tester steps back and forth.
template <class T>
class CyclicSelection {
public:
  using Entries = std::vector<std::shared_ptr<T>>;

  /// Takes the entries and selects that with the id, or else the first.
  void Reset(Entries all, const std::string& id) {
    entries = std::move(all);
    const auto found = std::ranges::find_if(entries, [&](const auto& entry) { return entry->GetId() == id; });
    index = found == entries.end() ? 0 : int(found - entries.begin());
  }
  /// Selects the previous entry for -1 and the next for 1.
  void Step(int step) { index = StepAround(index, step, int(entries.size())); }
  /// The selected entry; it throws when there are none.
  const T& Get() const { return *entries.at(std::size_t(index)); }

private:
  Entries entries;
  int index = 0;
};

/// The catalog's cards by the bytes of their ids, without those that lack levels.
inline GameCatalog::CardsCatalog::EntryList GetCardsSortedById() {
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  auto cards = catalog.GetEntries();
  std::erase_if(cards, [&](const auto& card) { return catalog.FindCardById(card->GetId()) == nullptr; });
  std::ranges::stable_sort(cards, {}, &GameCatalog::CardDefinition::GetId);
  return cards;
}

}  // namespace Game
