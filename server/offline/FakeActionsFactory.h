#pragma once

// The offline server: it answers every operation on this device, from the catalogs and the player's state.
// Its replies pass through the same operations as a real server's. It stores nothing, so every login starts a
// new player, whose role is "ADMIN".

#include "server/ActionsFactory.h"

namespace GameServer {

struct FakeServerSettings {
  std::shared_ptr<GameCatalog::Catalogs> catalogs;  // initialised
  bool skipTutorial = true;                         // a new player has finished every tutorial
  std::string password;                             // of every new account
};

/// The factory whose actions the offline server answers.
std::unique_ptr<ActionsFactory> MakeFakeActionsFactory(FakeServerSettings settings);

/// Sets the function that gives the UDP port of the development battle server, where offline matchmaking
/// sends the player. Without one, matchmaking fails.
void SetFakeBattleServerPort(int (*getPort)());

}  // namespace GameServer
