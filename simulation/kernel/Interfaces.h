#pragma once

// The listener, log and profiler of a simulation. Its creator owns them, and they outlive it.

#include <string>
#include <string_view>

namespace DeterministicSimulation {

class SimulationEntity;

class ISimulationListener {
public:
  virtual ~ISimulationListener() = default;
  virtual void EntityAdded(SimulationEntity& entity) = 0;
  /// Called while the entity and its components are still intact.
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
