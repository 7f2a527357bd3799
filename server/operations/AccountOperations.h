#pragma once

// The account: its name, its tutorials, and its link to the platform's games sign-in.

#include "model/player/Records.h"
#include "server/operations/Operation.h"

namespace GamePlayer {

struct ChangePlayerNameActionResponse {
  static void Describe(GantryEngine::Class<ChangePlayerNameActionResponse>& c);
};

/// Renames the player.
class ChangePlayerNameActionParameter {
public:
  using Response = ChangePlayerNameActionResponse;

  ChangePlayerNameActionParameter() = default;
  ChangePlayerNameActionParameter(std::shared_ptr<PlayerData> renamed, std::string newName)
      : player(std::move(renamed)), name(std::move(newName)) {}
  static void Describe(GantryEngine::Class<ChangePlayerNameActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  const std::string& GetName() const { return name; }

  /// Sets the name and counts the change.
  void ApplyOptimistically() const;
  /// Sets the name again.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
  std::string name;
};

struct StartTutorialActionResponse {
  static void Describe(GantryEngine::Class<StartTutorialActionResponse>& c);
};

/// Reports that a tutorial starts. The caller changes the local progress.
class StartTutorialActionParameter {
public:
  using Response = StartTutorialActionResponse;

  StartTutorialActionParameter() = default;
  explicit StartTutorialActionParameter(std::string tutorialId) : id(std::move(tutorialId)) {}
  static void Describe(GantryEngine::Class<StartTutorialActionParameter>& c);

  const std::string& GetId() const { return id; }
  std::string ToString() const { return "Id: " + id; }

private:
  std::string id;
};

struct EndTutorialActionResponse {
  static void Describe(GantryEngine::Class<EndTutorialActionResponse>& c);
};

/// Reports that the active tutorial ends. The caller changes the local progress.
struct EndTutorialActionParameter {
  using Response = EndTutorialActionResponse;

  static void Describe(GantryEngine::Class<EndTutorialActionParameter>& c);
};

class QueryGooglePlayGameServicesUserActionResponse {
public:
  QueryGooglePlayGameServicesUserActionResponse() = default;
  QueryGooglePlayGameServicesUserActionResponse(bool linked, std::string id,
                                                std::shared_ptr<PlayerData> playerData)
      : found(linked), userId(std::move(id)), player(std::move(playerData)) {}
  static void Describe(GantryEngine::Class<QueryGooglePlayGameServicesUserActionResponse>& c);

  /// Whether an account is linked to the sign-in.
  bool Found() const { return found; }
  /// The login id of the linked account.
  const std::string& GetUserId() const { return userId; }
  /// The state of the linked account; may be null.
  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }

  std::string ToString() const;
  bool operator==(const QueryGooglePlayGameServicesUserActionResponse& other) const;

private:
  bool found = false;
  std::string userId;
  std::shared_ptr<PlayerData> player;
};

/// Asks which account is linked to a sign-in.
class QueryGooglePlayGameServicesUserActionParameter {
public:
  using Response = QueryGooglePlayGameServicesUserActionResponse;

  QueryGooglePlayGameServicesUserActionParameter() = default;
  explicit QueryGooglePlayGameServicesUserActionParameter(std::string idToken) : token(std::move(idToken)) {}
  static void Describe(GantryEngine::Class<QueryGooglePlayGameServicesUserActionParameter>& c);

  const std::string& GetToken() const { return token; }

private:
  std::string token;
};

class LinkGooglePlayGameServicesActionResponse {
public:
  LinkGooglePlayGameServicesActionResponse() = default;
  LinkGooglePlayGameServicesActionResponse(std::string id, std::string accountPassword)
      : userId(std::move(id)), password(std::move(accountPassword)) {}
  static void Describe(GantryEngine::Class<LinkGooglePlayGameServicesActionResponse>& c);

  /// The login id of the account that is now linked, which may be another one than the session's.
  const std::string& GetUserId() const { return userId; }
  const std::string& GetPassword() const { return password; }

  std::string ToString() const { return "UserId: " + userId; }
  bool operator==(const LinkGooglePlayGameServicesActionResponse&) const = default;

private:
  std::string userId;
  std::string password;
};

/// Links an account to a sign-in.
class LinkGooglePlayGameServicesActionParameter {
public:
  using Response = LinkGooglePlayGameServicesActionResponse;

  LinkGooglePlayGameServicesActionParameter() = default;
  explicit LinkGooglePlayGameServicesActionParameter(std::string idToken) : token(std::move(idToken)) {}
  static void Describe(GantryEngine::Class<LinkGooglePlayGameServicesActionParameter>& c);

  const std::string& GetToken() const { return token; }

private:
  std::string token;
};

using ChangePlayerNameAction = GameServer::OperationAction<ChangePlayerNameActionParameter>;
using StartTutorialAction = GameServer::OperationAction<StartTutorialActionParameter>;
using EndTutorialAction = GameServer::OperationAction<EndTutorialActionParameter>;
using QueryGooglePlayGameServicesUserAction =
    GameServer::OperationAction<QueryGooglePlayGameServicesUserActionParameter>;
using LinkGooglePlayGameServicesAction =
    GameServer::OperationAction<LinkGooglePlayGameServicesActionParameter>;

}  // namespace GamePlayer
