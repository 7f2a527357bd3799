/*
 * Lists the quick chat messages of a battle and pairs each with its text name.
 */
#pragma once

#include "base/Enumeration.h"

namespace GameBattle {

/// The quick chat messages of a battle.
enum class BattleMessageType {
  Easy = 0,
  GoodGame = 1,
  GoodLuck = 2,
  Impressive = 3,
  Thanks = 4,
  WatchOut = 5
};
// The unnamed parameter only picks the overload by type. A new message needs a row here as well as
// its enumerator, or the table lacks it.
constexpr auto EnumTable(BattleMessageType) {
  return Solvane::EnumMembers<BattleMessageType>({{"Easy", BattleMessageType::Easy},
                                                  {"GoodGame", BattleMessageType::GoodGame},
                                                  {"GoodLuck", BattleMessageType::GoodLuck},
                                                  {"Impressive", BattleMessageType::Impressive},
                                                  {"Thanks", BattleMessageType::Thanks},
                                                  {"WatchOut", BattleMessageType::WatchOut}});
}

}  // namespace GameBattle
