// What entities, components, behaviours and managers do by themselves.

#include "base/NumberText.h"
#include "simulation/DeterministicRandom.h"
#include "simulation/Simulation.h"
#include "simulation/SimulationBehaviorManager.h"

namespace DeterministicSimulation {

namespace {

/// Runs an update inside a profiler sample when profiling is on. The update may end its own simulation.
template <class Update>
void Profiled(Simulation& simulation, std::string_view id, Update&& update) {
  // Read once, so that one answer governs both profiler calls, whatever the update does to the
  // simulation.
  const bool profile = simulation.GetDebugConfiguration().profile;
  if (profile) simulation.GetProfiler().BeginSample(id);
  update();
  if (profile) simulation.GetProfiler().EndSample(id);
}

}  // namespace

std::string SimulationEntity::ToString() const {
  return "[SimulationEntity: Id=" + std::to_string(id) +
         ", Destroyed=" + std::string(Solvane::BoolText(Destroyed())) + "]";
}

std::string SimulationComponent::ToString() const {
  return "Entity[" + (entity ? std::to_string(entity->GetId()) : "DESTROYED") + "]->" +
         std::string(GetTypeName());
}

void SimulationComponent::DestroySelfEntity() {
  // The entity is null once the component has been destroyed, so a repeated call does nothing.
  if (entity) simulation->DestroyEntity(entity);
}

void SimulationComponent::UpdateSimulationHash(ISimulationHashStream& hashStream) {
  // The name is built only when it will be shown, but an object is pushed in either case because
  // PopObject follows.
  hashStream.PushObject(hashStream.IncludesDescription()
                            ? "Entity" + std::to_string(entity->GetId()) + "->" + std::string(GetTypeName())
                            : std::string());
  OnUpdateSimulationHash(hashStream);
  hashStream.PopObject();
}

void SimulationComponent::LogError(const std::string& message) const {
  simulation->GetLog().Error(ToString() + " -> " + message);
}

void SimulationBehavior::Update() {
  // An earlier behaviour in the same pass may have destroyed this one's entity.
  if (Destroyed()) return;
  Profiled(*GetSimulation(), GetTypeName(), [this] { OnUpdate(); });
}

void SimulationManager::Update() {
  // Profiled gets a reference, because Destroy may set this manager's pointer to null during its
  // own update and EndSample still needs the simulation.
  Profiled(*simulation, GetTypeName(), [this] { OnUpdate(); });
}

void SimulationManager::LogError(const std::string& message) const {
  simulation->GetLog().Error(ToString() + " -> " + message);
}

void SimulationBehaviorManager::OnInitDependencies() { random = GetManager<DeterministicRandom>(); }

void SimulationBehaviorManager::OnUpdateComponents() {
  // By index, with the size read on each turn, which stays valid if an update makes the list grow.
  for (std::size_t i = 0; i < components.size(); i++) components[i]->Update();
}

void SimulationBehaviorManager::ShuffleComponents() {
  // Reordering during the pass could update one component twice and skip another.
  if (InsideUpdate()) {
    throw Solvane::InvalidOperationException(
        "Can't shuffle components while SimulationBehaviorManager.Update() is being called");
  }
  random->Shuffle(components);
}

}  // namespace DeterministicSimulation
