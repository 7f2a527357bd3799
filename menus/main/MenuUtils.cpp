#include "menus/main/MenuUtils.h"

#include "engine/device/Device.h"
#include "foundation/startup/VersionName.h"

namespace Game {

std::int64_t GetServerNow() { return GameServer::Server::Instance()->GetServerTime().GetNow(); }

std::string GetClientVersionText() {
  const GameServer::ServerType server = GameServer::Server::Instance()->GetServerType();
  const std::string version =
      "v" + GetDevice().facts.applicationVersion + "." + VersionName::GetVersionName();
  return server == GameServer::ServerType::Production ? version : version + " " + EnumText(server);
}

}  // namespace Game
