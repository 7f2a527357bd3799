#pragma once

#include "server/operations/CheatOperation.h"

namespace GameServer {

/// The offline server's reply to a cheat for `player`. An unknown cheat is logged and gets an empty reply;
/// bad parameters, or a card or chest that the player lacks, throw.
GamePlayer::CheatActionResponse BuildFakeCheatResponse(const GamePlayer::CheatActionParameter& cheat,
                                                       const GamePlayer::PlayerData& player);

}  // namespace GameServer
