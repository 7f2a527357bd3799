#pragma once

// The two conditions that need nothing of the game, and the record of a <lock> that may hold them.

#include "tasks/locks/LockService.h"
#include "tasks/locks/UnlockDto.h"

namespace Solvane {

/// Holds when the device meets every minimum that is given.
struct DeviceUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "device";
  static void Describe(Class<DeviceUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override;

  Optional<int> systemMemory, graphicsMemory;  // megabytes
  Optional<int> maxTextureSize;                // pixels
  Optional<int> processorCount;
  Optional<int> processorFrequency;  // megahertz
};
using DeviceUnlockDto = UnlockDto<DeviceUnlockDefinition>;

class DeviceUnlockChecker final : public UnlockChecker<DeviceUnlockDefinition> {
  bool CheckCondition(const DeviceUnlockDefinition& definition, const IOperationContext*) const override;
};

/// Holds when a trigger has run exactly so often, and always when no count is given.
struct TaskTriggerIdUnlockDefinition : IUnlockDefinition {
  static constexpr const char* NAME = "taskTriggerId";
  static void Describe(Class<TaskTriggerIdUnlockDefinition>& c);

  std::string GetName() const override { return NAME; }
  std::string GetParamsStr() const override;

  std::string taskTriggerId;
  Optional<int> isEquals;
};
using TaskTriggerIdUnlockDto = UnlockDto<TaskTriggerIdUnlockDefinition>;

class TaskTriggerIdUnlockChecker final : public UnlockChecker<TaskTriggerIdUnlockDefinition> {
  bool CheckCondition(const TaskTriggerIdUnlockDefinition& definition,
                      const IOperationContext*) const override;
};

/// A <lock> of the settings file. A derived class adds kinds of condition: a list and a checker for each.
class MultipleUnlockDto {
public:
  using Records = std::vector<const IUnlockDto*>;

  /// Registers the checkers of its conditions, so that every lock that was read can be evaluated.
  explicit MultipleUnlockDto(int referredId = 0);
  virtual ~MultipleUnlockDto() = default;
  static void Describe(Class<MultipleUnlockDto>& c);

  /// The conditions' records in the order of evaluation: grouped by kind, then as in the file.
  virtual Records GetUnlockDefinitionsDtos() const;

  std::vector<DeviceUnlockDto> deviceUnlockConditions;
  std::vector<TaskTriggerIdUnlockDto> taskTriggerIDUnlockConditions;
  int id = Lock::PublicId;
  int idRef;  // from 1 on, the element only stands for the lock with that id

protected:
  /// The records of several lists, one list after the other.
  template <class... Lists>
  static Records Join(Records records, const Lists&... lists) {
    const auto append = [&](const auto& list) {
      for (const IUnlockDto& record : list) records.push_back(&record);
    };
    (append(lists), ...);
    return records;
  }
};

}  // namespace Solvane
