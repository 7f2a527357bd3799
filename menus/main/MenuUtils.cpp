/*
 * Gathers server time, label texts and the copying of the player's id from the session's
 * singletons; nothing is cached, so each call gives the present state.
 */
#include "menus/main/MenuUtils.h"

#include "engine/device/Device.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/startup/VersionName.h"
#include "model/game/GameData.h"
#include "ui/common/popups/FloatingMessage.h"

namespace Game {

std::int64_t GetServerNow() { return GameServer::Server::Instance()->GetServerTime().GetNow(); }

std::string GetClientVersionText() {
  const GameServer::ServerType server = GameServer::Server::Instance()->GetServerType();
  const std::string version =
      "v" + GetDevice().facts.applicationVersion + "." + VersionName::GetVersionName();
  // Any server type but Production is appended after a space, by its name in the enum's table.
  return server == GameServer::ServerType::Production ? version : version + " " + EnumText(server);
}

std::string GetPlayerIdText() {
  return LocalizationManager::Instance()->GetText("TID_player_ID") + ": " + GamePlayer::GameData::GetId();
}

void CopyPlayerId() {
  // Copies the bare id, without the label that GetPlayerIdText puts before it.
  GetDevice().SetClipboard(GamePlayer::GameData::GetId());
  FloatingMessage::ShowFloatingMessage("FloatingMessage", "TID_copied", Vector3::zero);
}

}  // namespace Game
