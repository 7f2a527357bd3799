// The session and the queue: headers, order, cancellation, reloads.

#include "engine/network/null/NullHttp.h"
#include "engine/registry/Json.h"
#include "server/GameAction.h"
#include "server/PlayerSessionVariable.h"
#include "server/ServerUtils.h"
#include "server/online/DefaultActionsFactory.h"
#include "tests/server/WebServerTest.h"

namespace GameServer {
namespace {

using GamePlayer::StartTutorialActionParameter;

// Uses the start of a tutorial as a neutral operation: it leaves the player unchanged, so the
// tests see only the queue, the headers and the session.
class ServerTest : public WebServerTest {
protected:
  // The default reply is a success; tests replace it to hold an operation up or make it fail.
  ServerTest() { http.On(TUTORIAL, {}); }

  /// Asks for a plain operation that reports under a name.
  void Ask(const std::string& name) {
    server->StartTutorial(StartTutorialActionParameter(name), Ok(name), Failed(name));
  }

  static constexpr const char* TUTORIAL = "/v1/player/tutorial/start";
};

TEST_F(ServerTest, ALoginStartsASessionWhoseHeadersLaterOperationsCarry) {
  EXPECT_EQ(server->GetServerType(), ServerType::Production);
  EXPECT_FALSE(ServerUtils::DevToolsEnabled());
  server->Login({"", "", 20, "ANDROID"}, Ok("login"));
  // Asked for while the login is still waiting, so there is no session yet.
  Ask("early");
  EXPECT_FALSE(server->IsIdle());
  EXPECT_EQ(Settle(), (Lines{"login OK", "early OK"}));
  EXPECT_EQ(http.requests[0].body, R"({"loginId":"","password":"","clientVersion":20,"platform":"ANDROID"})");
  // The operation runs after the login has succeeded but carries no token: its headers belong to
  // the moment it was asked for.
  EXPECT_EQ(http.requests[1].headers.Find("Session-Token"), nullptr);
  EXPECT_EQ(server->GetServerTime().GetNow(), 2'000'000'000);

  Ask("late");
  Settle();
  Lines headers;
  for (const auto& [name, value] : http.requests[2].headers) headers.push_back(name + ": " + value);
  // Takes six headers in their order and leaves out the last one of the request.
  EXPECT_EQ(Lines(headers.end() - 7, headers.end() - 1),
            (Lines{"Content-Type: application/json", "Login-Id: ada", "Session-Token: telling-token",
                   "Catalog-Id: c1", "Client-Version: 20", "Client-Platform: ANDROID"}));

  // The value lasts as long as the session. Asking for a new login resets it to 0 and clears the
  // token at once, before any reply.
  PlayerSessionVariable<int> seen = 5;
  EXPECT_EQ(seen, 5);
  server->Login({});
  EXPECT_EQ(server->GetSessionToken(), "");
  EXPECT_EQ(seen, 0);
  EXPECT_FALSE(PlayerSessionVariable<int>().IsValid());
  Settle();
  EXPECT_EQ(http.requests[3].headers.Find("Session-Token"), nullptr);
}

TEST_F(ServerTest, ALoginThatFailsOrSaysNothingNeverReloads) {
  const std::pair<TestHttpServer::Reply, const char*> cases[] = {
      {{401}, "Authentication"},
      {{500, "Invalid client version"}, "Error"},
      {{200, SampleReplies::Login(), Fault::Cut}, "ServerNotFound"},
      {{200, "{}"}, "Error"},
      {{200, R"({"sessionToken":"t"})"}, "Error"},
      {{200, R"({"player":{}})"}, "Error"},
      {{200, R"({"serverStatus":{"statusDescription":"TID_maintenance"}})"}, "OK"}};
  // Each case begins with a working session, so the checks show that the new login ends it
  // whatever the outcome. A token without a player, or a player without a token, is an error; a
  // server status alone is OK but does not log in.
  for (const auto& [reply, outcome] : cases) {
    LogIn();
    http.Once("/v1/login", reply);
    server->Login({}, Ok("login"), Failed("login"));
    EXPECT_EQ(Settle(), Lines{std::string("login ") + outcome}) << reply.body;
    EXPECT_EQ(message.ends_with("Invalid client version"), reply.status == 500);
    EXPECT_FALSE(server->IsLoggedIn());
    // The time of the earlier login stays in force.
    EXPECT_EQ(server->GetServerTime().GetNow(), 2'000'000'000);
  }
}

TEST_F(ServerTest, OperationsRunOneAtATimeAndAFailureCancelsTheRest) {
  LogIn();
  // Keeps the first operation waiting, so that the other two stay in the queue.
  http.On(TUTORIAL, {.fault = Fault::Silence});
  Ask("first");
  Ask("second");
  Ask("third");
  RunUntil([&] { return http.requests.size() == 2; });
  // Leaves time in which a second operation could wrongly start; the two requests are the login
  // and "first".
  Pass(1);
  EXPECT_EQ(http.requests.size(), 2U);
  EXPECT_EQ(events, Lines{});

  logged.clear();
  // Now the waiting request gets its answer. The queued operations are cancelled before the failed
  // one reports.
  http.On(TUTORIAL, {409, "Catalog is old"});
  EXPECT_EQ(Settle(), (Lines{"reload", "second UserCancel", "third UserCancel", "first ReloadRequired"}));
  const std::string reason = "Error POSTing to URL " + http.GetUrl() + TUTORIAL + " : Catalog is old";
  EXPECT_EQ(logged.front(), "Warning: Game action failed: ReloadRequired message: " + reason);
  EXPECT_EQ(logged.back(), "Warning: Action Error: ReloadRequired " + reason);
  // The cancelled operations were never sent.
  EXPECT_EQ(http.requests.size(), 2U);
  EXPECT_FALSE(server->IsLoggedIn());
}

TEST_F(ServerTest, ALoginCancelsWhatStillWaitsForItsReply) {
  LogIn();
  http.On(TUTORIAL, {.fault = Fault::Silence});
  Ask("unanswered");
  RunUntil([&] { return http.requests.size() == 2; });
  // The new login cancels the running operation but must not be cancelled by the reload that
  // follows.
  server->Login({}, Ok("login"));
  http.On(TUTORIAL, {});
  EXPECT_EQ(Settle(), (Lines{"reload", "unanswered UserCancel", "login OK"}));
}

TEST_F(ServerTest, CallbacksThatThrowOrCancelHoldNothingUp) {
  LogIn();
  // A throwing success callback must not keep "next" from running.
  server->StartTutorial({}, [](const auto&) { throw Solvane::Exception("in a callback"); });
  Ask("next");
  // Cancels from inside its own success callback. It has already succeeded, so its failure
  // callback stays silent and only the operations behind it are cancelled.
  server->StartTutorial(
      {}, [&](const auto&) { server->CancelAllActions(); }, Failed("canceller"));
  server->StartTutorial({}, nullptr, [](auto&&...) { throw Solvane::Exception("in a callback"); });
  Ask("last");
  EXPECT_EQ(Settle(), (Lines{"next OK", "reload", "last UserCancel"}));
  // One exception from the first success callback and one from the failure callback of the
  // cancelled operation.
  EXPECT_EQ(std::ranges::count(logged, "Exception: in a callback"), 2);
}

TEST_F(ServerTest, MatchmakingHasItsOwnAddressAndCanBeCancelledAlone) {
  http.On("/v1/login",
          {.body = SampleReplies::Login(R"("matchmakingServerUrl":")" + http.GetUrl() + R"(/mm/",)")});
  http.On("/mm/v1/matchmaking", {.fault = Fault::Silence});
  LogIn();
  Ask("before");
  // The call at the end cancels at once, while the operation is still queued, so it is never sent.
  server->FindOpponent({}, Ok("waiting"), Failed("waiting"))();
  const auto cancel = server->FindOpponent({}, Ok("running"), Failed("running"));
  Ask("after");
  // The login, "before" and the running matchmaking.
  RunUntil([&] { return http.requests.size() == 3; });
  cancel();
  // A second cancel has no effect: the failure is reported once, without a reload, and "after"
  // still runs.
  cancel();
  EXPECT_EQ(Settle(), (Lines{"waiting UserCancel", "before OK", "running UserCancel", "after OK"}));
  EXPECT_EQ(http.requests.at(2).path, "/mm/v1/matchmaking");

  // Matchmaking at this plain http address ends in Error, not ServerNotFound, and the session
  // survives.
  http.On("/v1/login", {.body = SampleReplies::Login(R"("matchmakingServerUrl":"http://example.invalid",)")});
  LogIn();
  server->FindOpponent({}, Ok("in the clear"), Failed("in the clear"));
  EXPECT_EQ(Settle(), Lines{"in the clear Error"});
  EXPECT_TRUE(server->IsLoggedIn());
}

TEST_F(ServerTest, OnlyAReadableCatalogReachesTheCache) {
  LogIn();
  const auto download = [&](const std::string& body) {
    // The slash in the id is sent as %2F, so that it does not split the path.
    http.Once("/v1/catalog/a%2Fb", {.body = body});
    server->GetCatalog(GameCatalog::GetCatalogActionParameter("a/b"), Ok("catalog"), Failed("catalog"),
                       [&](const std::string& json, const auto& catalogs) {
                         events.push_back(json == body ? "cached " + catalogs->GetId() : "another text");
                         // A cache that fails to store the catalog must not fail the download,
                         // which still reports OK.
                         throw Solvane::Exception("the disk is full");
                       });
    return Settle();
  };
  EXPECT_EQ(download(R"({"Id":"a/b"})"), (Lines{"cached a/b", "catalog OK"}));
  // The text breaks off, so the cache callback is not called.
  EXPECT_EQ(download(R"({"Id":)"), (Lines{"reload", "catalog Error"}));
}

TEST_F(ServerTest, APlainActionCanBeQueuedToo) {
  using Query = GameCatalog::GetCatalogActionParameter;
  http.On("/catalogs/c1", {.body = R"({"Id":"c1"})"});
  GameActionsQueue queue;
  const auto action = std::make_shared<GameAction<Query, Query::Response>>(
      queue, BuildWebJsonQueryEndpoint<Query>(http.GetUrl() + "/catalogs"));
  // Only puts the action into the queue; the request goes out once Update is called.
  action->Execute(Query("c1"));
  Pass(0.1);
  EXPECT_TRUE(http.requests.empty());
  queue.Update();
  RunUntil([&] { return action->IsDone(); });
  EXPECT_EQ(action->GetResult()->GetId(), "c1");
}

// Runs without a test server; the requests are read from what NullHttp has recorded.
class UnreachableServerTest : public HeadlessTest {
protected:
  UnreachableServerTest() : HeadlessTest({Game::RegisterModel, Game::RegisterServer}) {}
};

TEST_F(UnreachableServerTest, AnAuthoredAddressIsUsedAndNoRequestWaitsForEver) {
  EXPECT_EQ(Server::ReadAuthoredUrl(), "");
  const auto authored = GantryEngine::GetResources().Load<GantryEngine::SceneNode>("Managers/Server");
  // Changes the loaded resource itself, so it must happen before the server is placed from it.
  GantryEngine::FillFromJson(R"({"productionUrl":"https://example.org/"})",
                             *authored->GetComponent<Server>());
  EXPECT_EQ(Server::ReadAuthoredUrl(), "https://example.org/");

  Server& server = *Place("Managers/Server")->GetComponent<Server>();
  server.Login({});
  Pass(0.1);
  server.GetCatalog(GameCatalog::GetCatalogActionParameter("c1"));
  Pass(0.1);
  Lines sent;
  for (const auto& request : dynamic_cast<GantryEngine::NullHttp&>(GantryEngine::GetHttp()).requests)
    sent.push_back(request.url + " " + std::to_string(request.timeout));
  // The slash at the end of the authored address is not doubled. A login gets a timeout of 20 and
  // a catalog one of 60.
  EXPECT_EQ(sent, (Lines{"https://example.org/v1/login 20", "https://example.org/v1/catalog/c1 60"}));
  EXPECT_TRUE(server.IsIdle());
}

}  // namespace
}  // namespace GameServer
