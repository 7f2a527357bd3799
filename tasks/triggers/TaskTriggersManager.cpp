/*
 * Carries the service's events through to running tasks. A check that finds a trigger reaches
 * ExecuteCurrentTask, which takes the first available one; OnUpdate polls its task until EndTask
 * records the outcome and checks again, which may lead straight back to ExecuteCurrentTask. A set
 * currentTaskTrigger marks the manager as busy from before the start until BecomeIdle. Instant
 * messages take a separate path and leave that state alone.
 */
#include "tasks/triggers/TaskTriggersManager.h"

#include "engine/scene/Time.h"
#include "tasks/runtime/TaskConfiguredManager.h"

namespace Solvane {

namespace {

std::shared_ptr<TaskStatus> StartTaskOf(const TaskTriggerDefinition& trigger, const Value& eventArgs) {
  return TaskConfiguredManager::Instance().Execute(trigger.taskName, {{"eventArgs", eventArgs}}, "");
}

}  // namespace

void TaskTriggersManager::Initialize() {
  TaskTriggersService& service = TaskTriggersService::Instance();
  service.taskTriggerAvailable.Add(this, &TaskTriggersManager::OnTaskTriggerAvailable);
  service.instantMessageAvailable.Add(this, &TaskTriggersManager::OnInstantMessageAvailable);
}

void TaskTriggersManager::OnUpdate() {
  // The slot is emptied before the check, because the check can defer an event again. The optional
  // tells a deferred event without arguments from no deferral.
  if (const auto deferred = std::exchange(deferredEvent, std::nullopt))
    TaskTriggersService::Instance().CheckTriggers(*deferred);
  if (currentTask != nullptr && currentTask->Completed()) EndTask();
}

void TaskTriggersManager::OnTaskTriggerAvailable(TaskTriggersService&,
                                                 const TaskTriggersService::EventArgs& eventArgs) {
  ExecuteCurrentTask(eventArgs->originalArgs);
}

void TaskTriggersManager::ExecuteCurrentTask(const Value& eventArgs) {
  // The trigger is tested and not the task, which is still null while the first step runs inside
  // StartTaskOf.
  if (SkipTaskTriggers() || currentTaskTrigger != nullptr) return;
  const auto available = TaskTriggersService::Instance().GetAvailableTaskTriggers(eventArgs);
  if (available.empty()) return;
  // A repeatable task that ends in its first step would otherwise start itself without end.
  const int frame = GetTime().GetFrameCount();
  int& startFrame = startFrames.try_emplace(available.front()->name, -1).first->second;
  // If a trigger starts in frame 40 and ends there, the check from EndTask finds 40 stored and
  // defers; in frame 41 the exchange returns 40, and the trigger starts.
  if (std::exchange(startFrame, frame) == frame)
    deferredEvent = eventArgs;
  else
    ExecuteTaskTrigger(available.front(), eventArgs);
}

void TaskTriggersManager::ExecuteTaskTrigger(const std::shared_ptr<const TaskTriggerDefinition>& trigger,
                                             const Value& eventArgs) {
  GetLog().Info("Start controlled task: " + trigger->name);
  TaskTriggersService::Instance().SetIgnoreEvents(true);  // also those that the first step raises
  currentTaskTrigger = trigger;
  try {
    currentTask = StartTaskOf(*trigger, eventArgs);
  } catch (const std::exception& error) {
    GetLog().Error("The task of the trigger " + trigger->name + " could not start: " + error.what());
  }
  if (currentTask == nullptr || currentTask->Completed()) EndTask();
}

void TaskTriggersManager::EndTask() {
  TaskTriggersService& service = TaskTriggersService::Instance();
  GetLog().Info("End controlled task: " + currentTaskTrigger->name);
  if (currentTask == nullptr || currentTask->Failed()) {
    service.MarkTaskTriggerAsFailed(currentTaskTrigger->name);
    OnTaskFailed();
  } else {
    service.MarkTaskTriggerAsCompleted(currentTaskTrigger->name);
  }
  // The trigger's name had to be read before this clears it. The check must come afterwards, since
  // the service drops checks while it ignores events.
  BecomeIdle();
  service.CheckTriggers();
}

void TaskTriggersManager::CancelCurrentTask(bool checkTriggers) {
  // A task that has completed but not been polled yet is left to OnUpdate, which still records its
  // outcome.
  if (currentTask == nullptr || currentTask->Completed()) return;
  GetLog().Guard(this, [task = currentTask] { task->Cancel(); });
  BecomeIdle();
  if (checkTriggers) TaskTriggersService::Instance().CheckTriggers();
}

void TaskTriggersManager::BecomeIdle() {
  currentTaskTrigger = nullptr;
  currentTask = nullptr;
  TaskTriggersService::Instance().SetIgnoreEvents(false);
}

void TaskTriggersManager::OnInstantMessageAvailable(TaskTriggersService&,
                                                    const TaskTriggersService::EventArgs& eventArgs) {
  // Pointers are compared: the same arguments object raised twice in a row runs its messages once,
  // while a new object with equal contents runs them again.
  if (std::exchange(lastEvent, eventArgs) != eventArgs)
    ExecuteInstantMessages(eventArgs->originalArgs, eventArgs->instantMessages);
}

void TaskTriggersManager::ExecuteInstantMessages(const Value& eventArgs,
                                                 const TaskTriggerDefinitions& messages) {
  for (const auto& message : messages) {
    GetLog().Info("Execute Instant: " + message->taskName);
    StartTaskOf(*message, eventArgs);
  }
}

}  // namespace Solvane
