#pragma once

// Evaluates locks. It knows no conditions itself: each kind has a checker, registered under its name. What a
// checker throws reaches the caller. A context may be null everywhere.

#include "tasks/locks/Lock.h"
#include "tasks/locks/OperationContext.h"

namespace Solvane {

class IUnlockChecker {
public:
  virtual ~IUnlockChecker() = default;
  virtual bool CheckCondition(const IUnlockDefinition& definition,
                              const IOperationContext* context) const = 0;
};

/// The base of the checker for definitions of the class T; any other raises an InvalidCastException.
template <class T>
class UnlockChecker : public IUnlockChecker {
public:
  virtual bool CheckCondition(const T& definition, const IOperationContext* context) const = 0;

private:
  bool CheckCondition(const IUnlockDefinition& definition, const IOperationContext* context) const final {
    const auto* typed = dynamic_cast<const T*>(&definition);
    if (typed == nullptr) throw InvalidCastException("The checker does not fit " + definition.GetName());
    return CheckCondition(*typed, context);
  }
};

class LockService final : public Singleton<LockService> {
public:
  using Checkers = OrderedMap<std::shared_ptr<const IUnlockChecker>>;

  /// Registers the checker of a kind of condition. The first one under a name stays.
  void AddChecker(std::string_view name, std::shared_ptr<const IUnlockChecker> checker);
  void AddCheckers(const Checkers& more);

  /// Whether one condition holds; a name without a checker raises a KeyNotFoundException.
  bool CheckCondition(const IUnlockDefinition& definition, const IOperationContext* context) const;
  /// Whether a lock is open. A null lock is open, and one without conditions is closed.
  bool CheckLock(const Lock* lockObject, const IOperationContext* context = nullptr) const;
  /// Raises an InvalidOperationException that names the object and the action when the lock is closed.
  void ValidateLock(const Lock* lockObject, const Value& obj, const Value& action,
                    const IOperationContext* context = nullptr) const;

private:
  Checkers checkers;
};

}  // namespace Solvane
