// A battlefield of 100 animated ships and as many tweens: 30 µs a frame, release build.

#include <benchmark/benchmark.h>

#include "engine/animation/Animation.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

/// The ships bob, roll, breathe and turn their cannon; one in ten is on its way into another state.
void FrameOfAnimatedShips(benchmark::State& state) {
  Host host;
  AddAnimation(host);
  AnimatorController controller("Ship", R"({
    "parameters": {"attack": {"kind": "Trigger"}},
    "states": {
      "Fly": {"loop": true, "tracks": [
        {"node": "Body", "value": "Position", "keys": [[0, 0], [1, 0, 0.1, 0], [2, 0]]},
        {"node": "Body", "value": "Rotation", "keys": [[0, 0, 0, -5], [1, 0, 0, 5], [2, 0, 0, -5]]},
        {"node": "Body/Cannon", "value": "Rotation", "keys": [[0, 0], [1, 0, 90, 0], [2, 0]]},
        {"value": "Scale", "keys": [[0, 1], [1, 1.05], [2, 1]]}]},
      "Attack": {"loop": true, "tracks": [{"node": "Body", "value": "Position", "keys": [[0, 0], [0.5, 0, 0, -0.3], [1, 0]]}]}
    }})");
  std::vector<Tween> tweens;
  for (int i = 0; i < 100; ++i) {
    const auto ship = SceneNode::Create("Ship");
    const auto body = SceneNode::Create("Body", &ship->GetTransform());
    SceneNode::Create("Cannon", &body->GetTransform());
    const auto animator = ship->AddComponent<Animator>();
    animator->SetController(&controller);
    if (i % 10 == 0) animator->CrossFade("Attack", 1e9F);
    tweens.push_back(Tween::LocalPosition(ship->GetTransform(), {float(i), 0, 0}, 1e9F).Start());
  }
  for (auto _ : state) host.RunFrame(1 / 60.0F);
}
BENCHMARK(FrameOfAnimatedShips)->Unit(benchmark::kMicrosecond);

}  // namespace
