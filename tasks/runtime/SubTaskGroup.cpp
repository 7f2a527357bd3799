/*
 * Runs a group of steps as one routine that advances the routines of its children. Each group
 * tests its condition once per run, yields when a frame must pass, and returns as soon as the task
 * has completed. The owner must be set before Update, since it supplies both the condition's
 * parameter and the status.
 */
#include "tasks/runtime/SubTaskGroup.h"

#include "tasks/runtime/TaskContainer.h"

namespace Solvane {

void SubTaskGroup::SetOwner(TaskContainer* value) {
  ISubTask::SetOwner(value);
  for (const auto& child : children) child->SetOwner(value);
}

void SubTaskGroup::Tell(void (ISubTask::*what)()) {
  for (const auto& child : children) (child.get()->*what)();
}

std::string SubTaskGroup::ToString() const { return current == nullptr ? "" : current->ToString(); }

bool SubTaskGroup::CanExecute() const {
  const std::string& parameter = definition->conditionalParamName;
  // The comparison flips the parameter when negated: true with conditionalNegated set gives false.
  return parameter.empty() ||
         GetOwner()->GetStatus()->GetParameterValue<bool>(parameter) != definition->conditionalNegated;
}

Routine ConsecutiveSubTaskGroup::Update() {
  current = nullptr;
  if (!CanExecute()) co_return;
  const auto status = GetOwner()->GetStatus();
  for (const auto& child : children) {
    current = child.get();
    Routine routine = child->Update();
    while (routine.Advance()) {
      if (status->Completed()) co_return;
      if (!child->AtOnce()) co_yield Frame{};
    }
    if (status->Completed()) co_return;
  }
  // An early return leaves the child set, for ToString and Cancel.
  current = nullptr;
}

void ConsecutiveSubTaskGroup::Cancel() {
  if (current != nullptr) current->Cancel();
}

Routine ConcurrentSubTaskGroup::Update() {
  if (!CanExecute()) co_return;
  const auto status = GetOwner()->GetStatus();
  std::vector<Routine> routines;
  for (const auto& child : children) routines.push_back(child->Update());
  for (bool waiting = true; waiting;) {
    waiting = false;
    for (std::size_t i = 0; i < children.size(); ++i) {
      current = children[i].get();
      // Ended routines are advanced again while others wait, and must keep returning false.
      if (routines[i].Advance()) waiting = true;
      if (status->Completed()) co_return;
    }
    if (waiting) co_yield Frame{};
  }
}

}  // namespace Solvane
