#pragma once

// Sends cheats for the logged-in player, and draws the rows that do so. A cheat that fails reloads the game.

#include "server/Server.h"

namespace Game::CheatMenu {

using GamePlayer::CheatActionParameter;

/// A cheat request for the logged-in player and the installed catalogs.
CheatActionParameter BuildCheatActionParameter(std::string cheatId, std::vector<std::string> parameters);

/// Queues a cheat on the game server.
void CallCheat(CheatActionParameter parameter,
               GameServer::OnSuccess<GamePlayer::CheatActionResponse> onSuccess = nullptr);
/// Builds a cheat request and queues it.
void CallCheat(std::string cheatId, std::vector<std::string> parameters,
               GameServer::OnSuccess<GamePlayer::CheatActionResponse> onSuccess = nullptr);

/// Draws an integer editor that sends the cheat built from each new value.
void CheatButton(const std::string& cheatName, int value, int min, int max, const std::vector<int>& deltas,
                 const std::function<CheatActionParameter(int)>& build);
/// Draws a selector whose button sends the cheat built from the selected id, and returns that id.
std::string CheatButton(const std::string& cheatName, const std::string& selectedId,
                        const std::vector<std::string>& ids,
                        const std::function<CheatActionParameter(const std::string&)>& build);

}  // namespace Game::CheatMenu
