/*
 * Connects a component to the services that run it: a change of its enabled flag goes to the
 * Lifecycle, its routines to the RoutineScheduler. Whether it is active depends on its own flag
 * and on its node.
 */
#include "engine/scene/Component.h"

#include <typeinfo>

#include "engine/registry/Type.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Log.h"
#include "engine/scene/RoutineScheduler.h"

namespace GantryEngine {

Component::Component() {
  static std::uint64_t made = 0;
  // Numbers start at 1 and follow the order of construction.
  number = ++made;
}

Component::~Component() = default;

Transform& Component::GetTransform() const { return node->GetTransform(); }

void Component::SetEnabled(bool value) {
  if (enabled == value) return;
  enabled = value;
  // Before creation just the flag changes, and the lifecycle is not told.
  if (created) GetService<Lifecycle>().Refresh(*this);
}

bool Component::ActiveAndEnabled() const { return enabled && node->ActiveInScene(); }

std::string Component::ToString() const {
  const Type* type = RegisteredClass(typeid(*this));
  return type == nullptr ? node->GetName() : node->GetName() + " (" + type->name + ")";
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (ending || !node->ActiveInScene()) {
    GetLog().Error("A routine cannot start on " + ToString() + ", which is not active");
    return {};
  }
  hasRoutines = true;
  return GetService<RoutineScheduler>().Start(*this, std::move(routine));
}

void Component::StopRoutine(const RoutineHandle& routine) { GetService<RoutineScheduler>().Stop(routine); }

void Component::StopAllRoutines() {
  // The flag is cleared first; a component that has started no routine since the last call skips
  // the scheduler.
  if (!std::exchange(hasRoutines, false)) return;
  GetService<RoutineScheduler>().StopAll(*this);
}

}  // namespace GantryEngine
