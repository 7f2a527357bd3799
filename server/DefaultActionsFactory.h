#pragma once

#include "server/ActionsFactory.h"

namespace GameServer {

/// The factory whose actions speak HTTP and JSON to the game server at an address (docs/game-server.md).
std::unique_ptr<ActionsFactory> MakeDefaultActionsFactory(std::string serverUrl);

}  // namespace GameServer
