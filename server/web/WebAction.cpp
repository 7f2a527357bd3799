/*
 * Carries one HTTP request from execution to its result. OnExecute has the subclass build the
 * request, refuses an insecure address, adds the headers and hands the running transfer to
 * WebRequestsWatcher. The watcher later calls OnWebRequestComplete, which completes the action
 * with the body or passes the reason to Fail, where secrets are masked as the message is built.
 */
#include "server/web/WebAction.h"

#include "engine/network/WebAddress.h"
#include "server/web/SecretMask.h"
#include "server/web/WebRequestsWatcher.h"

namespace Solvane {

namespace {

/// A reply fit for an error message: without its own secrets, and without those of the request that it
/// quotes.
std::string MaskReply(const TextAction& action, std::string_view reply) {
  std::vector<std::string> sent = FindSecrets(action.GetParameter());
  // A server may echo what it was sent, so the request's own secret values are looked for too,
  // even where the reply has no key beside them.
  if (const auto& session = action.GetOptions())
    sent.push_back(session->GetValue(AsyncActionOptions::HeaderSessionToken).ValueOrDefault());
  return MaskSecrets(reply, sent);
}

}  // namespace

AsyncActionErrorType WebAction::GetErrorTypeFromResponseCode(std::int64_t code) {
  if (code == 401) return AsyncActionErrorType::Authentication;
  return code == 409 ? AsyncActionErrorType::ReloadRequired : AsyncActionErrorType::Error;
}

void WebAction::AddHeader(const std::string& key, std::string value) {
  if (headers.Find(key) != nullptr) throw DuplicateKeyException(key);
  headers[key] = std::move(value);
}

void WebAction::OnExecute(const std::string& toSend) {
  HttpRequest request = BuildRequest(toSend);
  if (!IsSecureAddress(request.url))
    return Fail(AsyncActionErrorType::Error, "The address must be https, or http on this machine");
  // Later writes win: an action's own header replaces one from BuildRequest, such as Content-Type,
  // and a session option replaces both.
  for (const auto& [key, value] : headers) request.headers[key] = value;
  if (const auto& session = GetOptions())
    for (const std::string& key : session->Keys())
      request.headers[key] = session->GetValue(key).ValueOrDefault();

  if (!Attempt([&] { webRequest = GetHttp().Send(request); })) return;
  // The captured shared pointer keeps the action alive until the watcher drops the callback.
  WebRequestsWatcher::Watch(webRequest, [this, alive = shared_from_this()](const HttpTransfer& finished) {
    OnWebRequestComplete(finished);
  });
}

void WebAction::OnCancel() {
  if (webRequest != nullptr) {
    // Unwatched before the abort, so that the aborted transfer is not reported as a result.
    WebRequestsWatcher::StopWatching(webRequest);
    webRequest->Abort();
  }
  TextAction::OnCancel();
}

void WebAction::OnWebRequestComplete(const HttpTransfer& request) {
  if (!request.error.empty()) return Fail(AsyncActionErrorType::ServerNotFound, request.error);
  if (IsErrorResponseCode(request.status))
    return Fail(GetErrorTypeFromResponseCode(request.status), request.body);
  Complete(request.body);
}

void WebAction::Fail(AsyncActionErrorType type, const std::string& reason) {
  Error(type, std::string(errorPrefix) + url + " : " + MaskReply(*this, reason));
}

std::string DescribeInvalidReply(const TextAction& action, std::string_view reply) {
  return "Invalid json received when calling " + action.ToString() + " : " + MaskReply(action, reply);
}

}  // namespace Solvane
