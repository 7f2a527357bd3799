/*
 * Runs a simulation from Init, which builds the managers, through Update, which turns received
 * time into whole steps, to Destroy, which allows a new start. In a step the managers are updated
 * in template order, and a due hash is taken after the last one. Hooks and listeners may call back
 * into these methods, so many loops recheck their state after a call. The owned lists only grow,
 * which keeps detached objects readable.
 */
#include "simulation/kernel/Simulation.h"

#include <algorithm>
#include <span>

namespace DeterministicSimulation {

Simulation::Simulation(ISimulationLog& simulationLog, ISimulationProfiler& simulationProfiler,
                       SimulationDebugConfiguration configuration)
    : log(simulationLog),
      profiler(simulationProfiler),
      debugConfiguration(configuration),
      hashStream(simulationLog, configuration.includeDescriptionInHashes) {}

void Simulation::Init(const SimulationTemplate& simulationTemplate) {
  if (initialized) return;
  if (simulationTemplate.stepsPerSecond < 1 || simulationTemplate.stepsPerSecond > fint::rawOne) {
    // Outside this range a step has no length, and an update would never end.
    const std::string value = std::to_string(simulationTemplate.stepsPerSecond);
    throw Solvane::ArgumentOutOfRangeException("stepsPerSecond is " + value + ", allowed is 1 to 4096",
                                               "stepsPerSecond", value);
  }
  stepsPerSecond = simulationTemplate.stepsPerSecond;
  simulationListener = simulationTemplate.simulationListener;
  stepsBetweenHashes = simulationTemplate.stepsBetweenHashes;
  simulationTime = {};
  simulationTime.deltaTime = fint::CreateFromFraction(1, stepsPerSecond);

  managers.clear();  // an earlier start may have failed half-way
  componentManagers.clear();
  for (const auto& managerTemplate : simulationTemplate.managerTemplates) {
    SimulationManager* manager = ownedManagers.emplace_back(managerTemplate.create()).get();
    manager->simulation = this;
    manager->name = managerTemplate.name;
    managers.push_back(manager);
    if (auto* componentManager = dynamic_cast<SimulationComponentManager*>(manager))
      componentManagers.push_back(componentManager);
  }
  // All managers are listed before the first lookup, so one can find another that comes later in
  // the template.
  for (SimulationManager* manager : managers) manager->OnInitDependencies();
  for (std::size_t i = 0; i < managers.size(); i++)
    managers[i]->OnInit(simulationTemplate.managerTemplates[i].parameters.get());
  // Set before the listener is called, because AddEntity throws until then. If a manager throws
  // above, it stays false and Init can be tried again.
  initialized = true;
  Notify(simulationListener, [](auto& listener) { listener.SimulationInitialized(); });
  if (initialized && stepsBetweenHashes > 0) StoreNewSimulationHash();
}

void Simulation::Update(fint realDeltaTime) {
  if (!initialized) return;
  // A callee may destroy this simulation, restart it or release it.
  const std::shared_ptr<Simulation> self = weak_from_this().lock();
  // The count is compared, not initialized, which would be true again after a callee destroyed and
  // restarted the simulation.
  const auto goesOn = [this, before = timesDestroyed] { return timesDestroyed == before; };

  // What is left carries over. At 4 steps per second a step is 1024 raw units, so 2500 received
  // units give two steps and leave 452.
  substepDeltaTime += realDeltaTime;
  while (goesOn() && substepDeltaTime >= simulationTime.deltaTime) {
    // Taken off before the managers run: afterwards it would come out of the time of a run that
    // one of them had restarted.
    substepDeltaTime -= simulationTime.deltaTime;
    simulationTime.step++;
    simulationTime.time += simulationTime.deltaTime;
    for (std::size_t i = 0; goesOn() && i < managers.size(); i++) UpdateManager(*managers[i]);
    if (goesOn() && stepsBetweenHashes > 0 && simulationTime.step % stepsBetweenHashes == 0)
      StoreNewSimulationHash();
  }
}

void Simulation::UpdateManager(SimulationManager& manager) {
  try {
    updating = true;
    manager.Update();
    updating = false;
  } catch (...) {
    updating = destroyRequested = false;
    throw;
  }
  if (std::exchange(destroyRequested, false)) Destroy();
}

void Simulation::Destroy() {
  if (!initialized) return;
  // Deferred only inside an update, since UpdateManager is what carries the request out.
  if (updating && announcing) {
    destroyRequested = true;
    return;
  }
  while (!entities.empty()) {
    SimulationEntity* last = entities.back();
    DestroyEntity(last);
    std::erase(entities, last);  // still there when this was called while it is being destroyed
  }
  // The counter is part of the hash, so a restarted run must number from 0 like a fresh one.
  nextEntityId = 0;
  // A manager is counted before its hook runs, since the hook may re-enter Destroy.
  while (endedManagers < managers.size()) managers[managers.size() - ++endedManagers]->OnDestroy();
  // With three managers, index 2 ends first. If its hook calls Destroy, the inner call ends 1 and
  // 0 and empties the list, so the outer loop stops at 0 < 0.
  endedManagers = 0;
  managers.clear();
  componentManagers.clear();
  substepDeltaTime = fint::zero;
  initialized = false;
  timesDestroyed++;
}

SimulationEntity* Simulation::AddEntity(const EntityTemplate& entityTemplate) {
  if (!initialized) {
    throw Solvane::InvalidOperationException(
        "Can't add entities to simulations that haven't been initialized");
  }
  SimulationEntity* entity = ownedEntities.emplace_back(std::make_unique<SimulationEntity>()).get();
  entities.push_back(entity);
  entity->id = nextEntityId++;
  entity->simulation = this;
  entity->creationTime = simulationTime.time;
  try {
    StartComponents(*entity, entityTemplate);
  } catch (...) {
    if (IsLive(entity)) DestroyEntity(entity);
    throw;
  }
  if (IsLive(entity)) Announce(simulationListener, [&](auto& listener) { listener.EntityAdded(*entity); });
  return entity;
}

// Any hook called here may destroy the entity; the remaining ones are then skipped.
void Simulation::StartComponents(SimulationEntity& entity, const EntityTemplate& entityTemplate) {
  const auto& templates = entityTemplate.componentTemplates;
  for (const auto& componentTemplate : templates) {
    SimulationComponent* component = entity.owned.emplace_back(componentTemplate.create()).get();
    component->simulation = this;
    component->name = componentTemplate.name;
    entity.components.push_back(component);
  }
  // Loops over owned, because a hook that destroys the entity empties components.
  for (const auto& component : entity.owned) {
    // Attached one by one: during the first lookup, later siblings can be found but still count as
    // destroyed.
    component->entity = &entity;
    component->OnInitDependencies();
    if (entity.Destroyed()) return;
  }
  for (const auto& component : entity.owned) {
    // started is both the next template's index and the number of components to tell of the end:
    // if the second of three throws here, it is 1.
    component->OnInit(templates[entity.started].parameters.get());
    if (entity.Destroyed()) return;
    entity.started++;
  }
  for (const auto& component : entity.owned) {
    for (SimulationComponentManager* manager : componentManagers) {
      // When this throws or destroys the entity, DestroyEntity also reports components that were
      // not added yet, so managers must accept the removal of an unknown one.
      manager->OnComponentAdded(*component);
      if (entity.Destroyed()) return;
    }
  }
}

void Simulation::DestroyEntity(SimulationEntity* entity) {
  if (!initialized) {
    throw Solvane::InvalidOperationException(
        "Can't remove entities from simulations that haven't been initialized");
  }
  if (!IsLive(entity) || entity->beingDestroyed) return;
  // Stops a hook below from starting the same destruction again and clearing components under the
  // span.
  entity->beingDestroyed = true;
  Notify(simulationListener, [&](auto& listener) { listener.EntityDestroyed(*entity); });
  // Components that never started, because one before them failed, are not told of the end.
  const std::span started(entity->components.data(), entity->started);
  for (SimulationComponent* component : started) {
    // By index: this may be the call that destroys the simulation, which empties the list.
    for (std::size_t i = 0; i < componentManagers.size(); i++)
      componentManagers[i]->OnComponentRemoved(*component);
  }
  for (SimulationComponent* component : started) {
    component->OnDestroy();
    component->entity = nullptr;
  }
  for (SimulationComponent* component : entity->components) component->entity = nullptr;
  entity->components.clear();
  entity->simulation = nullptr;
  std::erase(entities, entity);
}

SimulationEntity* Simulation::GetEntityById(int entityId) const {
  const auto place = std::find_if(entities.begin(), entities.end(),
                                  [&](const SimulationEntity* entity) { return entity->id == entityId; });
  return place == entities.end() ? nullptr : *place;
}

// The step number goes to the listener but not into the hash. Entities enter it only through what
// managers write.
void Simulation::StoreNewSimulationHash() {
  hashStream.Reset();
  hashStream.PushObject("Simulation");
  hashStream.SetFieldValue("nextEntityId", nextEntityId);
  hashStream.SetFieldValue("stepsPerSecond", stepsPerSecond);
  for (SimulationManager* manager : managers) {
    hashStream.PushObject(manager->GetTypeName());
    manager->OnUpdateSimulationHash(hashStream);
    hashStream.PopObject();
  }
  hashStream.PopObject();
  Notify(simulationListener, [&](auto& listener) {
    listener.SimulationHashStored(simulationTime.step, hashStream.GetHashFinalHex(),
                                  hashStream.GetObjectsDescription());
  });
}

// Works only inside a catch block: the bare throw raises the current exception again to learn its
// type, and without one the program terminates.
void Simulation::LogListenerError() const {
  try {
    throw;
  } catch (const std::exception& error) {
    log.Error(std::string("Error in a listener: ") + error.what());
  } catch (...) {
    log.Error("Error in a listener");
  }
}

}  // namespace DeterministicSimulation
