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

  /// None once destroyed, and before the component is attached.
  SimulationEntity* GetEntity() const { return entity; }
  bool Destroyed() const { return entity == nullptr; }

  // From the entity's start on. They stay after its end, so that an update in which it ends runs on safely.
  Simulation* GetSimulation() const { return simulation; }
  const SimulationTime& GetSimulationTime() const;
  template <class T>
  T* GetManager() const;
  /// None once destroyed.
  template <class T>
  T* GetComponent() const;

  /// The short class name.
  std::string_view GetTypeName() const { return ShortName(name); }
  virtual std::string ToString() const;

  /// Does nothing when not attached.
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

/// Whether an entity or component is there and not destroyed. A reference that is kept across steps is asked
/// this, not whether it is null.
template <class T>
bool IsLive(const T* object) {
  return object != nullptr && !object->Destroyed();
}

}  // namespace DeterministicSimulation
