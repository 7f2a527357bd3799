#pragma once

#include "server/ActionsFactory.h"
#include "server/web/AsyncActionJson.h"

namespace GameServer {

/// The address of an operation: a server's, the version and a path.
std::string CombineServerUrl(std::string_view serverUrl, std::string_view extra);

/// An action that posts its request to an address as JSON, and reads the reply as JSON.
template <class Request>
std::shared_ptr<Transport<Request>> BuildWebJsonEndpoint(std::string url) {
  return std::make_shared<Solvane::AsyncActionJson<Request, typename Request::Response>>(
      std::make_shared<Solvane::WebPostAction>(std::move(url)));
}

/// An action that appends its request to an address, and reads what a GET brings as JSON. The callback sees
/// the reply's text and its record before the action completes.
template <class Request>
std::shared_ptr<Transport<Request>> BuildWebJsonQueryEndpointWithCustomPreComplete(
    std::string url,
    typename Solvane::AsyncActionJsonQuery<Request, typename Request::Response>::PreComplete onPreComplete) {
  return std::make_shared<Solvane::AsyncActionJsonQuery<Request, typename Request::Response>>(
      std::make_shared<Solvane::WebGetAction>(std::move(url)), std::move(onPreComplete));
}

/// The same without a callback.
template <class Request>
std::shared_ptr<Transport<Request>> BuildWebJsonQueryEndpoint(std::string url) {
  return BuildWebJsonQueryEndpointWithCustomPreComplete<Request>(std::move(url), nullptr);
}

/// The factory whose actions speak HTTP and JSON to the game server at an address (docs/game-server.md).
std::unique_ptr<ActionsFactory> MakeDefaultActionsFactory(std::string serverUrl);

}  // namespace GameServer
