#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/singletons/Singleton.h"

namespace Solvane {

/// One condition of a lock, with its values. The checker registered under its name evaluates it.
class IUnlockDefinition {
public:
  virtual ~IUnlockDefinition() = default;
  /// The name of the condition's checker, and of its element in the settings file.
  virtual std::string GetName() const = 0;
  /// The condition's values as text, for diagnostics.
  virtual std::string GetParamsStr() const = 0;
};

/// Conditions that must all hold before something may happen. A lock without any is closed.
class Lock {
public:
  using Conditions = std::vector<std::shared_ptr<const IUnlockDefinition>>;

  /// The id of a lock that cannot be referred to.
  static constexpr int PublicId = -1;

  explicit Lock(int lockId) : id(lockId) {}

  int GetId() const { return id; }
  /// The conditions, in the order in which they are evaluated.
  const Conditions& GetUnlockDefinitions() const { return unlockDefinitions; }
  void AddUnlockCondition(std::shared_ptr<const IUnlockDefinition> condition) {
    unlockDefinitions.push_back(std::move(condition));
  }

  /// The conditions of one class, in order.
  template <class T>
  std::vector<const T*> GetUnlockConditions() const {
    std::vector<const T*> found;
    for (const auto& condition : unlockDefinitions)
      if (const auto* typed = dynamic_cast<const T*>(condition.get())) found.push_back(typed);
    return found;
  }
  /// The first condition of a class, or null.
  template <class T>
  const T* GetUnlockCondition() const {
    const auto found = GetUnlockConditions<T>();
    return found.empty() ? nullptr : found.front();
  }

  std::string ToString() const;

private:
  int id;
  Conditions unlockDefinitions;
};

/// The locks that have an id. All who refer to an id share one lock.
class LockSettings final : public Singleton<LockSettings> {
public:
  /// The lock with this id; a missing one raises a KeyNotFoundException.
  std::shared_ptr<Lock> GetLock(int id) const;
  bool HasLock(int id) const { return locks.contains(id); }
  /// Stores a lock, unless its id is Lock::PublicId. An id that is taken raises a DuplicateKeyException.
  void AddLock(const std::shared_ptr<Lock>& lockObject);
  void Clear() { locks.clear(); }

private:
  std::map<int, std::shared_ptr<Lock>> locks;
};

}  // namespace Solvane
