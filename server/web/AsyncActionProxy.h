#pragma once

// Actions that run another action. Completion and failure travel up the chain; headers and cancellation
// travel down, until an action that can stop its work fails itself with UserCancel.

#include "server/web/AsyncAction.h"

namespace Solvane {

/// Runs a nested action of other types, and converts what goes down and what comes back.
template <class TSend, class TResponse, class NestedTSend, class NestedTResponse>
class ConvertingActionProxy : public AsyncAction<TSend, TResponse> {
public:
  using Nested = AsyncAction<NestedTSend, NestedTResponse>;

  explicit ConvertingActionProxy(std::shared_ptr<Nested> nested) : nestedAction(std::move(nested)) {
    completed = nestedAction->onComplete.Subscribe([this](const NestedTResponse& response) {
      const auto alive = this->KeepAlive();
      OnNestedActionComplete(response);
    });
    failed = this->ListenToErrors(*nestedAction);
  }

  Nested& GetNestedAction() const { return *nestedAction; }

protected:
  /// What this throws fails the action, and nothing is sent.
  virtual NestedTSend ConvertToNestedToSend(const TSend& toSend) = 0;
  virtual void OnNestedActionComplete(const NestedTResponse& response) = 0;

  void OnExecute(const TSend& toSend) override {
    NestedTSend converted{};
    if (!this->Attempt([&] { converted = ConvertToNestedToSend(toSend); })) return;
    if (this->GetOptions()) nestedAction->SetOptions(this->GetOptions());
    nestedAction->Execute(std::move(converted));
  }

  void OnCancel() override {
    if (nestedAction->IsExecuted() && !nestedAction->IsDone())
      nestedAction->Cancel();
    else  // cancelled from inside one of this proxy's own steps
      AsyncActionBase::OnCancel();
  }

private:
  std::shared_ptr<Nested> nestedAction;
  Subscription completed, failed;
};

/// Runs a nested action of the same types, after a step of its own that may also be run ahead of time.
template <class TSend, class TResponse>
class AsyncActionProxy : public ConvertingActionProxy<TSend, TResponse, TSend, TResponse> {
public:
  using ConvertingActionProxy<TSend, TResponse, TSend, TResponse>::ConvertingActionProxy;

  /// Runs the pre-send step, unless it has run before.
  void ExecutePreNested(const TSend& toSend) {
    if (!std::exchange(preNestedExecuted, true)) OnPreNestedActionExecute(toSend);
  }

protected:
  virtual void OnPreNestedActionExecute(const TSend& /*toSend*/) {}
  void OnNestedActionComplete(const TResponse& response) override { this->Complete(response); }

private:
  TSend ConvertToNestedToSend(const TSend& toSend) final {
    ExecutePreNested(toSend);
    return toSend;
  }

  bool preNestedExecuted = false;
};

}  // namespace Solvane
