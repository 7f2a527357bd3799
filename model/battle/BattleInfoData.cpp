/*
 * Maps the battle server's records to their keys and reads them where parts may be missing. The
 * map and the player list may be absent, and the list may hold null entries. The getters turn
 * these cases into an empty id and a list of real players only. GetPlayers builds on
 * GetPlayersData, so both keep the same filter and order.
 */
#include "model/battle/BattleInfoData.h"

#include "engine/registry/Conversion.h"
#include "foundation/collections/ArrayUtils.h"

namespace GameBattle {

void BattleServerInfoData::Describe(GantryEngine::Class<BattleServerInfoData>& c) {
  c.Name("GameBattle.Model.BattleServerInfoData")
      .JsonFields()
      .Field<&BattleServerInfoData::version>("version");
}

void BattlePlayerData::Describe(GantryEngine::Class<BattlePlayerData>& c) {
  c.Name("GameBattle.Model.BattlePlayerData")
      .JsonFields()
      .Field<&BattlePlayerData::id>("id")
      .Field<&BattlePlayerData::level>("level")
      .Field<&BattlePlayerData::name>("name")
      .Field<&BattlePlayerData::rank>("rank")
      .Field<&BattlePlayerData::playerTeam>("playerTeam")
      .Field<&BattlePlayerData::playerType>("playerType");
}

std::string BattlePlayerData::ToString() const { return GantryEngine::FieldsText(this); }

// Wraps empty values, because a default Optional would count as absent. Through the getters the
// two cases look alike; only the fields themselves tell them apart.
BattleInfoData::BattleInfoData(std::string id)
    : battleId(std::move(id)), mapId(Solvane::Just(std::string())), players(Solvane::Just(Players())) {}

void BattleInfoData::Describe(GantryEngine::Class<BattleInfoData>& c) {
  c.Name("GameBattle.Model.BattleInfoData")
      .JsonFields()
      .Field<&BattleInfoData::battleId>("battleId")
      .Field<&BattleInfoData::stepsPerSecond>("stepsPerSecond")
      .Field<&BattleInfoData::stepsBetweenHashes>("stepsBetweenHashes")
      .Field<&BattleInfoData::durationInSteps>("durationInSteps")
      .Field<&BattleInfoData::suddenDeathDurationInSteps>("suddenDeathDurationInSteps")
      .Field<&BattleInfoData::delayBetweenTimeCommandsInSteps>("delayBetweenTimeCommandsInSteps")
      .Field<&BattleInfoData::seed>("seed")
      .Field<&BattleInfoData::mapId>("mapId")
      .Field<&BattleInfoData::players>("players");
}

const std::string& BattleInfoData::GetMapId() const {
  // The result is a reference, so the absent case needs a string that outlives the call.
  static const std::string absent;
  const std::string* id = &absent;
  mapId.IfPresent([&id](const std::string& held) { id = &held; });
  return *id;
}

BattleInfoData::Players BattleInfoData::GetPlayersData() const {
  // Works on a copy, so the null entries stay in the field: from A, null, B the caller gets A, B.
  // The copy shares the records, so a change to a player shows in the battle's data too.
  Players present = players.ValueOrDefault();
  std::erase(present, nullptr);
  return present;
}

// The pointers own nothing. They outlive the temporary list because the players field still holds
// the records, and must not be used once the records are released.
std::vector<const IBattlePlayerInfo*> BattleInfoData::GetPlayers() const {
  std::vector<const IBattlePlayerInfo*> infos;
  for (const auto& player : GetPlayersData()) infos.push_back(player.get());
  return infos;
}

std::string BattleInfoData::ToString() const {
  using std::to_string;
  return "BattleId: " + battleId + ", StepsPerSecond: " + to_string(stepsPerSecond) +
         ", StepsBetweenHashes: " + to_string(stepsBetweenHashes) +
         ", DurationInSteps: " + to_string(durationInSteps) +
         ", SuddenDeathDurationInSteps: " + to_string(suddenDeathDurationInSteps) +
         ", DelayBetweenTimeCommandsInSteps: " + to_string(delayBetweenTimeCommandsInSteps) +
         ", Seed: " + to_string(seed) + ", MapId: " + GetMapId() +
         ", Players: " + Solvane::ArrayUtils::Join(players.ValueOrDefault(), ",");
}

}  // namespace GameBattle
