/*
 * Wraps each update in a profiler sample and prefixes errors with the dotted name; both need the
 * simulation set beforehand.
 */
#include "simulation/kernel/SimulationManager.h"

#include "simulation/kernel/Simulation.h"

namespace DeterministicSimulation {

void SimulationManager::Update() {
  const ProfilerSample sample(*simulation, GetTypeName());
  OnUpdate();
}

void SimulationManager::LogError(const std::string& message) const {
  simulation->GetLog().Error(ToString() + " -> " + message);
}

}  // namespace DeterministicSimulation
