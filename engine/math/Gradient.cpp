/*
 * Blends linearly between the keys around a time. The later key is strictly later, so keys at
 * equal times cause no division by zero.
 */
#include "engine/math/Gradient.h"

#include <algorithm>

namespace GantryEngine {

Color Gradient::Evaluate(float time) const {
  if (keys.empty()) return WHITE;
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return next->color;
  const Key& from = next[-1];
  if (next == keys.end()) return from.color;
  return Color::Lerp(from.color, next->color, (time - from.time) / (next->time - from.time));
}

}  // namespace GantryEngine
