#pragma once

#include "model/game/ConnectivityStats.h"
#include "model/game/PlayerUtils.h"
#include "model/player/Records.h"

namespace GamePlayer {

/// What the last login has established. A reload leaves it standing until the next loading overwrites it.
class GameData {
public:
  GameData() = delete;

  /// Stores the outcome of a login.
  static void Init(std::string id, std::string token, std::string role, std::shared_ptr<PlayerData> player);
  /// Goes back to the state before the first login, counters and constants included. Runs when the host ends.
  static void Reset();

  /// The account's login id; empty before the first login.
  static const std::string& GetId();
  /// The session token. Keep it out of the log.
  static const std::string& GetToken();
  /// One of UserRoles; empty before the first login.
  static const std::string& GetRole();
  static bool IsRoleAdmin() { return GetRole() == UserRoles::Admin; }
  static bool IsRoleTester() { return GetRole() == UserRoles::Tester; }
  /// Whether the developer features are unlocked.
  static bool IsRoleAdminOrTester() { return IsRoleAdmin() || IsRoleTester(); }

  /// The player's state; null before the first login.
  static const std::shared_ptr<PlayerData>& GetPlayer();
  /// The map that the player's rating has reached; null without a player.
  static std::shared_ptr<GameCatalog::MapDefinition> GetCurrentMap();

  /// The counts of connection failures, which outlast reloads.
  static GameServer::ConnectivityStats& GetConnectionStats();
  /// The one constants object, refilled in place whenever catalogs are installed.
  static GameCatalog::GameConstants& GetGameConstants();
};

}  // namespace GamePlayer
