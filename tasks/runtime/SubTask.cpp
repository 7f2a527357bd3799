/*
 * Runs the single steps of scripted tasks and gives them typed access to their arguments. A static
 * table, filled by AddSteps and searched by FindStep, maps full step names to rows of functions,
 * and a step calls through its row. A read goes through Find, which follows a reference into the
 * owning task's parameters, then Require, which rejects missing and empty values, and for a typed
 * read Fit, which converts. The owner must therefore be set before a referring argument is used.
 */
#include "tasks/runtime/SubTask.h"

#include <map>

#include "engine/registry/Conversion.h"
#include "engine/scene/Log.h"
#include "tasks/runtime/TaskContainer.h"
#include "tasks/runtime/TaskManager.h"
#include "tasks/script/TypeResolverMapper.h"

namespace Solvane {

namespace {

// Built on the first call, so rows can be added while other globals are still being initialized.
// Map entries don't move, so pointers to rows stay valid as more are added.
std::map<std::string, StepRow, std::less<>>& Steps() {
  static std::map<std::string, StepRow, std::less<>> steps;
  return steps;
}

// The yield makes the step count as unfinished once, so a consecutive group waits a frame after it
// unless the row is marked atOnce. The step must outlive the routine, which holds it by reference.
Routine Act(SubTask& step, void (*act)(SubTask&)) {
  act(step);
  co_yield Frame{};
}

Routine PassOver() { co_yield Frame{}; }

/// The value if it is of the type, or what its text means for that type.
Value Fit(const Value& value, const Type& type) {
  // Only the inner type matters from here on: an optional int is handled as an int.
  if (type.kind == Kind::Optional || type.kind == Kind::Reference) return Fit(value, type.item());
  if (type.kind == Kind::Any || value.As(type) != nullptr) return value;
  const Kind given = value.GetType()->kind;
  // As has failed by now, so two callbacks or two classes really differ, and throwing names the
  // reason instead of trying to parse text. A struct target goes on to the mapper.
  if (given == Kind::Callback && type.kind == Kind::Callback)
    throw InvalidCastException("the signatures differ");
  if (given == Kind::Class && type.kind == Kind::Class && !type.isStruct)
    throw InvalidCastException("it is not described as extending that class");
  if (type.kind == Kind::List && given == Kind::List) return Convert(value, type);
  return MapperFactory::Get<TypeResolverMapper>()->Map(type, value.ToString());
}

}  // namespace

void AddSteps(const std::string& nameSpace, std::span<const StepRow> rows) {
  for (const StepRow& row : rows) {
    const auto [place, isNew] = Steps().emplace(nameSpace + "." + std::string(row.name), row);
    if (!isNew) throw DuplicateKeyException(place->first);
    // The stored row takes the full name, so messages show "A.B.Move" for the row "Move" in "A.B".
    place->second.name = place->first;
  }
}

const StepRow* FindStep(std::string_view name) {
  const auto place = Steps().find(name);
  return place == Steps().end() ? nullptr : &place->second;
}

std::unique_ptr<SubTask> SubTask::Make(const StepRow& row, std::vector<SubTaskArgument> arguments) {
  if (row.make != nullptr) return row.make(row, std::move(arguments));
  return std::make_unique<SubTask>(row, std::move(arguments));
}

Routine SubTask::Update() {
  // Asked at every run, not once when the task is built.
  if (row->enabled != nullptr && !row->enabled()) return PassOver();
  // A row without act must have run, which is called without a check.
  return row->act != nullptr ? Act(*this, row->act) : row->run(*this);
}

void SubTask::Skip() {
  if (row->skip != nullptr) row->skip(*this);
}

std::string SubTask::ToString() const { return "[AbstractSubTask--> Name: " + std::string(row->name); }

std::string SubTask::GetOwnerText() const { return GetOwner() == nullptr ? "" : GetOwner()->ToString(); }

// The result points at the stored value itself, so TrySetParameterValue can write through it. The
// first match wins.
const Value* SubTask::Find(std::string_view name) const {
  for (const SubTaskArgument& argument : arguments) {
    if (argument.name != name) continue;
    if (argument.reference.empty()) return &argument.value;
    return GetOwner()->GetStatus()->GetParameters().Find(argument.reference);
  }
  return nullptr;
}

std::shared_ptr<TaskStatus> SubTask::GetRunningStatus() {
  return TaskManager::Instance()->GetRunningTask()->GetStatus();
}

Value SubTask::GetParameterValue(std::string_view name) const { return Require(name, "for task"); }

Value SubTask::Require(std::string_view name, const std::string& ofTask) const {
  const Value* value = Find(name);
  if (value != nullptr && value->HasValue()) return *value;
  throw NullReferenceException(
      (value == nullptr ? "There is no parameter with the key [" : "No value for parameter with key [") +
      std::string(name) + "] asked by subtask [" + ToString() + "] " +
      (value == nullptr ? "for task" : ofTask) + ": [" + GetOwnerText() + "]");
}

// Only a callback given for a callback, or a class given for an optional class, is logged. Text
// that doesn't parse as a number, for example, yields the default silently.
void SubTask::LogMismatch(const Value& value, const Type& wanted, const std::exception& error) {
  const Kind given = value.GetType()->kind;
  const bool wantsRecord = wanted.kind == Kind::Optional && wanted.item().kind == Kind::Class;
  if (given == Kind::Callback ? wanted.kind == Kind::Callback : given == Kind::Class && wantsRecord)
    GetLog().Error(error.what());
}

Value SubTask::Read(std::string_view name, const Type& type) const {
  // Stays outside the try block so that a missing value remains a NullReferenceException; failures
  // in Fit become InvalidCastExceptions.
  const Value value = Require(name, "on Task");
  try {
    return Fit(value, type);
  } catch (const std::exception& error) {
    throw InvalidCastException(
        "The T Type [" + type.GetText() + "] provided by the client mismatch with the object Type [" +
        value.GetType()->GetText() + "] for the parameter with name: [" + std::string(name) +
        "] asked by subtask [" + ToString() + "]  - Error-> " + error.what());
  }
}

void SubTask::SetParameterValue(std::string_view name, const Value& value) {
  if (!TrySetParameterValue(name, value))
    GetLog().Error("There is no parameter with the name: [" + std::string(name) +
                   "] into parameter list of subtask: [" + ToString() + "] for task: [" + GetOwnerText() +
                   "]");
}

bool SubTask::TrySetParameterValue(std::string_view name, const Value& value) {
  const Value* place = Find(name);
  if (place == nullptr) return false;
  *const_cast<Value*>(place) = value;
  return true;
}

}  // namespace Solvane
