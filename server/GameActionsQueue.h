#pragma once

#include <deque>
#include <memory>

namespace GameServer {

/// An operation as the queue sees it.
class IGameAction {
public:
  virtual ~IGameAction() = default;
  /// Sends the operation, whose turn has come.
  virtual void ExecuteGameAction() = 0;
  /// Fails the operation with UserCancel, unless it has ended.
  virtual void CancelGameAction() = 0;
  virtual bool IsDone() const = 0;
};

/// Runs operations one at a time, first in, first out.
class GameActionsQueue {
public:
  bool IsRunningAction() const { return runningAction != nullptr; }
  bool HasPendingActions() const { return !actionsQueue.empty(); }

  void EnqueueAction(std::shared_ptr<IGameAction> action) { actionsQueue.push_back(std::move(action)); }
  /// Starts the next operation once the running one has ended. Call once a frame.
  void Update();
  /// Empties the queue, then cancels the running operation and the waiting ones in their order.
  void CancelAllActions();

private:
  std::deque<std::shared_ptr<IGameAction>> actionsQueue;
  std::shared_ptr<IGameAction> runningAction;
};

}  // namespace GameServer
