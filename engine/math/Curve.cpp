/*
 * Finds the two keys around a time and runs a cubic Hermite curve between them.
 */
#include "engine/math/Curve.h"

#include <algorithm>

namespace GantryEngine {

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  // The first key strictly later, so span is above 0 even where keys share a time; the last of
  // those then counts.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return next->value;
  const Key& from = next[-1];
  if (next == keys.end()) return from.value;

  const float span = next->time - from.time;
  const float t = (time - from.time) / span;
  const float t2 = t * t, t3 = t2 * t;
  // Slopes are per unit of time, hence the factor span. Straight() at 0.5 gives 0.125 + 0.5 -
  // 0.125 = 0.5.
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.outTangent +
         (3 * t2 - 2 * t3) * next->value + (t3 - t2) * span * next->inTangent;
}

}  // namespace GantryEngine
