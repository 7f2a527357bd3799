#pragma once

// A server operation is a request record, a reply record, and an action that wraps the transport (the web or
// the offline server) in the operation's local steps. The request says what those steps are:
//
//   using Response = …;                        // the reply record
//   void ApplyOptimistically() const;          // optional: runs once, when the operation is queued
//   void Apply(const Response& reply) const;   // optional: runs before the caller hears of the reply
//
// What a step throws fails the operation. A failure never rolls an optimistic change back: the reload that
// follows replaces the whole player. Only the described fields of a request are sent; the others carry the
// local objects that the steps change. Text forms go to the log, so they never show a secret.

#include "engine/registry/Value.h"
#include "server/web/AsyncActionProxy.h"

namespace GameServer {

/// What carries a request to a server and brings its reply back.
template <class Request>
using Transport = Solvane::AsyncAction<Request, typename Request::Response>;

/// Runs a request's local steps around its transport.
template <class Request>
class OperationAction final : public Solvane::AsyncActionProxy<Request, typename Request::Response> {
public:
  using Solvane::AsyncActionProxy<Request, typename Request::Response>::AsyncActionProxy;

private:
  void OnPreNestedActionExecute(const Request& toSend) override {
    if constexpr (requires { toSend.ApplyOptimistically(); }) toSend.ApplyOptimistically();
  }

  void OnNestedActionComplete(const typename Request::Response& response) override {
    const Request& request = this->GetParameter();
    if constexpr (requires { request.Apply(response); })
      if (!this->Attempt([&] { request.Apply(response); })) return;
    this->Complete(response);
  }
};

}  // namespace GameServer
