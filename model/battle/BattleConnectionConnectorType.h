#pragma once

#include "base/Enumeration.h"

namespace GameBattle {

/// Whether a battle runs against the computer on this phone or through a realtime server.
enum class BattleConnectionConnectorType { Singleplayer = 0, Multiplayer = 1 };
constexpr auto EnumTable(BattleConnectionConnectorType) {
  return Solvane::EnumMembers<BattleConnectionConnectorType>(
      {{"Singleplayer", BattleConnectionConnectorType::Singleplayer},
       {"Multiplayer", BattleConnectionConnectorType::Multiplayer}});
}

}  // namespace GameBattle
