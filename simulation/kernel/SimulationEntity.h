#pragma once

#include <memory>
#include <string>
#include <vector>

#include "simulation/kernel/SimulationComponent.h"
#include "simulation/math/fint.h"

namespace DeterministicSimulation {

class SimulationEntity {
public:
  int GetId() const { return id; }
  /// The entity's simulation; null once destroyed.
  Simulation* GetSimulation() const { return simulation; }
  fint GetCreationTime() const { return creationTime; }
  bool Destroyed() const { return simulation == nullptr; }

  /// The components, in the template's order; empty once destroyed.
  const std::vector<SimulationComponent*>& GetComponents() const { return components; }

  /// The first component that is a T, or none.
  template <class T>
  T* GetComponent() const {
    for (SimulationComponent* component : components)
      if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
  }

  std::string ToString() const;

private:
  friend class Simulation;

  Simulation* simulation = nullptr;
  int id = 0;
  fint creationTime;
  bool beingDestroyed = false;
  int started = 0;  // components whose OnInit has returned
  std::vector<SimulationComponent*> components;
  std::vector<std::unique_ptr<SimulationComponent>> owned;  // outlives the entity's end
};

template <class T>
T* SimulationComponent::GetComponent() const {
  return entity ? entity->GetComponent<T>() : nullptr;
}

}  // namespace DeterministicSimulation
