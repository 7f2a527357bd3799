#pragma once

#include <algorithm>
#include <vector>

#include "simulation/kernel/SimulationComponent.h"
#include "simulation/kernel/SimulationManager.h"

namespace DeterministicSimulation {

/// Keeps the live components of one type in the order they were added. Additions and removals during this
/// manager's update are deferred to its end, so the list never changes under a loop.
template <class TComponent>
class SimulationComponentManagerTemplate : public SimulationComponentManager {
public:
  const std::vector<TComponent*>& GetComponents() const { return components; }

protected:
  void OnUpdate() final {
    insideUpdate = true;
    OnUpdateComponents();
    components.insert(components.end(), componentsToAdd.begin(), componentsToAdd.end());
    componentsToAdd.clear();
    for (TComponent* component : componentsToRemove) RemoveFirst(components, component);
    componentsToRemove.clear();
    insideUpdate = false;
  }

  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) final {
    OnUpdateSimulationComponentManagerHash(hashStream);
    for (TComponent* component : components) component->UpdateSimulationHash(hashStream);
  }

  void OnComponentAdded(SimulationComponent& added) override {
    TComponent* component = dynamic_cast<TComponent*>(&added);
    if (component == nullptr) return;
    if (insideUpdate) RemoveFirst(componentsToRemove, component);
    (insideUpdate ? componentsToAdd : components).push_back(component);
  }

  void OnComponentRemoved(SimulationComponent& removed) override {
    TComponent* component = dynamic_cast<TComponent*>(&removed);
    if (component == nullptr) return;
    RemoveFirst(insideUpdate ? componentsToAdd : components, component);
    if (insideUpdate) componentsToRemove.push_back(component);
  }

  /// The manager's own fields, hashed before its components.
  virtual void OnUpdateSimulationComponentManagerHash(ISimulationHashStream&) {}
  virtual void OnUpdateComponents() {}

  bool InsideUpdate() const { return insideUpdate; }

  std::vector<TComponent*> components;

private:
  static void RemoveFirst(std::vector<TComponent*>& list, TComponent* component) {
    const auto place = std::find(list.begin(), list.end(), component);
    if (place != list.end()) list.erase(place);
  }

  bool insideUpdate = false;
  std::vector<TComponent*> componentsToAdd;
  std::vector<TComponent*> componentsToRemove;
};

}  // namespace DeterministicSimulation
