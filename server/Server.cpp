// The session of Server: which server it speaks to, and how a session starts and ends. The operations are in
// ServerOperations.cpp.

#include "server/Server.h"

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "foundation/startup/LaunchOptions.h"
#include "foundation/utils/JsonUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameLogic.h"
#include "model/game/PlayerUtils.h"
#include "server/offline/FakeActionsFactory.h"
#include "server/online/DefaultActionsFactory.h"

namespace GameServer {

using namespace Solvane;
using GamePlayer::ServerTimeData;

void Server::Describe(Class<Server>& c) {
  c.Name("GameServer.Model.Server");
  c.Field<&Server::productionUrl>("productionUrl");
  c.Field<&Server::stagingUrl>("stagingUrl").Field<&Server::devUrl>("devUrl");
  c.Field<&Server::testUrl>("testUrl").Field<&Server::serverType>("serverType");
  c.Field<&Server::logActions>("logActions");
  c.Field<&Server::fakeServerSkipTutorial>("fakeServerSkipTutorial");
  c.Field<&Server::fakeServerPassword>("fakeServerPassword").Secret();
}

std::string Server::ReadAuthoredUrl() {
  const Ref<SceneNode> manager = GetResources().Load<SceneNode>("Managers/Server");
  // This reads the template itself, so an address given at launch is not seen here. Without a
  // template the result is empty, which GetServerType would take for the offline server.
  return manager ? manager->GetComponent<Server>()->productionUrl : "";
}

void Server::Initialize() {
  const LaunchOptions& launch = GetLaunchOptions();
  // This must come before the factory is chosen, since GetServerType looks only at whether the
  // address is empty. With no authored address, a launch address selects the online factory; with
  // neither, the offline one answers.
  if (!launch.server.empty()) productionUrl = launch.server;
  // The option can only bring the tutorial back; without it the authored setting stands.
  if (launch.tutorial) fakeServerSkipTutorial = false;
  // The clock must exist before any login, because GetServerTime and StartSession both dereference
  // it.
  serverTime =
      std::make_unique<ServerTimeData>(ServerTimeData::GetServerTimeFromUtcDateTime(GetTime().GetNow()));
  if (GetServerType() == ServerType::Fake)
    factory = MakeFakeActionsFactory({GetFakeCatalog(), fakeServerSkipTutorial, fakeServerPassword});
  else
    factory = MakeDefaultActionsFactory(productionUrl);
}

std::shared_ptr<GameCatalog::Catalogs> Server::GetFakeCatalog() {
  const Ref<TextResource> document = GetResources().Load<TextResource>("Catalogs/Catalogs");
  const auto catalogs = FromJson<std::shared_ptr<GameCatalog::Catalogs>>(document->GetText());
  // The document is released only after its text has been parsed.
  GetResources().Release(document);
  if (catalogs == nullptr) throw FormatException("The packaged catalogs are empty");
  catalogs->Init();
  return catalogs;
}

std::string Server::GetSessionToken() const {
  // The token does not depend on loggedIn: a failure clears that flag but leaves these headers in
  // place. PlayerSessionVariable compares this token, so its values lapse when a login brings a
  // different one.
  return options != nullptr ? options->GetValue(AsyncActionOptions::HeaderSessionToken).ValueOrDefault() : "";
}

void Server::StartSession(const GamePlayer::LoginActionResponse& reply) {
  loggedIn = true;
  *serverTime = ServerTimeData(reply.GetServerTime());
  matchmakingServerUrl = reply.GetMatchmakingServerUrl();
  // A new object replaces the old options, so whatever still holds the previous ones keeps the
  // headers it was given.
  options = std::make_shared<AsyncActionOptions>(OrderedMap<std::string>{
      {AsyncActionOptions::HeaderUserId, reply.GetLoginId()},
      {AsyncActionOptions::HeaderSessionToken, reply.GetSessionToken()},
      {AsyncActionOptions::HeaderCatalogId, reply.GetCatalogId()},
      {AsyncActionOptions::HeaderClientVersion, std::to_string(GameCommon::ClientConstants::ClientVersion)},
      {AsyncActionOptions::HeaderClientPlatform, GamePlayer::PlayerUtils::GetPlatformType()}});
}

void Server::OnGameActionError(AsyncActionErrorType type, const std::string& message) {
  GetLog().Warning("Game action failed: " + EnumText(type) + " message: " + message);
  CancelAllActions();  // each of them comes through here too, and the first one reloads
  // The flag is cleared as it is tested, so one lost session reloads once. If A fails while B and
  // C wait, B's cancellation gets here first and reloads; C and then A find the flag false. A
  // failed login finds it false as well, which avoids reloading over and over.
  if (std::exchange(loggedIn, false))
    Game::GameLogic::IfAvailable([](Game::GameLogic& game) { game.Reload(); });
}

}  // namespace GameServer
