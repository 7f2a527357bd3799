/*
 * Sets up a whole simulation with its managers in one constructor, so that a test can use it at
 * once. Bodies go in through Add, time moves on by one delta with Step, and the raw manager
 * pointers are fetched only after Init. Random positions come from the simulation's own seeded
 * generator, so the same seed and the same order of calls give the same scene.
 */
#pragma once

// A simulation of bodies on a field, for tests and benchmarks.

#include <memory>

#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/kernel/SimulationBehaviorManager.h"
#include "simulation/world/World.h"
#include "simulation/world/WorldPathFinder.h"

namespace DeterministicSimulation {

// Warnings and errors share one list in the order they arrive, so a test can compare the whole log
// at once.
struct TestLog : ISimulationLog, ISimulationProfiler {
  void Warning(const std::string& message) override { lines.push_back(message); }
  void Error(const std::string& message) override { lines.push_back(message); }
  void BeginSample(std::string_view) override {}
  void EndSample(std::string_view) override {}
  std::vector<std::string> lines;
};

/// Walks straight to a point, pushing through the crowd.
struct Walker final : SimulationBehavior {
  static constexpr std::string_view NAME = "DeterministicSimulation.Walker";

  FVector2 target;
  WorldTransform* transform = nullptr;

  // OnUpdate uses this pointer without a check, so a Walker needs a WorldTransform on its entity,
  // which WorldScene::Add provides.
  void OnInitDependencies() override { transform = GetComponent<WorldTransform>(); }
  void OnUpdate() override {
    const fint distance = GetSimulationTime().GetDeltaTime();  // one metre a second
    transform->MoveTo(FVector2::MoveTowards(transform->GetPosition(), target, distance), true);
  }
};

class WorldScene {
public:
  explicit WorldScene(IntVector2 size, int seed = 0, ISimulationListener* listener = nullptr) {
    SimulationTemplate managers;
    managers.stepsBetweenHashes = listener ? 1 : 0;
    managers.simulationListener = listener;
    managers.AddManager<DeterministicRandom>(std::make_shared<DeterministicRandomParameters>(seed));
    managers.AddManager<World>(std::make_shared<WorldParameters>(size));
    managers.AddManager<SimulationBehaviorManager>();
    managers.AddManager<WorldPathFinder>();
    simulation.Init(managers);
    world = simulation.GetManager<World>();
    random = simulation.GetManager<DeterministicRandom>();
    pathFinder = simulation.GetManager<WorldPathFinder>();
  }

  FVector2 RandomPosition() {
    // x is drawn before y, and swapping the draws would change the scene that a seed gives.
    const fint x = random->Range(fint::zero, world->GetSizeMeters().x);
    return {x, random->Range(fint::zero, world->GetSizeMeters().y)};
  }

  /// A body, with whatever more components the template holds.
  WorldTransform* Add(const WorldTransformParameters& body, EntityTemplate more = {}) {
    more.AddComponent<WorldTransform>(std::make_shared<WorldTransformParameters>(body));
    return simulation.AddEntity(more)->GetComponent<WorldTransform>();
  }

  void Step() { simulation.Update(simulation.GetSimulationTime().GetDeltaTime()); }

  // Must stay above the simulation: members are built in order of declaration, and the simulation
  // is built from the log.
  TestLog log;
  Simulation simulation{log, log};
  World* world;
  DeterministicRandom* random;
  WorldPathFinder* pathFinder;
};

inline WorldTransformParameters Circle(FVector2 position, fint radius) {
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
      // Even walkers head for (5, 4) and odd ones for (5, 12), so walker 0 and walker 1 part ways.
      walker->target = {fint::CreateFromInt(5), fint::CreateFromInt(i % 2 == 0 ? 4 : 12)};
    }
  }
};

}  // namespace DeterministicSimulation
