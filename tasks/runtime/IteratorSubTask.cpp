/*
 * Turns lists of arguments into child steps and runs them, one after another or side by side. Both
 * Update methods call CreateSubTasks first, then drive the children's routines themselves, and
 * stop as soon as the run's status is completed. Pause, Resume, Cancel and Skip reach the children
 * through Tell.
 */
#include "tasks/runtime/IteratorSubTask.h"

#include "tasks/runtime/TaskStatus.h"
#include "tasks/runtime/TaskUtils.h"

namespace Solvane {

void IteratorSubTask::CreateSubTasks() {
  subTasks.clear();
  const std::string name = GetParameterValue<std::string>("subTaskName");
  const auto iterators = TaskUtils::SplitNames(GetParameterValue<std::string>("iterators"));
  const auto parameters = GetParameterValue<NamedValues>("parameters");

  const StepRow* row = FindStep(name);
  if (row == nullptr) throw ArgumentException("AbstractIteratorSubTask: type " + name + " not found.");

  OrderedMap<std::vector<Value>> lists;
  for (const std::string& iterator : iterators) {
    const Value* value = parameters.Find(iterator);
    if (value == nullptr) throw KeyNotFoundException(iterator);
    // An iterator that is not a list stays out of lists, so each child gets its value whole. Only
    // the first iterator must be a list.
    if (const auto items = TaskUtils::GetItems(*value)) lists[iterator] = *items;
  }
  const std::vector<Value>* leading = lists.Find(iterators.front());
  if (leading == nullptr) throw InvalidCastException(iterators.front() + " is not a list");

  // The first iterator sets the number of children; shorter lists yield empty values and longer
  // ones are cut. With a = [1, 2, 3], b = [7, 8] and c = 5, the third child gets a = 3, an empty b
  // and c = 5. An empty first list makes no children.
  for (std::size_t i = 0; i < leading->size(); ++i) {
    std::vector<SubTaskArgument> arguments;
    for (const auto& [argument, value] : parameters) {
      const std::vector<Value>* list = lists.Find(argument);
      const bool ended = list != nullptr && i >= list->size();
      arguments.push_back({argument, list == nullptr ? value : ended ? Value() : (*list)[i], ""});
    }
    subTasks.push_back(Make(*row, std::move(arguments)));
  }
}

void IteratorSubTask::Tell(void (ISubTask::*what)()) {
  // All children are told, including those that have not begun or are already done.
  for (const auto& child : subTasks) (child.get()->*what)();
}

// A child that acts at once does all in its first step.

Routine ConsecutiveIteratorSubTask::Update() {
  const auto status = GetRunningStatus();
  CreateSubTasks();
  for (const auto& child : subTasks) {
    // A child that acts at once is advanced a single time and its pause is dropped, so the next
    // child starts in the same frame.
    Routine routine = child->Update();
    while (routine.Advance() && !child->AtOnce()) co_yield Frame{};
    if (status->Completed()) co_return;
  }
}

Routine ConcurrentIteratorSubTask::Update() {
  const auto status = GetRunningStatus();
  CreateSubTasks();
  std::vector<Routine> routines;
  for (const auto& child : subTasks) {
    Routine routine = child->Update();
    // Children that act at once finish here, before any of the others is advanced by the loop
    // below.
    if (child->AtOnce())
      routine.Advance();
    else
      routines.push_back(std::move(routine));
    if (status->Completed()) co_return;
  }
  for (bool waiting = true; waiting;) {
    waiting = false;
    for (Routine& routine : routines) {
      // Finished routines are advanced again in each pass and must then return false, or the loop
      // would not end. The longest child sets the duration: with pauses of 1 and 3 frames, the
      // step waits 3.
      if (routine.Advance()) waiting = true;
      if (status->Completed()) co_return;
    }
    if (waiting) co_yield Frame{};
  }
}

}  // namespace Solvane
