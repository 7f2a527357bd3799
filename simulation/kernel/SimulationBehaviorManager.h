#pragma once

#include "simulation/kernel/SimulationComponentManagerTemplate.h"

namespace DeterministicSimulation {

class DeterministicRandom;

/// Updates every behaviour once a step.
class SimulationBehaviorManager final : public SimulationComponentManagerTemplate<SimulationBehavior> {
public:
  static constexpr std::string_view NAME = "DeterministicSimulation.SimulationBehaviorManager";

  /// Changes the order in which behaviours are updated and hashed. Not allowed during their update.
  void ShuffleComponents();

protected:
  void OnInitDependencies() override;
  void OnUpdateComponents() override;

private:
  DeterministicRandom* random = nullptr;
};

}  // namespace DeterministicSimulation
