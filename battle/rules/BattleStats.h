#pragma once

// What the local player's side did in a battle, for the reports after it. Never read by the rules, and no
// part of the state hash.

#include <cstdint>
#include <string>
#include <vector>

#include "battle/rules/definitions/DeckConfiguration.h"

namespace GameBattle {

struct UnitStats {
  std::string id;  // of the unit definition
  int level = 0;   // of the first one deployed
  int usages = 0;  // deployments
  std::int64_t damageReceived = 0;
  int damageCaused = 0;
};

struct BattleStats {
  // Filled at the battle's start.
  std::string battleId;
  std::string mapId;
  PlayerTeam mainPlayerTeam = PlayerTeam::None;  // the team that is counted
  DeckConfiguration deckConfiguration;
  bool isBotBattle = false;

  // Counted while it runs; units in the order of their first report.
  int receivedDamage = 0;
  int causedDamage = 0;
  std::vector<UnitStats> units;

  // Filled at its end; whole seconds.
  PlayerTeam winningTeam = PlayerTeam::None;
  BattleType battleType = BattleType::Tutorial;
  int duration = 0;
  int remainingSuddenDeathTime = 0;
  bool playingSuddenDeath = false;
  bool playingLastMinute = false;

  // Counts a deployment. Here and below, units of other teams are ignored.
  void UnitDeployed(const Unit& unit);
  /// Counts damage that a unit received, unless there is no damager.
  void SetDamage(const Unit& unit, const DamageInfo& damageInfo, const WorldEntity* actualDamager);
  void IncrementCausedDamage(const Unit& unit, int damage);

private:
  UnitStats& GetUnitStats(const Unit& unit);
};

}  // namespace GameBattle
