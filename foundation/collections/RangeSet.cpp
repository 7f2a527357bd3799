#include "foundation/collections/RangeSet.h"

#include <limits>

namespace Solvane {

namespace {

void CheckRange(int lowerValue, int upperValue) {
  if (upperValue < lowerValue)
    throw ArgumentException("Invalid range: " + std::to_string(lowerValue) + "-" +
                            std::to_string(upperValue));
}

}  // namespace

int RangeSet::operator[](std::int64_t index) const {
  std::int64_t left = index;
  for (const auto& [lower, upper] : ranges) {
    if (left >= 0 && left <= upper - lower) return static_cast<int>(lower + left);
    left -= upper - lower + 1;
  }
  throw IndexOutOfRangeException(index, static_cast<std::size_t>(count));
}

std::vector<int> RangeSet::GetValues() const {
  std::vector<int> values;
  for (const auto& [lower, upper] : ranges)
    for (std::int64_t value = lower; value <= upper; ++value) values.push_back(static_cast<int>(value));
  return values;
}

void RangeSet::AddRange(int lowerValue, int upperValue) {
  CheckRange(lowerValue, upperValue);
  const std::int64_t lower = lowerValue, upper = upperValue;
  const Range joined = TakeOut(lower - 1, upper + 1);
  Put(std::min(lower, joined.first), std::max(upper, joined.second));
}

bool RangeSet::Remove(int value) {
  const bool removed = Contains(value);
  RemoveRange(value, value);
  return removed;
}

void RangeSet::RemoveRange(int lowerValue, int upperValue) {
  CheckRange(lowerValue, upperValue);
  const std::int64_t lower = lowerValue, upper = upperValue;
  const Range cut = TakeOut(lower, upper);
  Put(cut.first, lower - 1);
  Put(upper + 1, cut.second);
}

RangeSet::Range RangeSet::TakeOut(std::int64_t lower, std::int64_t upper) {
  using Limits = std::numeric_limits<std::int64_t>;
  Range taken{Limits::max(), Limits::min()};
  for (int i = ranges.GetIndex(upper); i >= 0 && ranges[i] >= lower; --i) {
    taken = {ranges.GetKey(i), std::max(taken.second, ranges[i])};
    count -= ranges[i] - ranges.GetKey(i) + 1;
    ranges.RemoveAt(i);
  }
  return taken;
}

void RangeSet::Put(std::int64_t lower, std::int64_t upper) {
  if (lower > upper) return;
  ranges.Add(lower, upper);
  count += upper - lower + 1;
}

}  // namespace Solvane
