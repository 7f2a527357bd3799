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
  /// By position, in ascending order.
  int operator[](std::int64_t index) const;
  /// All of them in ascending order.
  std::vector<int> GetValues() const;

  void Add(int value) { AddRange(value, value); }
  /// With both ends. A reversed range raises an ArgumentException.
  void AddRange(int lowerValue, int upperValue);
  /// Whether it was there.
  bool Remove(int value);
  void RemoveRange(int lowerValue, int upperValue);
  void Clear() { *this = {}; }

private:
  using Range = std::pair<std::int64_t, std::int64_t>;  // wide enough for what lies beside the largest number

  /// Takes out all ranges that overlap this one, and returns from where to where they reached; from the
  /// largest number to the smallest when there was none.
  Range TakeOut(std::int64_t lower, std::int64_t upper);
  /// Nothing when it is reversed.
  void Put(std::int64_t lower, std::int64_t upper);

  RangeDictionary<std::int64_t, std::int64_t> ranges;  // from start to end
  std::int64_t count = 0;
};

}  // namespace Solvane
