/*
 * Updates behaviours in list order and can shuffle that order with the simulation's own
 * DeterministicRandom, which is looked up at the start.
 */
#include "simulation/kernel/SimulationBehaviorManager.h"

#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/Simulation.h"

namespace DeterministicSimulation {

void SimulationBehaviorManager::OnInitDependencies() { random = GetManager<DeterministicRandom>(); }

void SimulationBehaviorManager::OnUpdateComponents() {
  for (SimulationBehavior* behavior : components) behavior->Update();
}

void SimulationBehaviorManager::ShuffleComponents() {
  // The shuffle would reorder the list under the loop in OnUpdateComponents.
  if (InsideUpdate()) {
    throw Solvane::InvalidOperationException(
        "Can't shuffle components while SimulationBehaviorManager.Update() is being called");
  }
  random->Shuffle(components);
}

}  // namespace DeterministicSimulation
