#pragma once

#include "server/GameActionsQueue.h"
#include "server/web/AsyncActionProxy.h"

namespace GameServer {

/// Stands in for another action from the moment it is asked for. Executing it joins the queue; the real
/// action starts when its turn comes.
template <class TParameter, class TResponse>
class GameAction final : public Solvane::AsyncAction<TParameter, TResponse>, public IGameAction {
public:
  using RealAction = std::shared_ptr<Solvane::AsyncAction<TParameter, TResponse>>;
  using RealActionProxy = std::shared_ptr<Solvane::AsyncActionProxy<TParameter, TResponse>>;

  /// Stands in for an operation's action, whose optimistic step runs as soon as this one is executed.
  GameAction(GameActionsQueue& actions, const RealActionProxy& real) : GameAction(actions, RealAction(real)) {
    realActionProxy = real;
  }
  /// Stands in for a plain action, which runs nothing before its turn.
  GameAction(GameActionsQueue& actions, RealAction real) : queue(actions), realAction(std::move(real)) {
    Keep(realAction->onComplete.Subscribe([this](const TResponse& reply) { this->Complete(reply); }));
    Keep(this->ListenToErrors(*realAction));
  }

  /// Adds handlers that last as long as this action.
  void Listen(std::function<void(const TResponse&)> completed,
              std::function<void(Solvane::AsyncActionErrorType, const std::string&)> failed) {
    Keep(this->onComplete.Subscribe(std::move(completed)));
    Keep(this->onError.Subscribe(std::move(failed)));
  }

  void ExecuteGameAction() override {
    realAction->SetOptions(this->GetOptions());
    this->Attempt([this] { realAction->Execute(this->GetParameter()); });
  }

  void CancelGameAction() override {
    if (IsDone() || realAction->IsDone()) return;
    if (realAction->IsExecuted())
      realAction->Cancel();
    else
      this->Cancel();
  }

  bool IsDone() const override { return Solvane::AsyncActionBase::IsDone(); }

private:
  void OnExecute(const TParameter& toSend) override {
    queue.EnqueueAction(std::shared_ptr<IGameAction>(this->shared_from_this(), this));
    if (realActionProxy) this->Attempt([&] { realActionProxy->ExecutePreNested(toSend); });
  }

  void Keep(GantryEngine::Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

  GameActionsQueue& queue;
  RealAction realAction;
  RealActionProxy realActionProxy;  // the same object if it is an operation's action
  std::vector<GantryEngine::Subscription> subscriptions;
};

}  // namespace GameServer
