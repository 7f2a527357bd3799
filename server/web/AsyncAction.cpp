/*
 * Enforces the life cycle of an action. The flags for executed, done and canceled only ever go
 * from false to true, and MarkDone lets the first end win, whether it is a response, an error or a
 * cancellation.
 */
#include "server/web/AsyncAction.h"

#include "engine/scene/Log.h"

namespace Solvane {

std::vector<std::string> AsyncActionOptions::Keys() const {
  std::vector<std::string> keys;
  for (const auto& entry : options) keys.push_back(entry.first);
  return keys;
}

Optional<std::string> AsyncActionOptions::GetValue(std::string_view key) const {
  const std::string* value = options.Find(key);
  return value != nullptr ? Just(*value) : Nothing<std::string>();
}

std::string AsyncActionOptions::ToString() const {
  std::string names;
  for (const std::string& key : Keys()) names += (names.empty() ? "" : ", ") + key;
  return "[AsyncActionOptions: " + names + "]";
}

void AsyncActionBase::Cancel() {
  // Comes before the checks below, so cancelling twice does not throw even though the action is
  // done by then.
  if (canceled) return;
  if (!executed) throw InvalidOperationException("Can't cancel a non-executed action");
  if (done) throw InvalidOperationException("Can't cancel an action that is done");
  canceled = true;
  const auto alive = KeepAlive();
  OnCancel();
}

void AsyncActionBase::Error(AsyncActionErrorType type, std::string message) {
  if (!MarkDone()) return;
  const auto alive = KeepAlive();
  // None would make IsError report false for a failed action.
  errorType = type == AsyncActionErrorType::None ? AsyncActionErrorType::Error : type;
  errorMessage = std::move(message);
  onError.Raise(errorType, errorMessage);
}

bool AsyncActionBase::Attempt(const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    GetLog().Exception(error);
    // A step may end the action and then throw; the first end stands, but the result is still
    // false.
    if (!done) Error(AsyncActionErrorType::Error, error.what());
    return false;
  }
}

// The handler captures a bare this, so the subscription must not outlive this action.
Subscription AsyncActionBase::ListenToErrors(AsyncActionBase& nested) {
  return nested.onError.Subscribe(
      [this](AsyncActionErrorType type, const std::string& message) { OnNestedActionError(type, message); });
}

void AsyncActionBase::MarkExecuted() {
  if (executed) throw InvalidOperationException("Can't execute same action more than once");
  executed = true;
}

bool AsyncActionBase::MarkDone() {
  if (done) GetLog().Error("Action already done");
  // The exchange yields the earlier value: false on the first call, which returns true, and true
  // afterwards.
  return !std::exchange(done, true);
}

}  // namespace Solvane
