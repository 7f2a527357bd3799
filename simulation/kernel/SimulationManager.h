#pragma once

#include <string>
#include <string_view>

#include "simulation/kernel/SimulationTemplate.h"

namespace DeterministicSimulation {

class ISimulationHashStream;
class Simulation;
class SimulationComponent;
class SimulationTime;

/// The rules of one concern, updated once a step in the template's order.
class SimulationManager {
public:
  SimulationManager() = default;
  SimulationManager(const SimulationManager&) = delete;
  SimulationManager& operator=(const SimulationManager&) = delete;
  virtual ~SimulationManager() = default;

  /// The simulation; null before its start. It stays set afterwards, so that a manager may destroy its
  /// simulation and finish its update.
  Simulation* GetSimulation() const { return simulation; }
  const SimulationTime& GetSimulationTime() const;
  template <class T>
  T* GetManager() const;

  /// The short class name; ToString gives the dotted one.
  std::string_view GetTypeName() const { return ShortName(name); }
  std::string ToString() const { return std::string(name); }

  void LogError(const std::string& message) const;

protected:
  /// Looks up other managers; all of them exist.
  virtual void OnInitDependencies() {}
  virtual void OnInit(const SimulationParameters*) {}
  virtual void OnDestroy() {}
  virtual void OnUpdate() {}
  virtual void OnUpdateSimulationHash(ISimulationHashStream&) {}

private:
  friend class Simulation;

  void Update();

  Simulation* simulation = nullptr;
  std::string_view name;
};

/// A manager that is notified when any component is added or removed.
class SimulationComponentManager : public SimulationManager {
protected:
  virtual void OnComponentAdded(SimulationComponent&) {}
  virtual void OnComponentRemoved(SimulationComponent&) {}

private:
  friend class Simulation;
};

}  // namespace DeterministicSimulation
