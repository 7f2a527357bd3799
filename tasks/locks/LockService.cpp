/*
 * Sends each condition of a lock to the checker stored under the condition's name. ValidateLock
 * turns the answer of CheckLock into an exception, and CheckLock puts the conditions to
 * CheckCondition one by one. Checkers must be added before a lock with their kind of condition is
 * evaluated.
 */
#include "tasks/locks/LockService.h"

#include <algorithm>

namespace Solvane {

void LockService::AddChecker(std::string_view name, std::shared_ptr<const IUnlockChecker> checker) {
  // A later checker under a taken name is dropped without an error, so the same set may be added
  // repeatedly.
  if (checkers.Find(name) == nullptr) checkers[name] = std::move(checker);
}

void LockService::AddCheckers(const Checkers& more) {
  for (const auto& [name, checker] : more) AddChecker(name, checker);
}

bool LockService::CheckCondition(const IUnlockDefinition& definition,
                                 const IOperationContext* context) const {
  const auto* checker = checkers.Find(definition.GetName());
  if (checker == nullptr)
    throw KeyNotFoundException("Unlock checker " + definition.GetName() + " does not exists");
  return (*checker)->CheckCondition(definition, context);
}

bool LockService::CheckLock(const Lock* lockObject, const IOperationContext* context) const {
  if (lockObject == nullptr) return true;
  const Lock::Conditions& conditions = lockObject->GetUnlockDefinitions();
  // The test for emptiness is needed because all_of is true for an empty range. The first failing
  // condition ends the search, so later checkers are not called.
  return !conditions.empty() && std::ranges::all_of(conditions, [&](const auto& condition) {
    return CheckCondition(*condition, context);
  });
}

void LockService::ValidateLock(const Lock* lockObject, const Value& obj, const Value& action,
                               const IOperationContext* context) const {
  if (!CheckLock(lockObject, context))
    throw InvalidOperationException("Can not execute " + action.ToString() + " on " + obj.ToString() +
                                    " because is locked by " + lockObject->ToString());
}

}  // namespace Solvane
