#pragma once

// Reads the file of triggers and locks (docs/triggers.md) into TaskTriggersSettings and LockSettings. T is
// the record of a <lock>, and so decides which conditions the file may name.

#include <set>

#include "foundation/xml/XmlSerializer.h"
#include "tasks/locks/UnlockConditions.h"
#include "tasks/triggers/BaseXmlParser.h"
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
  /// The triggers that were added.
  const TaskTriggersSettings::Definitions& GetTriggers() const { return triggers; }

private:
  std::shared_ptr<Lock> MapLock(const MultipleUnlockDto& record);

  TaskTriggersSettings::Definitions triggers;
  std::set<int> locksIds;  // defined so far
};

template <std::derived_from<MultipleUnlockDto> T>
class TaskTriggersSettingsParser : public BaseXmlParser {
public:
  /// The resource without its extension: "Data/task-triggers-config".
  explicit TaskTriggersSettingsParser(std::string resource)
      : BaseXmlParser("TaskTriggersSettingsParser"), path(std::move(resource)) {}

  /// Reads the file, one trigger a frame, and installs all triggers at the end. Every fault throws.
  Routine Parse() {
    LoadFromResources(path, ".xml");
    co_yield Frame{};
    const auto config = Deserialize<TaskTriggersConfigDto<T>>();
    co_yield Frame{};
    totalObjects = int(config->taskTriggers.size());
    co_yield Frame{};
    for (const auto& record : config->taskTriggers) {
      mapper.Add(record, record.lockRecord.get());
      co_yield Frame{};
    }
    TaskTriggersSettings::Instance().Merge(mapper.GetTriggers());
  }

  /// How many triggers have been read.
  int GetNumObjects() const { return int(mapper.GetTriggers().size()); }
  /// How many triggers the file has; 0 until that is known.
  int GetTotalObjects() const { return totalObjects; }

private:
  std::string path;
  TaskTriggersMapper mapper;
  int totalObjects = 0;
};

}  // namespace Solvane
