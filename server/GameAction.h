#pragma once

#include "server/GameActionsQueue.h"
#include "server/web/AsyncActionProxy.h"

namespace GameServer {

/// Stands in for an operation's action from the moment it is asked for. Executing it runs the optimistic step
/// and joins the queue; the real action starts when its turn comes.
template <class TParameter, class TResponse>
class GameAction final : public Solvane::AsyncAction<TParameter, TResponse>, public IGameAction {
public:
  GameAction(GameActionsQueue& actions,
             std::shared_ptr<Solvane::AsyncActionProxy<TParameter, TResponse>> real)
      : queue(actions), realAction(std::move(real)) {
    Keep(realAction->onComplete.Subscribe([this](const TResponse& reply) { this->Complete(reply); }));
    Keep(realAction->onError.Subscribe([this](Solvane::AsyncActionErrorType type,
                                              const std::string& message) { this->Error(type, message); }));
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
    this->Attempt([&] { realAction->ExecutePreNested(toSend); });
  }

  void Keep(GantryEngine::Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

  GameActionsQueue& queue;
  std::shared_ptr<Solvane::AsyncActionProxy<TParameter, TResponse>> realAction;
  std::vector<GantryEngine::Subscription> subscriptions;
};

}  // namespace GameServer
