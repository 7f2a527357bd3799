/*
 * Runs a simulation in steps of fixed length. Init creates the managers from their templates and
 * prepares them; Update collects real time and spends it in whole steps, each of which updates the
 * managers in template order and may store a hash. Entities are built from templates and announced
 * to the component managers and the listener. Managers and entities are owned in separate lists,
 * so taking them off the working lists does not delete them.
 */
#include "simulation/Simulation.h"

#include <algorithm>

#include "base/NumberText.h"

namespace DeterministicSimulation {

Simulation::Simulation(ISimulationLog& simulationLog, ISimulationProfiler& simulationProfiler,
                       SimulationDebugConfiguration configuration)
    : log(simulationLog),
      profiler(simulationProfiler),
      debugConfiguration(configuration),
      hashStream(simulationLog, configuration.includeDescriptionInHashes) {}

void Simulation::Init(const SimulationTemplate& simulationTemplate) {
  if (initialized) return;
  constexpr int MAX_STEPS_PER_SECOND = fint::rawOne;  // beyond it a step has no length
  stepsPerSecond = simulationTemplate.stepsPerSecond;
  // Checked before anything is built, so a refused template creates no managers. At the upper
  // limit deltaTime is the smallest step above zero.
  if (stepsPerSecond < 1 || stepsPerSecond > MAX_STEPS_PER_SECOND) {
    const std::string value = std::to_string(stepsPerSecond);
    throw Solvane::ArgumentOutOfRangeException("stepsPerSecond is " + value + ", allowed is 1 to 4096",
                                               "stepsPerSecond", value);
  }
  simulationListener = simulationTemplate.simulationListener;
  stepsBetweenHashes = simulationTemplate.stepsBetweenHashes;
  simulationTime = {};
  simulationTime.deltaTime = fint::CreateFromFraction(1, stepsPerSecond);

  managers.clear();
  componentManagers.clear();
  for (const auto& managerTemplate : simulationTemplate.managerTemplates) {
    SimulationManager* manager = ownedManagers.emplace_back(managerTemplate.create()).get();
    manager->name = managerTemplate.name;
    managers.push_back(manager);
    if (auto* hearing = dynamic_cast<SimulationComponentManager*>(manager))
      componentManagers.push_back(hearing);
  }
  // All managers are in the list by now, so one may look up another that comes later in the
  // template. OnInit follows in a second pass, when every manager has had its OnInitDependencies
  // call.
  for (SimulationManager* manager : managers) {
    manager->simulation = this;
    manager->OnInitDependencies();
  }
  for (std::size_t i = 0; i < managers.size(); i++) {
    managers[i]->OnInit(simulationTemplate.managerTemplates[i].parameters.get());
  }
  initialized = true;
  Notify(simulationListener, [](auto& listener) { listener.SimulationInitialized(); });
  if (stepsBetweenHashes > 0) StoreNewSimulationHash();
}

void Simulation::Update(fint realDeltaTime) {
  if (!initialized) return;
  substepDeltaTime += realDeltaTime;
  // At 4 steps per second, 0.625 seconds run two steps of 0.25 and leave 0.125 for the next call.
  // The flag is tested on each turn because a step may destroy the simulation.
  while (initialized && substepDeltaTime >= simulationTime.deltaTime) {
    // Subtracted before the step, so that the zero which Destroy sets is not changed afterwards.
    substepDeltaTime -= simulationTime.deltaTime;
    Step();
  }
}

void Simulation::Step() {
  simulationTime.step++;
  simulationTime.time += simulationTime.deltaTime;
  // A manager may destroy the simulation, which empties the list.
  for (std::size_t i = 0; i < managers.size(); i++) managers[i]->Update();
  // Testing for a positive interval first keeps the remainder from dividing by zero. With an
  // interval of 10, hashes follow steps 10, 20 and so on.
  if (initialized && stepsBetweenHashes > 0 && simulationTime.step % stepsBetweenHashes == 0)
    StoreNewSimulationHash();
}

void Simulation::Destroy() {
  if (!initialized) return;
  while (!entities.empty()) DestroyEntity(entities.back());
  nextEntityId = 0;
  // Managers end in reverse order, so each can still use those created before it, and loses its
  // simulation only after its OnDestroy.
  for (std::size_t i = managers.size(); i-- > 0;) {
    managers[i]->OnDestroy();
    managers[i]->simulation = nullptr;
  }
  managers.clear();
  componentManagers.clear();
  substepDeltaTime = fint::zero;
  initialized = false;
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

  const auto& templates = entityTemplate.componentTemplates;
  entity->components.reserve(templates.size());
  entity->owned.reserve(templates.size());
  for (const auto& componentTemplate : templates) {
    SimulationComponent* component = entity->owned.emplace_back(componentTemplate.create()).get();
    component->name = componentTemplate.name;
    entity->components.push_back(component);
  }
  // Every component exists before the first OnInitDependencies, and all have had that call before
  // the first OnInit.
  for (const auto& component : entity->owned) {
    component->simulation = this;
    component->entity = entity;
    component->OnInitDependencies();
  }
  for (std::size_t i = 0; i < templates.size(); i++) {
    entity->owned[i]->OnInit(templates[i].parameters.get());
    // Leaving here means that the component managers and the listener never hear of the addition,
    // though DestroyEntity has already told them of the removal.
    if (entity->Destroyed()) return entity;  // a component may end its own entity while it is built
  }
  for (std::size_t i = 0; i < entity->components.size(); i++) {
    for (SimulationComponentManager* manager : componentManagers)
      manager->OnComponentAdded(*entity->components[i]);
  }
  Notify(simulationListener, [&](auto& listener) { listener.EntityAdded(*entity); });
  return entity;
}

void Simulation::DestroyEntity(SimulationEntity* entity) {
  if (!initialized) {
    throw Solvane::InvalidOperationException(
        "Can't remove entities from simulations that haven't been initialized");
  }
  // The flag stops a second call made by the listener, a manager or a component while this one is
  // still running.
  if (!IsLive(entity) || entity->beingDestroyed) return;
  entity->beingDestroyed = true;
  Notify(simulationListener, [&](auto& listener) { listener.EntityDestroyed(*entity); });
  for (SimulationComponent* component : entity->components) {
    for (SimulationComponentManager* manager : componentManagers) manager->OnComponentRemoved(*component);
  }
  for (SimulationComponent* component : entity->components) {
    component->OnDestroy();
    component->entity = nullptr;
  }
  entity->components.clear();
  entity->simulation = nullptr;
  std::erase(entities, entity);
}

SimulationEntity* Simulation::GetEntityById(int entityId) const {
  const auto place = std::find_if(entities.begin(), entities.end(),
                                  [&](const SimulationEntity* entity) { return entity->id == entityId; });
  return place == entities.end() ? nullptr : *place;
}

// The result depends on the order of the managers and of the values that they write.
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

// Must be called while an exception is being handled: the bare throw raises that exception again
// to learn its type, and without one it would end the program.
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
