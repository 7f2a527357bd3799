#pragma once

#include "base/Enumeration.h"

namespace Game {

/// The events of a battle that the computer opponent may answer with a chat message.
enum class BotReactionTrigger {
  BattleStarted = 0,
  BattleWon = 1,
  FastEnergySpent = 2,
  MotherShipEarlyActivation = 3,
  FastDamageDealt = 4,
  CompanionDestroyed = 5,
  UnitPreKilled = 6
};
constexpr auto EnumTable(BotReactionTrigger) {
  return Solvane::EnumMembers<BotReactionTrigger>(
      {{"BattleStarted", BotReactionTrigger::BattleStarted},
       {"BattleWon", BotReactionTrigger::BattleWon},
       {"FastEnergySpent", BotReactionTrigger::FastEnergySpent},
       {"MotherShipEarlyActivation", BotReactionTrigger::MotherShipEarlyActivation},
       {"FastDamageDealt", BotReactionTrigger::FastDamageDealt},
       {"CompanionDestroyed", BotReactionTrigger::CompanionDestroyed},
       {"UnitPreKilled", BotReactionTrigger::UnitPreKilled}});
}

}  // namespace Game
