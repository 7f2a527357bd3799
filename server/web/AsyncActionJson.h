#pragma once

// The middle layer of a server operation: records go down as text, and the reply comes back as a record.

#include "foundation/utils/JsonUtils.h"
#include "server/web/AsyncActionProxy.h"
#include "server/web/WebAction.h"

namespace Solvane {

/// Reads the nested action's reply as JSON. TResponse is a described record, or a std::shared_ptr to one.
template <class TSend, class TResponse>
class JsonReplyAction : public ConvertingActionProxy<TSend, TResponse, std::string, std::string> {
public:
  using ConvertingActionProxy<TSend, TResponse, std::string, std::string>::ConvertingActionProxy;

protected:
  /// Sees the reply's text and its record before the action completes.
  virtual void OnPreComplete(const std::string& /*response*/, const TResponse& /*jsonObject*/) {}

private:
  void OnNestedActionComplete(const std::string& response) final {
    if constexpr (TypeTrait<TResponse>::kind == Kind::Optional) {
      if (auto record = JsonUtils::ToObject<typename TResponse::element_type>(response))
        return Accept(response, std::move(record));
    } else {
      if (auto record = JsonUtils::ToObject<TResponse>(response)) return Accept(response, std::move(*record));
    }
    this->Error(AsyncActionErrorType::Error, DescribeInvalidReply(this->GetNestedAction(), response));
  }

  void Accept(const std::string& response, TResponse record) {
    if (this->Attempt([&] { OnPreComplete(response, record); }) && !this->IsDone())
      this->Complete(std::move(record));
  }
};

/// Posts its request as JSON.
template <class TSend, class TResponse>
class AsyncActionJson final : public JsonReplyAction<TSend, TResponse> {
public:
  explicit AsyncActionJson(const std::shared_ptr<TextAction>& nested)
      : JsonReplyAction<TSend, TResponse>(nested) {
    if (auto* post = dynamic_cast<WebPostAction*>(nested.get())) post->SetContentType("application/json");
  }

private:
  std::string ConvertToNestedToSend(const TSend& toSend) override {
    const Optional<std::string> body = JsonUtils::ToJson(toSend);
    if (!body.IsPresent()) throw FormatException("The request cannot be written as JSON");
    return body.ValueOrDefault();
  }
};

/// A request that travels in the address of a GET.
template <class T>
concept IQueryUrlGenerator = requires(const T& request) {
  { request.GetQueryUrlSuffix() } -> std::convertible_to<std::string>;
};

/// Appends its request to the address of a GET. The callback, if any, sees the reply before completion.
template <IQueryUrlGenerator TSend, class TResponse>
class AsyncActionJsonQuery final : public JsonReplyAction<TSend, TResponse> {
public:
  using PreComplete = std::function<void(const std::string& response, const TResponse& jsonObject)>;

  explicit AsyncActionJsonQuery(std::shared_ptr<TextAction> nested, PreComplete callback = nullptr)
      : JsonReplyAction<TSend, TResponse>(std::move(nested)), onPreComplete(std::move(callback)) {}

private:
  std::string ConvertToNestedToSend(const TSend& toSend) override { return toSend.GetQueryUrlSuffix(); }
  void OnPreComplete(const std::string& response, const TResponse& jsonObject) override {
    if (onPreComplete) onPreComplete(response, jsonObject);
  }

  PreComplete onPreComplete;
};

}  // namespace Solvane
