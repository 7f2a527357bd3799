#pragma once

// The random source of what is shown and heard. The simulation has its own, which nothing else may draw from.

namespace GantryEngine::Random {

/// A random integer from `low` up to, but not including, `end`.
int Int(int low, int end);
/// A random float from `low` to `high`, both included.
float Float(float low, float high);

/// Starts a known sequence, for tests. Without it every run differs.
void Seed(unsigned seed);

}  // namespace GantryEngine::Random
