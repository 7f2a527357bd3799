/*
 * Update starts at most one operation a call, and only when none is running; CancelAllActions
 * clears both members.
 */
#include "server/GameActionsQueue.h"

#include <utility>

namespace GameServer {

void GameActionsQueue::Update() {
  if (runningAction != nullptr && !runningAction->IsDone()) return;
  runningAction = nullptr;
  if (actionsQueue.empty()) return;
  const auto next = std::move(actionsQueue.front());
  actionsQueue.pop_front();
  if (next->IsDone()) return;  // cancelled while it waited
  // This is set before the call, so a cancellation from within it finds the operation.
  runningAction = next;
  next->ExecuteGameAction();
}

void GameActionsQueue::CancelAllActions() {
  // Both members are emptied first, because cancelling can lead back into this function; the
  // nested call then finds nothing to cancel twice.
  auto cancelled = std::exchange(actionsQueue, {});
  if (runningAction != nullptr) cancelled.push_front(std::exchange(runningAction, nullptr));
  for (const auto& action : cancelled) action->CancelGameAction();
}

}  // namespace GameServer
