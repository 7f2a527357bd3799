#pragma once

#include <string>
#include <string_view>

#include "simulation/kernel/SimulationTemplate.h"

namespace DeterministicSimulation {

class ISimulationHashStream;
class Simulation;
class SimulationEntity;
class SimulationTime;

/// A part of an entity. Once its entity is destroyed it stays readable with its last values, without an
/// owner.
class SimulationComponent {
public:
  SimulationComponent() = default;
  SimulationComponent(const SimulationComponent&) = delete;
  SimulationComponent& operator=(const SimulationComponent&) = delete;
  virtual ~SimulationComponent() = default;

  /// The owning entity; null before the component is attached and after it is destroyed.
  SimulationEntity* GetEntity() const { return entity; }
  bool Destroyed() const { return entity == nullptr; }

  // Valid from the entity's start on, and still after its destruction, so that an update that destroys it can
  // finish safely.
  Simulation* GetSimulation() const { return simulation; }
  const SimulationTime& GetSimulationTime() const;
  template <class T>
  T* GetManager() const;
  /// The sibling component of a type; null once destroyed.
  template <class T>
  T* GetComponent() const;

  /// The short class name.
  std::string_view GetTypeName() const { return ShortName(name); }
  virtual std::string ToString() const;

  /// Destroys the owning entity, if there is one.
  void DestroySelfEntity();
  void UpdateSimulationHash(ISimulationHashStream& hashStream);
  void LogError(const std::string& message) const;

protected:
  /// Looks up sibling components and managers; all of them exist.
  virtual void OnInitDependencies() {}
  virtual void OnInit(const SimulationParameters*) {}
  virtual void OnDestroy() {}
  virtual void OnUpdateSimulationHash(ISimulationHashStream&) {}

private:
  friend class Simulation;

  Simulation* simulation = nullptr;
  SimulationEntity* entity = nullptr;
  std::string_view name;
};

/// A component with an update in every step.
class SimulationBehavior : public SimulationComponent {
public:
  void Update();

protected:
  virtual void OnUpdate() {}
};

/// Whether an entity or component is neither null nor destroyed. Use it instead of a null check for pointers
/// kept across steps.
template <class T>
bool IsLive(const T* object) {
  return object != nullptr && !object->Destroyed();
}

}  // namespace DeterministicSimulation
