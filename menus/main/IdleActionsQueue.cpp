/*
 * Keeps actions in order and starts at most one in each Update, once the action before it is done
 * and no popup shows.
 */
#include "menus/main/IdleActionsQueue.h"

#include "ui/framework/UIManager.h"

namespace Game {

void IdleActionsQueue::AddAction(std::function<void()> action, std::function<bool()> isDoneAction) {
  pendingActions.push_back({std::move(action), std::move(isDoneAction)});
}

bool IdleActionsQueue::IsIdle() {
  if (waitingIsDoneAction && !waitingIsDoneAction()) return false;
  // A test that has passed is dropped and not asked again, even if a popup still holds the queue
  // up.
  waitingIsDoneAction = nullptr;
  return !Solvane::UIManager::Instance()->ShowingAnyPopup();
}

void IdleActionsQueue::Update() {
  if (!validQueue.GetValue()) {
    pendingActions.clear();
    waitingIsDoneAction = nullptr;
    validQueue.SetValue(true);
  }
  if (!HasPendingActions() || !IsIdle()) return;
  const PendingAction next = std::move(pendingActions.front());
  pendingActions.pop_front();
  // The done test is in place before the action runs, so it already guards whatever the action
  // queues.
  waitingIsDoneAction = next.isDone;
  next.run();
}

}  // namespace Game
