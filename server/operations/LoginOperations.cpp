/*
 * Describes the login and catalog records for sending and reading, writes their log texts and
 * checks the login reply. A login reply is acceptable in two forms: with a server notice, or with
 * both a player and a session token. The login's Apply only tells these forms from a bad reply and
 * stores nothing, so the caller takes the session, the player and the catalog id from the reply
 * itself. That catalog id then goes into the catalog request, which carries it in its URL.
 */
#include "server/operations/LoginOperations.h"

#include "engine/network/WebAddress.h"
#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GamePlayer {

using Game::CollectionUtils::ValuesEqual;
using GameServer::RecordText;
using GantryEngine::Class;

void ServerStatusResponse::Describe(Class<ServerStatusResponse>& c) {
  c.Name("GamePlayer.Actions.ServerStatusResponse").JsonFields();
  c.Field<&ServerStatusResponse::status>("status");
  c.Field<&ServerStatusResponse::statusDuration>("statusDuration");
  c.Field<&ServerStatusResponse::statusDescription>("statusDescription");
}

std::string ServerStatusResponse::ToString() const {
  return RecordText("Status: {0}, StatusDuration: {1}, StatusDescription: {2}",
                    {status, statusDuration, statusDescription});
}

// Builds a reply that opens a session: the server status stays null and the matchmaking address
// stays empty, as neither has a parameter here.
LoginActionResponse::LoginActionResponse(std::string id, std::string token, std::string accountPassword,
                                         std::string role, std::string catalog, std::int64_t time,
                                         std::shared_ptr<PlayerData> playerData)
    : loginId(std::move(id)),
      sessionToken(std::move(token)),
      password(std::move(accountPassword)),
      userRole(std::move(role)),
      catalogId(std::move(catalog)),
      player(std::move(playerData)),
      serverTime(time) {}

void LoginActionResponse::Describe(Class<LoginActionResponse>& c) {
  c.Name("GamePlayer.Actions.LoginActionResponse").JsonFields();
  c.Field<&LoginActionResponse::serverStatus>("serverStatus");
  c.Field<&LoginActionResponse::loginId>("loginId");
  // The token and the password bear the secret mark, and the same two are left out of ToString. A
  // new confidential field needs both measures.
  c.Field<&LoginActionResponse::sessionToken>("sessionToken").Secret();
  c.Field<&LoginActionResponse::password>("password").Secret();
  c.Field<&LoginActionResponse::userRole>("userRole");
  c.Field<&LoginActionResponse::catalogId>("catalogId");
  c.Field<&LoginActionResponse::player>("player");
  c.Field<&LoginActionResponse::serverTime>("serverTime");
  c.Field<&LoginActionResponse::matchmakingServerUrl>("matchmakingServerUrl");
}

// The text goes to the log, so it must not gain the session token or the password.
std::string LoginActionResponse::ToString() const {
  return RecordText(
      "ServerStatus: {0}, LoginId: {1}, UserRole: {2}, CatalogId: {3}, Player: {4}, ServerTime: {5}, "
      "MatchmakingServerUrl: {6}",
      {serverStatus, loginId, userRole, catalogId, player, serverTime, matchmakingServerUrl});
}

// The notice and the player are shared pointers, for which a plain == would compare addresses, so
// they go through ValuesEqual. Token and password do count here, so two replies with the same text
// can still be unequal.
bool LoginActionResponse::operator==(const LoginActionResponse& other) const {
  return ValuesEqual(serverStatus, other.serverStatus) && loginId == other.loginId &&
         sessionToken == other.sessionToken && password == other.password && userRole == other.userRole &&
         catalogId == other.catalogId && ValuesEqual(player, other.player) &&
         serverTime == other.serverTime && matchmakingServerUrl == other.matchmakingServerUrl;
}

void LoginActionParameter::Describe(Class<LoginActionParameter>& c) {
  c.Name("GamePlayer.Actions.LoginActionParameter").JsonFields();
  c.Field<&LoginActionParameter::loginId>("loginId");
  c.Field<&LoginActionParameter::password>("password").Secret();
  c.Field<&LoginActionParameter::clientVersion>("clientVersion");
  c.Field<&LoginActionParameter::platform>("platform");
}

// A notice is enough by itself, even with no player. Without a notice, a player with an empty
// token is refused, and so is a token with no player. The exception fails the operation, so the
// caller never receives such a reply as a success.
void LoginActionParameter::Apply(const Response& reply) const {
  if (reply.GetServerStatus() == nullptr && (reply.GetPlayer() == nullptr || reply.GetSessionToken().empty()))
    throw Solvane::FormatException("The login reply lacks the player or the session token");
}

std::string LoginActionParameter::ToString() const {
  return RecordText("[LoginActionParameter: loginId={0}, clientVersion={1}, platform={2}]",
                    {loginId, clientVersion, platform});
}

}  // namespace GamePlayer

namespace GameCatalog {

void GetCatalogActionParameter::Describe(GantryEngine::Class<GetCatalogActionParameter>& c) {
  // No field is registered, because the catalog id travels in the URL suffix instead.
  c.Name("GameCatalog.Actions.GetCatalogActionParameter");
}

std::string GetCatalogActionParameter::GetQueryUrlSuffix() const {
  return "/" + GantryEngine::EscapePathSegment(catalogId);
}

}  // namespace GameCatalog
