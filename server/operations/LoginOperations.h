#pragma once

// The first two operations of a session: the login, and the download of the catalogs that it names.

#include "model/player/Records.h"
#include "server/operations/Operation.h"

namespace GamePlayer {

/// A notice that the server gives in place of a session, during maintenance for example.
class ServerStatusResponse {
public:
  ServerStatusResponse() = default;
  ServerStatusResponse(std::string name, int duration, std::string description)
      : status(std::move(name)), statusDuration(duration), statusDescription(std::move(description)) {}
  static void Describe(GantryEngine::Class<ServerStatusResponse>& c);

  const std::string& GetStatus() const { return status; }
  int GetStatusDuration() const { return statusDuration; }
  /// The text id of the message for the player.
  const std::string& GetStatusDescription() const { return statusDescription; }

  std::string ToString() const;
  bool operator==(const ServerStatusResponse&) const = default;

private:
  std::string status;
  int statusDuration = 0;
  std::string statusDescription;
};

class LoginActionResponse {
public:
  LoginActionResponse() = default;
  LoginActionResponse(std::string id, std::string token, std::string accountPassword, std::string role,
                      std::string catalog, std::int64_t time, std::shared_ptr<PlayerData> playerData);
  static void Describe(GantryEngine::Class<LoginActionResponse>& c);

  /// The server's notice, or null. A reply with a notice need not hold anything else.
  const std::shared_ptr<ServerStatusResponse>& GetServerStatus() const { return serverStatus; }
  const std::string& GetLoginId() const { return loginId; }
  const std::string& GetSessionToken() const { return sessionToken; }
  const std::string& GetPassword() const { return password; }
  /// One of UserRoles.
  const std::string& GetUserRole() const { return userRole; }
  /// The version of the catalogs that the client must use.
  const std::string& GetCatalogId() const { return catalogId; }
  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  std::int64_t GetServerTime() const { return serverTime; }
  /// The matchmaking service's address; empty for the game server's own.
  const std::string& GetMatchmakingServerUrl() const { return matchmakingServerUrl; }

  std::string ToString() const;
  bool operator==(const LoginActionResponse& other) const;

private:
  std::shared_ptr<ServerStatusResponse> serverStatus;
  std::string loginId;
  std::string sessionToken;
  std::string password;
  std::string userRole;
  std::string catalogId;
  std::shared_ptr<PlayerData> player;
  std::int64_t serverTime = 0;
  std::string matchmakingServerUrl;
};

/// Logs in; an empty login id asks for a new account.
class LoginActionParameter {
public:
  using Response = LoginActionResponse;

  LoginActionParameter() = default;
  LoginActionParameter(std::string id, std::string accountPassword, int version, std::string platformType)
      : loginId(std::move(id)),
        password(std::move(accountPassword)),
        clientVersion(version),
        platform(std::move(platformType)) {}
  static void Describe(GantryEngine::Class<LoginActionParameter>& c);

  const std::string& GetLoginId() const { return loginId; }
  const std::string& GetPassword() const { return password; }
  int GetClientVersion() const { return clientVersion; }
  const std::string& GetPlatform() const { return platform; }

  /// Refuses a reply that holds neither a notice nor a session.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::string loginId;
  std::string password;
  int clientVersion = -1;
  std::string platform;
};

using LoginAction = GameServer::OperationAction<LoginActionParameter>;

}  // namespace GamePlayer

namespace GameCatalog {

/// Fetches one version of the catalogs. The reply is not initialised yet.
class GetCatalogActionParameter {
public:
  using Response = std::shared_ptr<Catalogs>;

  GetCatalogActionParameter() = default;
  explicit GetCatalogActionParameter(std::string id) : catalogId(std::move(id)) {}
  static void Describe(GantryEngine::Class<GetCatalogActionParameter>& c);

  const std::string& GetCatalogId() const { return catalogId; }
  /// A slash and the escaped catalog id.
  std::string GetQueryUrlSuffix() const;
  std::string ToString() const { return "[GetCatalogActionParameter: catalogId=" + catalogId + "]"; }

private:
  std::string catalogId;
};

using GetCatalogAction = GameServer::OperationAction<GetCatalogActionParameter>;

}  // namespace GameCatalog
