#pragma once

// How much slower fixed-point numbers are than floats.

#include <array>
#include <functional>
#include <string>

#include "foundation/Engine.h"

namespace DeterministicSimulation {

namespace FTestBenchmark {

/// Runs an operation the given number of times.
using BenchmarkDelegate = std::function<void(int iterations)>;
struct Comparison {
  std::string name;
  BenchmarkDelegate floatDelegate;
  BenchmarkDelegate fixedDelegate;
};
const std::array<Comparison, 3>& GetComparisons();

/// Runs the comparisons and returns a line for each.
std::string Benchmark(int iterations);
std::string Benchmark(const std::string& name, const BenchmarkDelegate& floatDelegate,
                      const BenchmarkDelegate& fixedDelegate, int iterations);

}  // namespace FTestBenchmark

/// Measures and logs once when it starts inside an editor.
class BenchmarkRunner : public GantryEngine::Component {
public:
  static void Describe(GantryEngine::Class<BenchmarkRunner>& c);
  void OnStart() override;

  bool runBenchmark = true;
  std::string benchmarkResult;
};

}  // namespace DeterministicSimulation
