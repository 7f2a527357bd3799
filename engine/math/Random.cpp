/*
 * Draws integers and floats from one generator, seeded on first use and shared by all calls, so
 * each draw shifts the ones that follow.
 */
#include "engine/math/Random.h"

#include <random>

#include "base/Exceptions.h"

namespace GantryEngine::Random {

namespace {
std::mt19937& Source() {
  static std::mt19937 source{std::random_device{}()};
  return source;
}
}  // namespace

int Int(int low, int end) {
  if (low >= end) throw Solvane::ArgumentException("There is no number to draw from", "end");
  // The distribution includes both bounds, hence end - 1: Int(0, 3) gives 0, 1 or 2.
  return std::uniform_int_distribution(low, end - 1)(Source());
}

float Float(float low, float high) {
  return low + (high - low) * (static_cast<float>(Source()()) / static_cast<float>(std::mt19937::max()));
}

void Seed(unsigned seed) { Source().seed(seed); }

}  // namespace GantryEngine::Random
