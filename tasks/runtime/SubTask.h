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

  /// The body of one run.
  virtual Routine Update() = 0;
  /// Whether a consecutive group resumes it in the same frame when it yields.
  virtual bool AtOnce() const { return false; }

  // Forwarded from the task, for work that does not stop by itself when the routine does.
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

/// One step with its arguments. Writing to an argument that refers to a task parameter is visible to all
/// steps; a literal argument keeps the written value, also for the next run.
class SubTask : public ISubTask {
public:
  SubTask(const StepRow& stepRow, std::vector<SubTaskArgument> stepArguments)
      : row(&stepRow), arguments(std::move(stepArguments)) {}
  /// Creates a step of the class that the row names.
  static std::unique_ptr<SubTask> Make(const StepRow& row, std::vector<SubTaskArgument> arguments);

  Routine Update() override;
  bool AtOnce() const override { return row->atOnce; }
  void Skip() override;
  std::string ToString() const override;

  const std::vector<SubTaskArgument>& GetArguments() const { return arguments; }
  /// Whether the script gave this argument, with or without a value.
  bool HasParameterValue(std::string_view name) const { return Find(name) != nullptr; }

  /// An argument's untyped value. A missing or empty one throws a NullReferenceException.
  Value GetParameterValue(std::string_view name) const;
  /// An argument as a T, parsed from its text if it has another type. Throws an InvalidCastException when
  /// that fails.
  template <class T>
  T GetParameterValue(std::string_view name) const {
    return Read(name, TypeOf<T>()).template Get<T>();
  }
  /// Like GetParameterValue, but returns the default on any error. A record or callback of the wrong type is
  /// a mistake in code, and is logged.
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

  /// The owning task's description, for messages.
  std::string GetOwnerText() const;

  /// Writes an argument; logs an error when the script gave none of that name.
  void SetParameterValue(std::string_view name, const Value& value);
  /// Writes an argument; false when the script gave none of that name.
  bool TrySetParameterValue(std::string_view name, const Value& value);

protected:
  /// The status of the running task, also for the children of iterators. Call it during a step.
  static std::shared_ptr<TaskStatus> GetRunningStatus();

private:
  static void LogMismatch(const Value& value, const Type& wanted, const std::exception& error);
  /// An argument's value, or a NullReferenceException. For an empty value, `ofTask` precedes the task in its
  /// message.
  Value Require(std::string_view name, const std::string& ofTask) const;
  /// Looks up an argument's value; null when the script gave none of that name.
  const Value* Find(std::string_view name) const;
  Value Read(std::string_view name, const Type& type) const;

  const StepRow* row;
  std::vector<SubTaskArgument> arguments;
};

}  // namespace Solvane
