// Last results on one core of a 2.1 GHz EPYC, release build, in µs:
//
//   a step for each of n walkers that crowd at two points   n = 20: 0.10, 40: 0.13, 80: 0.20, 160: 0.33
//   among 80 walkers: transforms within 3 m 0.4, along a path 1.4, a cast of three rays 2.4, a path found 2.5
//
// More than 0.45 for a walker and step is too slow for phones.

#include <benchmark/benchmark.h>

#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

void WalkingCrowd(benchmark::State& state) {
  Crowd crowd(static_cast<int>(state.range(0)));
  for (int i = 0; i < 400; i++) crowd.Step();  // until they have met
  for (auto _ : state) crowd.Step();
  state.counters["per body"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(WalkingCrowd)->Arg(20)->Arg(40)->Arg(80)->Arg(160);

/// Questions that units ask, from anywhere on the field of 80 walkers.
struct Questions : Crowd {
  Questions() : Crowd(80) {
    for (int i = 0; i < 100; i++) Step();
    for (int i = 0; i < 256; i++) positions.push_back(RandomPosition());
  }
  FVector2 Next() { return positions[next++ % positions.size()]; }

  std::vector<FVector2> positions;
  std::size_t next = 0;
  std::vector<WorldTransform*> found;
};

void TransformsInRadius(benchmark::State& state) {
  Questions questions;
  const fint radius = fint::CreateFromInt(static_cast<int>(state.range(0)));
  for (auto _ : state) questions.world->GetTransformsInRadius(questions.Next(), radius, questions.found);
}
BENCHMARK(TransformsInRadius)->Arg(1)->Arg(3);

void TransformsInPath(benchmark::State& state) {
  Questions questions;
  for (auto _ : state)
    questions.world->GetTransformsInPath(questions.Next(), questions.Next(), questions.found);
}
BENCHMARK(TransformsInPath);

void Raycast(benchmark::State& state) {
  Questions questions;
  WorldRaycastHitInfo hit;
  for (auto _ : state) {
    questions.world->Raycast(questions.Next(), questions.Next(), WorldShape(fint::quarter), hit, 1, {}, true);
  }
}
BENCHMARK(Raycast);

void FindPath(benchmark::State& state) {
  Questions questions;
  std::vector<WorldCell*> path;
  for (auto _ : state) {
    const IntVector2 from = World::WorldPositionToCellPosition(questions.Next());
    const IntVector2 to = World::WorldPositionToCellPosition(questions.Next());
    questions.pathFinder->FindPathTo(from, to, WorldShape(fint::quarter), path, 1, {}, true);
  }
}
BENCHMARK(FindPath);

}  // namespace
}  // namespace DeterministicSimulation
