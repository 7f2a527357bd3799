/*
 * Adds up deployments and damage for the team in mainPlayerTeam. A report about another team's
 * unit returns early; otherwise GetUnitStats finds or creates the entry for the unit's definition
 * id. Damage goes both to that entry and to a battle total.
 */
#include "battle/rules/BattleStats.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/units/Unit.h"

namespace GameBattle {

// The reference points into the units vector, so it must not be held across another call, which
// may append and reallocate.
UnitStats& BattleStats::GetUnitStats(const Unit& unit) {
  const std::string& id = unit.GetDefinition().GetId();
  const auto known =
      std::find_if(units.begin(), units.end(), [&](const UnitStats& stats) { return stats.id == id; });
  return known != units.end() ? *known : units.emplace_back(UnitStats{.id = id});
}

void BattleStats::UnitDeployed(const Unit& unit) {
  if (unit.GetPlayerTeam() != mainPlayerTeam) return;
  // A longer list afterwards means the id was new, so later deployments leave the level alone.
  const std::size_t unitsBefore = units.size();
  UnitStats& stats = GetUnitStats(unit);
  if (units.size() > unitsBefore) stats.level = unit.GetLevel();
  stats.usages++;
}

void BattleStats::SetDamage(const Unit& unit, const DamageInfo& damageInfo,
                            const WorldEntity* actualDamager) {
  if (unit.GetPlayerTeam() != mainPlayerTeam || actualDamager == nullptr) return;
  const int damage = damageInfo.amount.ToInt();
  GetUnitStats(unit).damageReceived += damage;
  receivedDamage += damage;
}

void BattleStats::IncrementCausedDamage(const Unit& unit, int damage) {
  if (unit.GetPlayerTeam() != mainPlayerTeam) return;
  GetUnitStats(unit).damageCaused += damage;
  causedDamage += damage;
}

}  // namespace GameBattle
