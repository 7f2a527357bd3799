/*
 * Gives components their log text, their part of the state hash and, for behaviours, the profiled
 * update. Logging still works after the entity is destroyed, as the simulation pointer remains.
 */
#include "simulation/kernel/SimulationComponent.h"

#include "simulation/kernel/Simulation.h"

namespace DeterministicSimulation {

std::string SimulationComponent::ToString() const {
  return "Entity[" + (entity ? std::to_string(entity->GetId()) : "DESTROYED") + "]->" +
         std::string(GetTypeName());
}

void SimulationComponent::DestroySelfEntity() {
  if (entity) simulation->DestroyEntity(entity);
}

void SimulationComponent::UpdateSimulationHash(ISimulationHashStream& hashStream) {
  std::string id;  // made only for who will read it
  // With descriptions on, the entity must still be attached, since its id is read.
  if (simulation->GetDebugConfiguration().includeDescriptionInHashes)
    id = "Entity" + std::to_string(entity->GetId()) + "->" + std::string(GetTypeName());
  hashStream.PushObject(id);
  OnUpdateSimulationHash(hashStream);
  hashStream.PopObject();
}

void SimulationComponent::LogError(const std::string& message) const {
  simulation->GetLog().Error(ToString() + " -> " + message);
}

void SimulationBehavior::Update() {
  // A behaviour destroyed earlier in the step stays in its manager's list until the loop ends.
  if (Destroyed()) return;
  const ProfilerSample sample(*GetSimulation(), GetTypeName());
  OnUpdate();
}

}  // namespace DeterministicSimulation
