/*
 * Keeps the login's results, the failure counters and the game constants in one session object
 * behind GameData's static methods. Init replaces the login values and leaves counters and
 * constants alone, whereas Reset replaces everything.
 */
#include "model/game/GameData.h"

#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/player/PlayerData.h"

namespace GamePlayer {

namespace {

struct Session {
  std::string id;
  std::string token;
  std::string role;
  std::shared_ptr<PlayerData> player;
  GameServer::ConnectivityStats connectionStats;
  GameCatalog::GameConstants gameConstants;
};

// Built on first use, so it is ready whichever code asks first.
Session& GetSession() {
  static Session session;
  return session;
}

}  // namespace

void GameData::Init(std::string id, std::string token, std::string role, std::shared_ptr<PlayerData> player) {
  Session& session = GetSession();
  session.id = std::move(id);
  session.token = std::move(token);
  session.role = std::move(role);
  session.player = std::move(player);
}

// Assigns into the same object, so references from the getters stay valid but now show the initial
// values.
void GameData::Reset() { GetSession() = {}; }

const std::string& GameData::GetId() { return GetSession().id; }
const std::string& GameData::GetToken() { return GetSession().token; }
const std::string& GameData::GetRole() { return GetSession().role; }
const std::shared_ptr<PlayerData>& GameData::GetPlayer() { return GetSession().player; }
GameServer::ConnectivityStats& GameData::GetConnectionStats() { return GetSession().connectionStats; }
GameCatalog::GameConstants& GameData::GetGameConstants() { return GetSession().gameConstants; }

std::shared_ptr<GameCatalog::MapDefinition> GameData::GetCurrentMap() {
  // The rating comes from the player, so the maps aren't asked without one.
  return GetPlayer() ? GameCatalog::Catalogs::Instance().GetMaps().FindByMMR(GetPlayer()->GetMMR()) : nullptr;
}

}  // namespace GamePlayer
