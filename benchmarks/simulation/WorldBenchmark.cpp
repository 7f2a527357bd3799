#include <benchmark/benchmark.h>

#include "tests/simulation/WorldScene.h"

namespace DeterministicSimulation {
namespace {

WorldTransformParameters Circle(FVector2 position, fint radius) {
  WorldTransformParameters body;
  body.position = position;
  body.shape = WorldShape(radius);
  return body;
}

/// 25 solid bodies, and walkers that crowd at two points.
struct Crowd : WorldScene {
  explicit Crowd(int walkers) : WorldScene({20, 32}) {
    for (int i = 0; i < 25; i++) {
      WorldTransformParameters body = Circle(RandomPosition(), fint::half);
      body.canMove = body.dynamic = false;
      Add(body);
    }
    for (int i = 0; i < walkers; i++) {
      EntityTemplate more;
      more.AddComponent<Walker>();
      Walker* walker = Add(Circle(RandomPosition(), fint::quarter), more)->GetComponent<Walker>();
      walker->target = {fint::CreateFromInt(5), fint::CreateFromInt(i % 2 == 0 ? 4 : 12)};
    }
    for (int i = 0; i < 400; i++) Step();
  }
};

void WalkingCrowd(benchmark::State& state) {
  Crowd crowd(static_cast<int>(state.range(0)));
  for (auto _ : state) crowd.Step();
  state.counters["per body"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(WalkingCrowd)->Arg(20)->Arg(40)->Arg(80)->Arg(160);

}  // namespace
}  // namespace DeterministicSimulation
