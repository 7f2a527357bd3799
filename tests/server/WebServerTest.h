#pragma once

#include <fstream>
#include <sstream>
#include <thread>

#include "engine/network/curl/CurlHttp.h"
#include "model/RegisterModel.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/RegisterServer.h"
#include "server/Server.h"
#include "tests/foundation/HeadlessTest.h"
#include "tests/model/ShippedCatalogs.h"
#include "tests/server/SampleReplies.h"
#include "tests/server/TestHttpServer.h"

/// The server client against a TestHttpServer, in an application whose states do nothing.
class WebServerTest : public HeadlessTest {
protected:
  using Fault = TestHttpServer::Fault;

  WebServerTest() : HeadlessTest({Game::RegisterModel, Game::RegisterServer}, WithRealHttp()) {
    GantryEngine::GetTime().SetClock([] { return GantryEngine::Time::Moment(std::chrono::hours(480'000)); });
    Game::GameLogic::SetStatesSetup([](Game::GameLogic& logic) {
      for (const auto& state : EnumTable(Game::GameState{}))
        logic.AddState<Game::GameStateLogic>(state.value);
    });
    game = GantryEngine::SceneNode::Create("Game")->AddComponent<Game::GameLogic>();
    reloads = game->onEnterState.Subscribe([this](Game::GameLogic& logic, const auto&) {
      if (logic.GetState() == Game::GameState::Reload) events.emplace_back("reload");
    });
    options.server = http.GetUrl();
    server = Place("Managers/Server")->GetComponent<GameServer::Server>();
    Place("Managers/Analytics");
    http.On("/v1/login", {.body = SampleReplies::Login()});
  }

  /// A success callback that adds "NAME OK" to the events.
  auto Ok(const std::string& name) {
    return [this, name](const auto&) { events.push_back(name + " OK"); };
  }
  /// An error callback that adds the name and the error kind to the events, and keeps the message.
  GameServer::OnError Failed(const std::string& name) {
    return [this, name](Solvane::AsyncActionErrorType type, const std::string& text) {
      events.push_back(name + " " + EnumText(type));
      message = text;
    };
  }

  /// Runs frames until every operation has ended, and hands out the events since the last call.
  Lines Settle() {
    RunUntil([this] { return server->IsIdle(); });
    Pass(0.1);
    return std::exchange(events, {});
  }
  void RunUntil(const std::function<bool()>& condition) {
    for (int frame = 0; !condition(); ++frame) {
      if (frame == 20'000) throw std::runtime_error("What the test waits for does not happen");
      Pass(1 / 60.0);
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
  }

  /// Logs in and fills the session data, as loading does.
  void LogIn() {
    server->Login({"ada", SampleReplies::PASSWORD, 20, "ANDROID"}, [this](const auto& reply) {
      player = reply.GetPlayer();
      GamePlayer::GameData::Init(reply.GetLoginId(), reply.GetSessionToken(), reply.GetUserRole(), player);
    });
    EXPECT_EQ(Settle(), Lines{});
    EXPECT_TRUE(server->IsLoggedIn());
  }

  static std::string ReadFile(const std::filesystem::path& file) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
  }

  TestHttpServer& http = TestHttpServer::AddTo(host);
  GantryEngine::Ref<Game::GameLogic> game;
  GantryEngine::Ref<GameServer::Server> server;
  std::shared_ptr<GamePlayer::PlayerData> player;
  Lines events;
  std::string message;  // of the last error

private:
  static GantryEngine::Backends WithRealHttp() {
    auto backends = GantryEngine::Backends::Headless();
    backends.http = std::make_unique<GantryEngine::CurlHttp>();
    return backends;
  }

  GantryEngine::Subscription reloads;
};
