#pragma once

// Reads the file of triggers and locks (docs/triggers.md) into TaskTriggersSettings and LockSettings. T is
// the record of a <lock>, and so decides which conditions the file may name.

#include <set>

#include "foundation/xml/XmlSerializer.h"
#include "tasks/locks/UnlockConditions.h"
#include "tasks/triggers/BaseSettingsParser.h"
#include "tasks/triggers/TaskTriggersSettings.h"

namespace Solvane {

/// A <taskTrigger>: the trigger's own values, whose defaults stand for absent attributes, and its <lock>.
template <class T>
struct TaskTriggerDefinitionDto : TaskTriggerDefinition {
  static void Describe(Class<TaskTriggerDefinitionDto>& c) {
    using Self = TaskTriggerDefinitionDto;
    c.template Field<&Self::name>("Name").With(XmlAttributeAttribute("name"));
    c.template Field<&Self::taskName>("TaskName").With(XmlAttributeAttribute("taskName"));
    c.template Field<&Self::priority>("Priority").With(XmlAttributeAttribute("priority"));
    c.template Field<&Self::ignorable>("Ignorable").With(XmlAttributeAttribute("ignorable"));
    c.template Field<&Self::onlyOnce>("OnlyOnce").With(XmlAttributeAttribute("onlyOnce"));
    c.template Field<&Self::lockRecord>("Lock").With(XmlElementAttribute("lock"));
  }

  std::shared_ptr<T> lockRecord;
};

/// The root element.
template <class T>
struct TaskTriggersConfigDto {
  static void Describe(Class<TaskTriggersConfigDto>& c) {
    c.template Field<&TaskTriggersConfigDto::taskTriggers>("TaskTriggers");
    c.With(XmlArrayAttribute("taskTriggers")).With(XmlArrayItemAttribute("taskTrigger"));
  }

  std::vector<TaskTriggerDefinitionDto<T>> taskTriggers;
};

/// Turns the records of one file into triggers, and registers their locks.
class TaskTriggersMapper {
public:
  /// Adds a trigger with its lock, which may be null. A missing or repeated name or lock id throws.
  void Add(TaskTriggerDefinition trigger, const MultipleUnlockDto* lock);
  const TaskTriggersSettings::Definitions& GetTriggers() const { return triggers; }

private:
  std::shared_ptr<Lock> MapLock(const MultipleUnlockDto& record);

  TaskTriggersSettings::Definitions triggers;
  std::set<int> locksIds;  // defined so far
};

/// Maps one trigger a frame, and installs them all at the end.
template <std::derived_from<MultipleUnlockDto> T>
class TaskTriggersSettingsParser final : public BaseSettingsParser<TaskTriggersConfigDto<T>> {
public:
  /// Takes the resource's path without its extension: "Data/task-triggers-config".
  explicit TaskTriggersSettingsParser(std::string resource)
      : BaseSettingsParser<TaskTriggersConfigDto<T>>("TaskTriggersSettingsParser", std::move(resource)) {}

private:
  Routine Map(std::shared_ptr<TaskTriggersConfigDto<T>> config) override {
    this->totalObjects = int(config->taskTriggers.size());
    co_yield Frame{};
    TaskTriggersMapper mapper;
    for (const auto& record : config->taskTriggers) {
      mapper.Add(record, record.lockRecord.get());
      ++this->numObjects;
      co_yield Frame{};
    }
    TaskTriggersSettings::Instance().Merge(mapper.GetTriggers());
  }
};

}  // namespace Solvane
