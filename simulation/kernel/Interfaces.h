#pragma once

// What a simulation tells the outside. The creator owns these objects, and they outlive the simulation.

#include <string>
#include <string_view>

namespace DeterministicSimulation {

class SimulationEntity;

class ISimulationListener {
public:
  virtual ~ISimulationListener() = default;
  virtual void EntityAdded(SimulationEntity& entity) = 0;
  /// The entity and its components are still whole.
  virtual void EntityDestroyed(SimulationEntity& entity) = 0;
  virtual void SimulationInitialized() = 0;
  virtual void SimulationHashStored(int step, const std::string& hash,
                                    const std::string& objectsDescription) = 0;
};

class ISimulationLog {
public:
  virtual ~ISimulationLog() = default;
  virtual void Warning(const std::string& message) = 0;
  virtual void Error(const std::string& message) = 0;
};

class ISimulationProfiler {
public:
  virtual ~ISimulationProfiler() = default;
  virtual void BeginSample(std::string_view id) = 0;
  virtual void EndSample(std::string_view id) = 0;
};

}  // namespace DeterministicSimulation
