/*
 * Times the same operations on floats and on fixed-point numbers and reports how many times slower
 * the latter are. GetComparisons pairs two loops for each operation, both made by Repeat;
 * Benchmark runs them one after the other and turns the two times into a line of text.
 * BenchmarkRunner starts the whole set inside an editor and keeps the report in a field.
 */
#include "foundation/simulation/FTestBenchmark.h"

#include <chrono>

#include "engine/device/Device.h"
#include "engine/math/Vector.h"
#include "engine/registry/Value.h"
#include "engine/scene/Log.h"
#include "simulation/math/FVector3.h"

namespace DeterministicSimulation {

namespace FTestBenchmark {

namespace {

/// Iterates from a start value in a way that the compiler cannot optimise away.
template <class T, class F>
BenchmarkDelegate Repeat(T start, F step) {
  // The start value is captured by copy and copied again for each run, so runs do not influence
  // one another.
  return [start, step](int iterations) {
    T value = start;
    for (int i = 0; i < iterations; ++i) {
      step(value);
      // Tells the compiler that the value is read and changed in memory here, so it must finish
      // each step and cannot merge steps or move them out of the loop.
      asm volatile("" : "+m"(value));
    }
  };
}

}  // namespace

const std::array<Comparison, 3>& GetComparisons() {
  using GantryEngine::Vector3;
  // The vector is part of the iterated value, so its magnitude has to be computed anew in each
  // step although it stays the same.
  struct FloatSum {
    Vector3 vector = Vector3::one;
    float sum = 0;
  };
  struct FixedSum {
    FVector3 vector = FVector3::one;
    fint sum;
  };
  static const std::array<Comparison, 3> comparisons{{
      {"sqrt and plus", Repeat(FloatSum(), [](FloatSum& s) { s.sum += s.vector.GetMagnitude(); }),
       Repeat(FixedSum(), [](FixedSum& s) { s.sum += s.vector.GetMagnitude(); })},
      {"add", Repeat(Vector3(), [](Vector3& v) { v += Vector3::one; }),
       Repeat(FVector3(), [](FVector3& v) { v = v + FVector3::one; })},
      {"mult", Repeat(1.0F, [](float& v) { v *= 3; }),
       Repeat(fint::one, [](fint& v) { v *= fint::CreateFromInt(3); })},
  }};
  return comparisons;
}

std::string Benchmark(int iterations) {
  std::string report;
  for (const auto& [name, floatDelegate, fixedDelegate] : GetComparisons())
    report += Benchmark(name, floatDelegate, fixedDelegate, iterations) + "\n";
  return report;
}

std::string Benchmark(const std::string& name, const BenchmarkDelegate& floatDelegate,
                      const BenchmarkDelegate& fixedDelegate, int iterations) {
  const auto measure = [iterations](const BenchmarkDelegate& run) {
    // A steady clock is not moved by changes to the system time.
    const auto start = std::chrono::steady_clock::now();
    run(iterations);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
  };
  const double floatTime = measure(floatDelegate);
  const double fixedTime = measure(fixedDelegate);
  const auto text = [](auto number) { return GantryEngine::Value(number).ToString(); };
  // With 2 ms for floats and 10 ms for fixed-point numbers the factor is 5.
  return name + " - float: " + text(floatTime) + " ms fixed math: " + text(fixedTime) +
         " ms slower: " + text(static_cast<float>(fixedTime / floatTime)) + "x";
}

}  // namespace FTestBenchmark

void BenchmarkRunner::Describe(GantryEngine::Class<BenchmarkRunner>& c) {
  c.Name("DeterministicSimulation.Benchmarks.BenchmarkRunner");
  c.Field<&BenchmarkRunner::runBenchmark>("runBenchmark");
  c.Field<&BenchmarkRunner::benchmarkResult>("benchmarkResult");
}

void BenchmarkRunner::OnStart() {
  // The flag is on by default, so outside an editor it is the second check that prevents the run.
  if (!runBenchmark || !GantryEngine::GetDevice().facts.insideEditor) return;
  // This blocks the start for six loops of a million steps each.
  benchmarkResult = FTestBenchmark::Benchmark(1'000'000);
  GantryEngine::GetLog().Info(benchmarkResult);
}

}  // namespace DeterministicSimulation
