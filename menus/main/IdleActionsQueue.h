#pragma once

#include <deque>
#include <functional>

#include "foundation/singletons/Singleton.h"
#include "server/PlayerSessionVariable.h"

namespace Game {

/// Runs actions one after the other, each once no popup is showing. The queue outlives the main screen, so an
/// action that uses a component must be bound to it.
class IdleActionsQueue final : public Solvane::Singleton<IdleActionsQueue> {
public:
  /// Queues an action. With a done test, the action after it waits until that test returns true.
  void AddAction(std::function<void()> action, std::function<bool()> isDoneAction = nullptr);
  bool HasPendingActions() const { return !pendingActions.empty(); }
  /// Whether the last action is done and no popup is showing.
  bool IsIdle();
  /// Runs the next action if the queue is idle. The first call after a login drops all that was queued.
  void Update();

private:
  struct PendingAction {
    std::function<void()> run;
    std::function<bool()> isDone;
  };

  std::deque<PendingAction> pendingActions;
  std::function<bool()> waitingIsDoneAction;
  GameServer::PlayerSessionVariable<bool> validQueue;
};

}  // namespace Game
