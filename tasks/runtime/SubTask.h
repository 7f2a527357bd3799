#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "tasks/runtime/StepRow.h"
#include "tasks/script/TaskDefinition.h"

namespace Solvane {

class TaskContainer;
class TaskStatus;

/// A part of a scripted task: a step, or a group of them. The task owns it and runs it again and again.
class ISubTask {
public:
  virtual ~ISubTask() = default;

  /// One run of it.
  virtual Routine Update() = 0;
  /// Whether a consecutive group goes on with it in the same frame when it pauses.
  virtual bool AtOnce() const { return false; }

  // What the task is told, for all that doesn't end by itself when the routine does.
  virtual void Pause() {}
  virtual void Resume() {}
  virtual void Cancel() {}
  virtual void Skip() {}

  /// For messages: the step that runs, or ran last.
  virtual std::string ToString() const = 0;

  /// The task; null for the children of iterators.
  TaskContainer* GetOwner() const { return owner; }
  virtual void SetOwner(TaskContainer* value) { owner = value; }

private:
  TaskContainer* owner = nullptr;
};

/// One step with its arguments. What it writes into one that stands for a parameter of the task is seen by
/// all others; a value of its own stays with it, also for the next run.
class SubTask : public ISubTask {
public:
  SubTask(const StepRow& stepRow, std::vector<SubTaskArgument> stepArguments)
      : row(&stepRow), arguments(std::move(stepArguments)) {}
  /// Of the class that the row names.
  static std::unique_ptr<SubTask> Make(const StepRow& row, std::vector<SubTaskArgument> arguments);

  Routine Update() override;
  bool AtOnce() const override { return row->atOnce; }
  void Skip() override;
  std::string ToString() const override;

  const std::vector<SubTaskArgument>& GetArguments() const { return arguments; }
  /// Whether the script gave it, be it with a value or without.
  bool HasParameterValue(std::string_view name) const { return Find(name) != nullptr; }

  /// As it is. One that is missing or none raises a NullReferenceException.
  Value GetParameterValue(std::string_view name) const;
  /// As a T, which is read from the value's text if the value isn't one. Raises an InvalidCastException when
  /// that fails, too.
  template <class T>
  T GetParameterValue(std::string_view name) const {
    return Read(name, TypeOf<T>()).template Get<T>();
  }
  /// The default in place of any error. A record or callback of another type is a mistake in code, and is
  /// logged.
  template <class T>
  T TryGetParameterValue(std::string_view name, T defaultValue = {}) const {
    const Value* value = Find(name);
    if (value == nullptr || !value->HasValue()) return defaultValue;
    try {
      return GetParameterValue<T>(name);
    } catch (const std::exception& error) {
      LogMismatch(*value, TypeOf<T>(), error);
      return defaultValue;
    }
  }
  /// Whether GetParameterValue would give a T.
  template <class T>
  bool CheckType(std::string_view name) const {
    try {
      static_cast<void>(GetParameterValue<T>(name));
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }

  /// The task's, for messages.
  std::string GetOwnerText() const;

  /// Logs an error when the script gave none of that name.
  void SetParameterValue(std::string_view name, const Value& value);
  /// False when the script gave none of that name.
  bool TrySetParameterValue(std::string_view name, const Value& value);

protected:
  /// The run of the task whose step this is, also for the children of iterators. Call it during a step.
  static std::shared_ptr<TaskStatus> GetRunningStatus();

private:
  static void LogMismatch(const Value& value, const Type& wanted, const std::exception& error);
  /// The value, or a NullReferenceException whose text for a value of none names the task after `ofTask`.
  Value Require(std::string_view name, const std::string& ofTask) const;
  /// Where the value is; null when the script gave none of that name.
  const Value* Find(std::string_view name) const;
  Value Read(std::string_view name, const Type& type) const;

  const StepRow* row;
  std::vector<SubTaskArgument> arguments;
};

}  // namespace Solvane
