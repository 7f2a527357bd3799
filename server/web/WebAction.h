#pragma once

// The innermost actions: one HTTP request each, which ends with the reply's body or with an error whose
// message has its secrets masked. Requests carry credentials, so they go over https or stay on this machine.

#include "engine/network/Http.h"
#include "server/web/AsyncAction.h"

namespace Solvane {

/// An action that sends one text and receives another.
using TextAction = AsyncAction<std::string, std::string>;

/// The error message for a reply that is not the expected JSON. It quotes the reply without secrets.
std::string DescribeInvalidReply(const TextAction& action, std::string_view reply);

/// What GET and POST have in common.
class WebAction : public TextAction {
public:
  /// Whether an HTTP status is a failure: 400 to 599.
  static bool IsErrorResponseCode(std::int64_t code) { return code >= 400 && code <= 599; }
  static AsyncActionErrorType GetErrorTypeFromResponseCode(std::int64_t code);

  /// The address, without a GET's suffix.
  const std::string& GetUrl() const { return url; }
  /// Adds a header of the action's own. A name that it has already raises a DuplicateKeyException.
  void AddHeader(const std::string& key, std::string value);

protected:
  WebAction(std::string address, std::string_view prefix) : url(std::move(address)), errorPrefix(prefix) {}

  /// The request without the action's own headers and its options.
  virtual HttpRequest BuildRequest(const std::string& toSend) const = 0;

private:
  void OnExecute(const std::string& toSend) final;
  void OnCancel() final;
  void OnWebRequestComplete(const HttpTransfer& request);
  void Fail(AsyncActionErrorType type, const std::string& reason);

  std::string url;
  std::string_view errorPrefix;
  OrderedMap<std::string> headers;
  std::shared_ptr<HttpTransfer> webRequest;
};

/// Fetches its address followed by the text that it is executed with.
class WebGetAction final : public WebAction {
public:
  explicit WebGetAction(std::string address) : WebAction(std::move(address), "Error GETting URL ") {}

  std::string ToString() const override { return "WebGetAction"; }

private:
  HttpRequest BuildRequest(const std::string& toSend) const override { return {.url = GetUrl() + toSend}; }
};

/// Posts the text that it is executed with.
class WebPostAction final : public WebAction {
public:
  static constexpr int DefaultTimeout = 20;

  explicit WebPostAction(std::string address) : WebAction(std::move(address), "Error POSTing to URL ") {}

  /// Seconds after which the action fails with ServerNotFound.
  int GetTimeout() const { return timeout; }
  void SetTimeout(int value) { timeout = value; }
  void SetContentType(std::string value) { contentType = std::move(value); }

  std::string ToString() const override { return "WebPostAction"; }

private:
  HttpRequest BuildRequest(const std::string& toSend) const override {
    return {HttpMethod::Post, GetUrl(), {{"Content-Type", contentType}}, toSend, timeout};
  }

  std::string contentType = "text/plain";
  int timeout = DefaultTimeout;
};

}  // namespace Solvane
