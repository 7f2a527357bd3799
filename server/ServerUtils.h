#pragma once

#include "server/Server.h"

namespace GameServer::ServerUtils {

/// Whether the client speaks to a server for developers: the offline, the test or the development one.
inline bool DevToolsEnabled() {
  const ServerType type = Server::Instance()->GetServerType();
  return type == ServerType::Fake || type == ServerType::Test || type == ServerType::Dev;
}

}  // namespace GameServer::ServerUtils
