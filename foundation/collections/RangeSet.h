#pragma once

#include <vector>

#include "foundation/collections/RangeDictionary.h"

namespace Solvane {

/// Whole numbers, kept as ranges that neither overlap nor touch.
class RangeSet {
public:
  std::int64_t GetCount() const { return count; }
  bool Contains(int value) const {
    const int place = ranges.GetIndex(value);
    return place >= 0 && ranges[place] >= value;
  }
  /// The number at an index, in ascending order.
  int operator[](std::int64_t index) const;
  /// All numbers in ascending order.
  std::vector<int> GetValues() const;

  void Add(int value) { AddRange(value, value); }
  /// Adds an inclusive range. A reversed one throws an ArgumentException.
  void AddRange(int lowerValue, int upperValue);
  /// Removes a number and returns whether it was there.
  bool Remove(int value);
  void RemoveRange(int lowerValue, int upperValue);
  void Clear() { *this = {}; }

private:
  using Range = std::pair<std::int64_t, std::int64_t>;  // wide enough for what lies beside the largest number

  /// Removes all ranges that overlap this one and returns their combined extent; a reversed range when there
  /// was none.
  Range TakeOut(std::int64_t lower, std::int64_t upper);
  /// Stores a range, unless it is reversed.
  void Put(std::int64_t lower, std::int64_t upper);

  RangeDictionary<std::int64_t, std::int64_t> ranges;  // from start to end
  std::int64_t count = 0;
};

}  // namespace Solvane
