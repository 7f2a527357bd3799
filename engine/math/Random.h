#pragma once

// The random source of what is shown and heard. The simulation has its own, which nothing else may draw from.

namespace GantryEngine::Random {

/// From `low` to just below `end`.
int Int(int low, int end);
/// Both ends included.
float Float(float low, float high);

/// Starts a known sequence, for tests. Without it every run differs.
void Seed(unsigned seed);

}  // namespace GantryEngine::Random
