#pragma once

// Descriptions from which a simulation creates its managers, and an entity its components. One description
// may serve many times.
//
// Every manager and component class declares its dotted name, which log lines, hashes and look-ups show:
//   static constexpr std::string_view NAME = "DeterministicSimulation.World";

#include <memory>
#include <string_view>
#include <vector>

#include "base/Exceptions.h"

namespace DeterministicSimulation {

class ISimulationListener;
class SimulationComponent;
class SimulationManager;

/// The base of all records that managers and components are initialised with.
struct SimulationParameters {
  virtual ~SimulationParameters() = default;
};
using ParametersPointer = std::shared_ptr<const SimulationParameters>;

/// Downcasts parameters to the expected record; null or another type throws an InvalidCastException.
template <class T>
const T& ParametersAs(const SimulationParameters* parameters) {
  if (const T* record = dynamic_cast<const T*>(parameters)) return *record;
  throw Solvane::InvalidCastException("Parameters of another class than expected");
}

struct SimulationTemplate {
  struct ManagerTemplate {
    std::unique_ptr<SimulationManager> (*create)();
    std::string_view name;
    ParametersPointer parameters;
  };

  int stepsPerSecond = 20;
  int stepsBetweenHashes = 20;  // 0 or less: no hashes
  ISimulationListener* simulationListener = nullptr;
  std::vector<ManagerTemplate> managerTemplates;  // the order of creation, updates and hashing

  template <class T>
  void AddManager(ParametersPointer parameters = nullptr) {
    managerTemplates.push_back({[]() -> std::unique_ptr<SimulationManager> { return std::make_unique<T>(); },
                                T::NAME, std::move(parameters)});
  }
};

struct EntityTemplate {
  struct ComponentTemplate {
    std::unique_ptr<SimulationComponent> (*create)();
    std::string_view name;
    ParametersPointer parameters;
  };

  std::vector<ComponentTemplate> componentTemplates;

  template <class T>
  void AddComponent(ParametersPointer parameters = nullptr) {
    componentTemplates.push_back(
        {[]() -> std::unique_ptr<SimulationComponent> { return std::make_unique<T>(); }, T::NAME,
         std::move(parameters)});
  }
};

/// The last part of a dotted name: "World" of "DeterministicSimulation.World".
constexpr std::string_view ShortName(std::string_view name) { return name.substr(name.rfind('.') + 1); }

}  // namespace DeterministicSimulation
