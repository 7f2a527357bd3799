#pragma once

// Advances managers and entities in whole steps of the same length, whatever the frame time is, and stores a
// hash of the whole state every few steps. It reads no clock and no floating point; all inputs come through
// its owner.
//
// A destroyed entity is detached, not freed: rules and views go on reading its last values. The simulation
// keeps whatever was born in it until it is deleted itself (about 4 MB for a busy battle), and its destructor
// calls nobody. Create it with std::make_shared, so that Share works.

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "simulation/kernel/Interfaces.h"
#include "simulation/kernel/SimulationEntity.h"
#include "simulation/kernel/SimulationHash.h"
#include "simulation/kernel/SimulationManager.h"
#include "simulation/kernel/SimulationTemplate.h"

namespace DeterministicSimulation {

class SimulationTime {
public:
  /// Steps taken so far.
  int GetStep() const { return step; }
  /// The length of one step in seconds.
  fint GetDeltaTime() const { return deltaTime; }
  /// Simulated seconds.
  fint GetTime() const { return time; }

private:
  friend class Simulation;
  int step = 0;
  fint deltaTime;
  fint time;
};

struct SimulationDebugConfiguration {
  bool profile = false;                     // wrap every update in profiler samples
  bool includeDescriptionInHashes = false;  // collect a readable text of what is hashed
};

class Simulation : public std::enable_shared_from_this<Simulation> {
public:
  Simulation(ISimulationLog& log, ISimulationProfiler& profiler,
             SimulationDebugConfiguration debugConfiguration = {});

  /// Builds and starts the managers. Does nothing when already initialised.
  void Init(const SimulationTemplate& simulationTemplate);
  /// Takes as many whole steps as the time received so far allows.
  void Update(fint realDeltaTime);
  /// Destroys all entities, then all managers. It can be initialised again, even from inside a step.
  void Destroy();

  /// Builds and starts an entity. When a component throws, the entity is destroyed at once.
  SimulationEntity* AddEntity(const EntityTemplate& entityTemplate);
  /// Does nothing for an entity that is destroyed already, or about to be.
  void DestroyEntity(SimulationEntity* entity);
  /// The live entity with this id, or none.
  SimulationEntity* GetEntityById(int entityId) const;
  const std::vector<SimulationEntity*>& GetEntities() const { return entities; }

  /// The first manager that is a T. A missing one is logged, and none is returned.
  template <class T>
  T* GetManager() const {
    for (SimulationManager* manager : managers)
      if (T* found = dynamic_cast<T*>(manager)) return found;
    log.Error("Manager not found: " + std::string(ShortName(T::NAME)));
    return nullptr;
  }

  /// Takes ownership of an object that is not a component (an effect, a card) for the simulation's lifetime,
  /// so that plain pointers to it stay valid.
  template <class T>
  T* Keep(const std::shared_ptr<T>& object) {
    keptObjects.push_back(object);
    return object.get();
  }

  bool Initialized() const { return initialized; }
  int GetStepsPerSecond() const { return stepsPerSecond; }
  /// Time received but not simulated yet.
  fint GetSubstepDeltaTime() const { return substepDeltaTime; }
  const SimulationTime& GetSimulationTime() const { return simulationTime; }
  ISimulationLog& GetLog() const { return log; }
  ISimulationProfiler& GetProfiler() const { return profiler; }
  const SimulationDebugConfiguration& GetDebugConfiguration() const { return debugConfiguration; }

  /// Calls a listener, if there is one. What it throws is logged and goes no further: an error in a view must
  /// not cut a step short, or the two phones desynchronise.
  template <class Listener, class Call>
  void Notify(Listener* listener, Call&& call) const {
    if (listener == nullptr) return;
    try {
      call(*listener);
    } catch (...) {
      LogListenerError();
    }
  }

  /// Like Notify, for a new object that its creator goes on to use: a Destroy from the listener is deferred
  /// until the current manager's update ends.
  template <class Listener, class Call>
  void Announce(Listener* listener, Call&& call) {
    const bool outer = std::exchange(announcing, true);
    Notify(listener, std::forward<Call>(call));
    announcing = outer;
  }

private:
  void StartComponents(SimulationEntity& entity, const EntityTemplate& entityTemplate);
  void UpdateManager(SimulationManager& manager);
  void StoreNewSimulationHash();
  void LogListenerError() const;

  bool initialized = false;
  bool updating = false;          // a manager is being updated
  bool announcing = false;        // Announce is calling a listener
  bool destroyRequested = false;  // by that listener
  int timesDestroyed = 0;
  std::size_t endedManagers = 0;  // during Destroy, counted from the last
  int nextEntityId = 0;
  int stepsPerSecond = 0;
  int stepsBetweenHashes = 0;
  ISimulationListener* simulationListener = nullptr;
  fint substepDeltaTime;
  SimulationTime simulationTime;

  std::vector<SimulationManager*> managers;
  std::vector<SimulationComponentManager*> componentManagers;
  std::vector<SimulationEntity*> entities;  // live ones, in order of creation

  std::vector<std::unique_ptr<SimulationManager>> ownedManagers;
  std::vector<std::unique_ptr<SimulationEntity>> ownedEntities;
  std::vector<std::shared_ptr<const void>> keptObjects;

  ISimulationLog& log;
  ISimulationProfiler& profiler;
  SimulationDebugConfiguration debugConfiguration;
  SimulationHashStream hashStream;
};

template <class T>
T* SimulationComponent::GetManager() const {
  return simulation->GetManager<T>();
}

template <class T>
T* SimulationManager::GetManager() const {
  return simulation->GetManager<T>();
}

inline const SimulationTime& SimulationComponent::GetSimulationTime() const {
  return simulation->GetSimulationTime();
}
inline const SimulationTime& SimulationManager::GetSimulationTime() const {
  return simulation->GetSimulationTime();
}

/// A shared pointer to a component or manager that keeps its simulation alive, for holders outside it.
template <class T>
std::shared_ptr<T> Share(T* object) {
  if (object == nullptr) return nullptr;
  return std::shared_ptr<T>(object->GetSimulation()->shared_from_this(), object);
}

/// Like the above, for other objects that the simulation owns: a power-up, an effect, a card, a player, a
/// deck.
template <class T>
std::shared_ptr<T> Share(Simulation& simulation, T* object) {
  if (object == nullptr) return nullptr;
  return std::shared_ptr<T>(simulation.shared_from_this(), object);
}

/// A profiler sample from here to the end of the block, when profiling is on.
class ProfilerSample {
public:
  ProfilerSample(const Simulation& simulation, std::string_view sampleId)
      : profiler(simulation.GetDebugConfiguration().profile ? &simulation.GetProfiler() : nullptr),
        id(sampleId) {
    if (profiler) profiler->BeginSample(id);
  }
  ~ProfilerSample() {
    if (profiler) profiler->EndSample(id);
  }
  ProfilerSample(const ProfilerSample&) = delete;
  ProfilerSample& operator=(const ProfilerSample&) = delete;

private:
  ISimulationProfiler* profiler;
  std::string_view id;
};

}  // namespace DeterministicSimulation
