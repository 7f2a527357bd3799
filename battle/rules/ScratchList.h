#pragma once

#include <utility>
#include <vector>

namespace GameBattle {

/// Borrows a reusable list for one loop, so that a step need not allocate. It is re-entrant: a nested
/// borrower (a hit kills, and the dying unit's power-up hits others) gets a fresh list.
template <class T>
class ScratchList {
public:
  explicit ScratchList(std::vector<T>& kept) : home(kept), list(std::move(kept)) { list.clear(); }
  ~ScratchList() {
    list.clear();
    home = std::move(list);
  }
  ScratchList(const ScratchList&) = delete;
  ScratchList& operator=(const ScratchList&) = delete;

  std::vector<T>& operator*() { return list; }
  std::vector<T>* operator->() { return &list; }
  auto begin() { return list.begin(); }
  auto end() { return list.end(); }

private:
  std::vector<T>& home;
  std::vector<T> list;
};

}  // namespace GameBattle
