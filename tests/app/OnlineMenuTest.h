#pragma once

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "tests/app/MenuTest.h"
#include "tests/server/SampleReplies.h"
#include "tests/server/TestHttpServer.h"

/// A base of its own, so that the server listens before the client starts.
struct WithHttpServer {
  TestHttpServer http;
};

/// The client on the home tab, logged in to the tests' server as the player of SampleReplies.
class OnlineMenuTest : protected WithHttpServer, public MenuTest {
protected:
  OnlineMenuTest() : MenuTest({.client = {.server = http.GetUrl()}}) {
    using namespace GantryEngine;
    GetHost().AddToFrame(FrameStep::Input, [this] { http.Poll(); });
    http.On("/v1/login", {.body = SampleReplies::Login()});
    http.On("/v1/catalog/c1", {.body = GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText()});
  }

  /// The bodies of all requests to a path, oldest first.
  std::vector<std::string> Sent(const std::string& path) const {
    std::vector<std::string> bodies;
    for (const auto& request : http.requests)
      if (request.path == path) bodies.push_back(request.body);
    return bodies;
  }
};
