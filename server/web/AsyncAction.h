#pragma once

// An asynchronous action is executed once with a request, and later ends exactly once: completed with a
// response, or failed with an error kind and a message. Everything runs on the main thread.
//
//   action = std::make_shared<WebGetAction>("https://example.org/news");
//   completed = action->onComplete.Subscribe([](const std::string& body) { … });
//   action->Execute("");
//
// Actions live in a std::shared_ptr, which whoever builds one holds until it ends. What a handler throws
// reaches whoever ended the action.

#include <memory>
#include <string>
#include <vector>

#include "engine/registry/OrderedMap.h"
#include "engine/scene/Event.h"
#include "foundation/Engine.h"
#include "server/web/AsyncActionErrorType.h"

namespace Solvane {

/// The request headers that an action passes down to its web request.
class AsyncActionOptions {
public:
  static constexpr const char* HeaderUserId = "Login-Id";
  static constexpr const char* HeaderSessionToken = "Session-Token";
  static constexpr const char* HeaderCatalogId = "Catalog-Id";
  static constexpr const char* HeaderClientVersion = "Client-Version";
  static constexpr const char* HeaderClientPlatform = "Client-Platform";

  explicit AsyncActionOptions(OrderedMap<std::string> headers) : options(std::move(headers)) {}

  /// The header names, in the order in which they were given.
  std::vector<std::string> Keys() const;
  /// The value of a header; absent when there is no such header.
  Optional<std::string> GetValue(std::string_view key) const;
  /// Lists the header names only: the values hold the session token.
  std::string ToString() const;

private:
  OrderedMap<std::string> options;
};

/// The part of an action that depends on neither its request nor its response type.
class AsyncActionBase : public std::enable_shared_from_this<AsyncActionBase> {
public:
  virtual ~AsyncActionBase() = default;

  /// Raised once when the action fails.
  Event<AsyncActionErrorType, const std::string&> onError;

  bool IsExecuted() const { return executed; }
  bool IsDone() const { return done; }
  bool IsCanceled() const { return canceled; }
  bool IsError() const { return errorType != AsyncActionErrorType::None; }
  AsyncActionErrorType GetErrorType() const { return errorType; }
  const std::string& GetErrorMessage() const { return errorMessage; }

  /// The headers to pass down; may be null.
  const std::shared_ptr<const AsyncActionOptions>& GetOptions() const { return options; }
  void SetOptions(std::shared_ptr<const AsyncActionOptions> value) { options = std::move(value); }

  /// Stops a running action, which fails with UserCancel. Throws when it is new or has ended otherwise.
  void Cancel();

  /// The action's name in messages.
  virtual std::string ToString() const { return "AsyncAction"; }

protected:
  /// Ends the action with a failure. A second end is logged and changes nothing.
  void Error(AsyncActionErrorType type, std::string message);
  /// Runs one step of the action's own work. What the step throws is logged and fails the action.
  bool Attempt(const std::function<void()>& step);
  virtual void OnCancel() { Error(AsyncActionErrorType::UserCancel, ""); }

  /// Calls OnNestedActionError when an action that this one runs fails, until the subscription ends.
  Subscription ListenToErrors(AsyncActionBase& nested);
  /// By default, fails this action with the same error.
  virtual void OnNestedActionError(AsyncActionErrorType type, const std::string& message) {
    Error(type, message);
  }

  /// Throws when the action was executed before.
  void MarkExecuted();
  /// False, with an error in the log, when the action has ended before.
  bool MarkDone();
  /// Keeps the action alive while handlers run, which may make its owner let go of it.
  std::shared_ptr<AsyncActionBase> KeepAlive() { return weak_from_this().lock(); }

private:
  bool executed = false;
  bool done = false;
  bool canceled = false;
  AsyncActionErrorType errorType = AsyncActionErrorType::None;
  std::string errorMessage;
  std::shared_ptr<const AsyncActionOptions> options;
};

template <class TParameter, class TResponse>
class AsyncAction : public AsyncActionBase {
public:
  using Parameter = TParameter;
  using Response = TResponse;

  /// Raised when the action starts, before its own work.
  Event<const TParameter&> onWillExecute;
  /// Raised once when the action completes.
  Event<const TResponse&> onComplete;

  /// The request that the action was executed with.
  const TParameter& GetParameter() const { return parameter; }
  /// The response, once the action has completed.
  const TResponse& GetResult() const { return result; }

  /// Starts the action. Throws when it was started before.
  void Execute(TParameter toSend) {
    MarkExecuted();
    const auto alive = KeepAlive();
    parameter = std::move(toSend);
    onWillExecute.Raise(parameter);
    OnExecute(parameter);
  }

protected:
  /// The action's own work, which leads to Complete or Error sooner or later.
  virtual void OnExecute(const TParameter& toSend) = 0;

  /// Ends the action with its response. A second end is logged and changes nothing.
  void Complete(TResponse response) {
    if (!MarkDone()) return;
    const auto alive = KeepAlive();
    result = std::move(response);
    onComplete.Raise(result);
  }

private:
  TParameter parameter{};
  TResponse result{};
};

}  // namespace Solvane
