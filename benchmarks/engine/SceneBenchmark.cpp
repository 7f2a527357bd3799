// Last results on one core of a 2.1 GHz EPYC, release build, in µs:
//
//   a frame with 10,000 updated components and as many idle ones   45
//   a tree of 100 nodes and 200 components, made, woken, destroyed  34
//   10,000 nodes moved by their parents and asked for their place  280

#include <benchmark/benchmark.h>

#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

class Mover : public Component {
public:
  void OnUpdate() override { speed += 0.5F; }
  float speed = 0;
};

class Idler : public Component {
public:
  float value = 0;
};

/// Nodes of ten, each with a mover and a component that does nothing every frame.
void Fill(int movers) {
  for (int i = 0; i < movers; i += 10) {
    const auto group = SceneNode::Create("group");
    for (int j = 0; j < 10; ++j) {
      const auto node = SceneNode::Create("node", &group->GetTransform());
      node->AddComponent<Mover>();
      node->AddComponent<Idler>();
    }
  }
}

void FrameOfUpdatedComponents(benchmark::State& state) {
  Host host;
  Fill(static_cast<int>(state.range(0)));
  host.RunFrame(0.01F);
  for (auto _ : state) host.RunFrame(0.01F);
}
BENCHMARK(FrameOfUpdatedComponents)->Arg(10'000)->Unit(benchmark::kMicrosecond);

/// A tree of 100 nodes with 200 components, from its making to its end.
void TreeThatComesAndGoes(benchmark::State& state) {
  Host host;
  for (auto _ : state) {
    auto tree = SceneNode::CreateApart("tree");
    for (int i = 0; i < 99; ++i) SceneNode::Create("node", &tree->GetTransform());
    tree->Visit(true, [](const SceneNode& node) {
      auto& place = node.GetTransform().GetNode();
      place.AddComponent<Mover>();
      place.AddComponent<Idler>();
      return false;
    });
    Destroy(GetScenes().Place(std::move(tree)));
    host.RunFrame(0.01F);
  }
}
BENCHMARK(TreeThatComesAndGoes)->Unit(benchmark::kMicrosecond);

/// Everything moves because its parent does, and is asked for its place in the world.
void PlacesOfMovedNodes(benchmark::State& state) {
  Host host;
  Fill(10'000);
  const auto& groups = GetScenes().GetPersistent().GetRoots();
  for (auto _ : state) {
    for (Transform* group : groups) {
      group->SetLocalPosition(group->GetLocalPosition() + Vector3::one);
      for (const Transform* node : group->GetChildren()) {
        const Matrix* matrix = &node->GetMatrix();
        benchmark::DoNotOptimize(matrix);
      }
    }
  }
}
BENCHMARK(PlacesOfMovedNodes)->Unit(benchmark::kMicrosecond);

}  // namespace
