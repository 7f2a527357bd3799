/*
 * Describes locks as text and keeps the shared ones by id, refusing a second lock under the same
 * id.
 */
#include "tasks/locks/Lock.h"

#include "base/Exceptions.h"

namespace Solvane {

std::string Lock::ToString() const {
  return "[Lock: Id=" + std::to_string(id) +
         ", UnlockConditionsLength=" + std::to_string(unlockDefinitions.size()) + "]";
}

std::shared_ptr<Lock> LockSettings::GetLock(int id) const {
  if (!HasLock(id)) throw KeyNotFoundException("There is no lock with id " + std::to_string(id));
  return locks.at(id);
}

void LockSettings::AddLock(const std::shared_ptr<Lock>& lockObject) {
  const int id = lockObject->GetId();
  // Public locks are skipped before the insertion, so many can be added; emplace leaves a stored
  // lock untouched.
  if (id != Lock::PublicId && !locks.emplace(id, lockObject).second)
    throw DuplicateKeyException(std::to_string(id));
}

}  // namespace Solvane
