/*
 * Checks how battle records pass through JSON: which keys are written, which are heeded when read,
 * and how an absent member differs from an empty one.
 */
#include <gtest/gtest.h>

#include "engine/registry/Json.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleInfoData.h"
#include "model/battle/FindBattleOptions.h"
#include "model/catalogs/GameConstants.h"

namespace GameBattle {
namespace {

using GantryEngine::FromJson;
using GantryEngine::ToJson;

TEST(BattleRecordsTest, RulesWritePropertyKeysAndIgnoreThemWhenRead) {
  const auto rules = BattleConfigurationData::DefaultConfiguration(GameCatalog::GameConstants());
  EXPECT_EQ(rules->GetEnergyCap(), 10);
  EXPECT_EQ(rules->GetUnitsSpeedMultiplier(), fint::one);
  const std::string json = ToJson(rules);
  // Each value appears twice, under its field name and under its property name. A raw value of
  // 4096 stands for one, so 16384 is a delay of 4.
  for (const char* key : {R"("startTimeDelay":{"raw":16384})", R"("StartTimeDelay":{"raw":16384})",
                          R"("useAI":true)", R"("UseAi":true)", R"("battleType":1)"})
    EXPECT_NE(json.find(key), std::string::npos) << key;
  EXPECT_EQ(ToJson(FromJson<BattleConfigurationData>(json)), json);
  // The property key comes last and still does not override the field.
  EXPECT_EQ(FromJson<BattleConfigurationData>(R"({"maxEnergy": 3, "MaxEnergy": 4})").maxEnergy, 3);
}

TEST(BattleRecordsTest, AbsentMembersDifferFromEmptyOnes) {
  const auto bare = FromJson<BattleInfoData>("{}");
  EXPECT_FALSE(bare.players.IsPresent() || bare.mapId.IsPresent());
  const auto empty = FromJson<BattleInfoData>(ToJson(BattleInfoData("b")));
  EXPECT_TRUE(empty.players.IsPresent() && empty.mapId.IsPresent());
  EXPECT_FALSE(FromJson<FindBattleOptions>(R"({"battleId": "b"})").mapId.IsPresent());

  // The null player is kept in the list, since the text below shows it, but GetPlayers passes over
  // it and counts one.
  const auto info =
      FromJson<BattleInfoData>(R"({"mapId": "m", "players": [null, {"id": "p", "playerTeam": 2}]})");
  EXPECT_EQ(info.GetPlayers().size(), 1U);
  EXPECT_TRUE(info.ToString().ends_with(
      "MapId: m, Players: null,Id: p, Level: 0, Name: , Rank: 0, PlayerTeam: Team2, PlayerType: Human"));
}

}  // namespace
}  // namespace GameBattle
