/*
 * Checks the records of triggers and links them to their locks. Add collects the triggers in the
 * mapper, while MapLock puts locks into LockSettings at once, so those stay if a later record
 * throws.
 */
#include "tasks/triggers/TaskTriggersSettingsParser.h"

namespace Solvane {

namespace {

/// The stored lock with this id, or a new one without conditions: a reference may come before its definition.
std::shared_ptr<Lock> FindOrAddLock(int id) {
  LockSettings& locks = LockSettings::Instance();
  if (locks.HasLock(id)) return locks.GetLock(id);
  const auto lock = std::make_shared<Lock>(id);
  locks.AddLock(lock);
  return lock;
}

}  // namespace

void TaskTriggersMapper::Add(TaskTriggerDefinition trigger, const MultipleUnlockDto* lock) {
  if (trigger.name.empty()) throw ArgumentException("A taskTrigger has no name");
  if (triggers.Find(trigger.name) != nullptr) throw DuplicateKeyException(trigger.name);
  if (lock != nullptr) trigger.lock = MapLock(*lock);
  triggers[trigger.name] = std::make_shared<TaskTriggerDefinition>(trigger);
}

std::shared_ptr<Lock> TaskTriggersMapper::MapLock(const MultipleUnlockDto& record) {
  // A reference uses only the id and ignores conditions in its own record. If lock 7 is referred
  // to first, the empty lock made here is the object that its definition fills later.
  if (record.idRef >= 1) return FindOrAddLock(record.idRef);
  // PublicId may be defined repeatedly, and the conditions of each definition add up on one lock.
  if (record.id != Lock::PublicId && !locksIds.insert(record.id).second)
    throw ArgumentException("Duplicated Lock with id " + std::to_string(record.id));
  const auto lock = FindOrAddLock(record.id);
  for (const IUnlockDto* condition : record.GetUnlockDefinitionsDtos())
    lock->AddUnlockCondition(condition->GetUnlockDefinition());
  return lock;
}

}  // namespace Solvane
