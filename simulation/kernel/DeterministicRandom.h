#pragma once

// All chance of a battle. Both phones draw the same numbers in the same order, and the generator's state is
// part of the hash, so a draw too many is noticed.

#include <cstdint>
#include <utility>
#include <vector>

#include "simulation/kernel/SimulationManager.h"
#include "simulation/math/fint.h"

namespace DeterministicSimulation {

struct DeterministicRandomParameters : SimulationParameters {
  explicit DeterministicRandomParameters(int startSeed = 0) : seed(startSeed) {}
  int seed;
};

/// A 32-bit xorshift with the shifts 13, 17 and 5.
class RandomGeneratorXorShift {
public:
  explicit RandomGeneratorXorShift(int seed = 0)
      : state(seed == 0 ? 31415 : static_cast<std::uint32_t>(seed)) {}

  std::uint32_t Next();
  int Value() { return static_cast<int>(Next()); }
  /// A number from `min` to below `max`, which must differ.
  int Range(int min, int max);
  void UpdateSimulationHash(ISimulationHashStream& hashStream) const;

private:
  std::uint32_t state;
};

class DeterministicRandom final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "DeterministicSimulation.DeterministicRandom";
  static constexpr int MaxValue = 10000;

  /// A generator that belongs to no simulation.
  static DeterministicRandom CreateStandAloneRandom(int seed) { return DeterministicRandom(seed); }

  DeterministicRandom() = default;

  /// A number in [0, 1). This and each of the following takes one draw.
  fint Value();
  fint Range(fint min, fint max);
  /// A number in [min, max).
  int Range(int min, int max);

  /// Reorders the list by 2n to 3n swaps.
  template <class T>
  void Shuffle(std::vector<T>& list) {
    const int count = static_cast<int>(list.size());
    const int swaps = Range(2 * count, 3 * count);
    for (int k = 0; k < swaps; k++) {
      const int i = Range(0, count);
      const int j = Range(0, count);
      std::swap(list[i], list[j]);
    }
  }

  /// Splits a generator off this one, which advances once.
  DeterministicRandom GetNewRandomGenerator() { return DeterministicRandom(rnd.Value()); }

protected:
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override {
    rnd.UpdateSimulationHash(hashStream);
  }

private:
  explicit DeterministicRandom(int seed) : rnd(seed) {}

  RandomGeneratorXorShift rnd;
};

}  // namespace DeterministicSimulation
