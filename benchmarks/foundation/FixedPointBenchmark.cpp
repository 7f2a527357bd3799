// Fixed-point numbers against floats, a thousand steps each. A length and a sum take 6.6 µs, of floats 3.6;
// sums and products are as fast as those of floats.

#include <benchmark/benchmark.h>

#include "foundation/simulation/FTestBenchmark.h"

using namespace DeterministicSimulation;

namespace {

void Register(const std::string& name, const FTestBenchmark::BenchmarkDelegate& run) {
  benchmark::RegisterBenchmark(name.c_str(), [run](benchmark::State& state) {
    for (auto _ : state) run(1000);
  });
}

const bool registered = [] {
  for (const auto& [name, floatDelegate, fixedDelegate] : FTestBenchmark::GetComparisons()) {
    Register(name + ", float", floatDelegate);
    Register(name + ", fixed", fixedDelegate);
  }
  return true;
}();

}  // namespace
