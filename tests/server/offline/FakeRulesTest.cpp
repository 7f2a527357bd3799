/*
 * Checks the rules by which the offline server makes up its data: the end of a day, the starting
 * deck, rewards, shop chests and delayed replies. Small catalogs written as JSON keep the possible
 * outcomes few, and RewardLines turns rewards into text that can be compared. Errors that the
 * rules survive are checked through the log.
 */
#include <set>

#include "engine/registry/Json.h"
#include "server/offline/FakePlayer.h"
#include "server/offline/FakeRewards.h"
#include "server/offline/FakeServerActionsWatcher.h"
#include "tests/model/player/PlayerTest.h"

namespace GameServer {
namespace {

using namespace GameCatalog;
using namespace GamePlayer;
using FakeRulesTest = PlayerTest;

/// "GOLD 100", or "a 5 +2" for five parts of a that unlock the card with id 2.
Lines RewardLines(const Rewards& rewards) {
  Lines lines;
  for (const auto& reward : rewards)
    lines.push_back((reward->GetRewardId().empty() ? reward->GetRewardType() : reward->GetRewardId()) + " " +
                    std::to_string(reward->GetAmount()) +
                    (reward->GetCard() ? " +" + std::to_string(reward->GetCard()->GetId()) : ""));
  return lines;
}

TEST_F(FakeRulesTest, TheDayEndsInLocalTimeAndNeverWithinFiveMinutes) {
  constexpr std::int64_t hour = 3600, midnight = 20000 * 24 * hour;
  const struct {
    const char* zone;
    std::int64_t now, nextLocalMidnight;
  } rows[] = {{"UTC0", 12 * hour, 24 * hour},       {"UTC0", 24 * hour - 301, 24 * hour},
              {"UTC0", 24 * hour - 180, 48 * hour}, {"BRT3", 12 * hour, 27 * hour},
              {"JST-9", 12 * hour, 15 * hour},      {"JST-9", 15 * hour - 60, 39 * hour},
              {"JST-9", 20 * hour, 39 * hour}};
  // POSIX zones count westward: BRT3 is UTC-3, with midnight at 27 hours, and JST-9 is UTC+9, with
  // midnight at 15 hours. The result is the last second before midnight. At 301 seconds before
  // midnight the same day still counts; at 180 or 60 the end moves on by 24 hours.
  for (const auto& row : rows) {
    SetTimeZone(row.zone);
    EXPECT_EQ(RoundToEndOfDay(midnight + row.now) - midnight, row.nextLocalMidnight - 1)
        << row.zone << " " << row.now;
  }
}

TEST_F(FakeRulesTest, StartingCardsThatAreUnknownOrRepeatedAreSkipped) {
  EXPECT_THROW(BuildFakePlayer(Installed(), true, 1), Solvane::KeyNotFoundException);
  // The unknown x and the second b use up no id, so b gets 1 and a gets 2. With one card per deck,
  // each stock selects just b.
  Install(R"({"Id": "StartingCards", "Value": "b,x,b,a"}, {"Id": "NumberOfCardsInDeck", "Value": "1"})");
  const auto deck = BuildFakePlayer(Installed(), true, 1)->GetDeck();
  EXPECT_EQ(deck->FindCardsIdsByCardsTypes({"b", "a"}), (std::vector{1, 2}));
  EXPECT_EQ(deck->GetSelectedStockId(), 0);
  for (const StockData& stock : deck->GetStocks()) EXPECT_EQ(stock.GetSelectedCardsIds(), std::vector{1});
  EXPECT_EQ(logged, (Lines{"Error: No starting card found with Id: x", "Exception: Duplicated cardType b"}));
}

TEST_F(FakeRulesTest, ChestsDrawOnlyEnabledCardsAndUnlockEachOnce) {
  const PlayerData player;
  const auto one = FromJson<CardsCatalog>(R"({"entries": [{"Id": "off"}, {"Id": "a", "Enabled": true}]})");
  // The card "off" is not enabled, so both draws give a. The first unlocks it with id 1, the
  // second brings parts only.
  EXPECT_EQ(RewardLines(GetOpenedChestRewards(player, one)), (Lines{"GOLD 100", "a 5 +1", "a 5"}));
  EXPECT_EQ(RewardLines(GetOpenedChestRewards(player, CardsCatalog())), Lines{"GOLD 100"});
  EXPECT_EQ(RewardLines(GetSpeedupRewards(player)), Lines{"GOLD 100"});
  EXPECT_EQ(RewardLines(GetBattleRewards(player, ChestsCatalog())), Lines{"GOLD 100"});
}

TEST_F(FakeRulesTest, ShopChestsFollowTheirChances) {
  const auto cards = FromJson<CardsCatalog>(R"({"entries": [{"Id": "c", "Enabled": true},
    {"Id": "r", "Enabled": true, "CardRarity": 1}, {"Id": "e", "CardRarity": 2}]})");
  const auto chances = FromJson<ChestsChancesCatalog>(R"({"entries": [{"ChestType": "wood", "Gold": 10,
    "GoldTolerance": 20, "Common": 10, "Rare": 3, "RareAdditionalAmount": 2, "Epic": 1}]})");
  const auto item = FromJson<ShopItemDefinition>(R"({"ItemType": "CHEST", "ItemId": "wood"})");
  std::set<std::string> seen;
  for (int i = 0; i < 100; ++i)
    for (const std::string& line : RewardLines(GetShopItemRewards(item, PlayerData(), chances, cards)))
      seen.insert(line);
  // A hundred draws make it all but certain that each outcome appears, and the set allows no
  // other. The rare card comes 3 or 4 times, not 5, and the epic one is missing because it is not
  // enabled.
  EXPECT_EQ(seen, (std::set<std::string>{"GOLD 9", "GOLD 10", "GOLD 11", "c 10 +1", "r 3 +2", "r 4 +2"}));
  EXPECT_EQ(GetShopItemRewards(item, PlayerData(), ChestsChancesCatalog(), cards), Rewards());
  EXPECT_EQ(BuildFakeShopCardsData(1, cards).GetCards().size(), 2U);
}

TEST_F(FakeRulesTest, PendingRepliesCompleteTogetherInUnscaledTime) {
  GetTime().SetTimeScale(0);
  int completed = 0;
  FakeServerActionsWatcher::Watch([] { throw Solvane::Exception("broken"); });
  Pass(0.1);
  FakeServerActionsWatcher::Watch([&] {
    ++completed;
    FakeServerActionsWatcher::Watch([&] { ++completed; });
  });
  // Counted from the second Watch, the steps end at 0.12, 0.24, 0.36 and 0.48 seconds. The
  // callback added inside the other one waits for a delay of its own.
  for (const int expected : {0, 1, 1, 2}) {
    Pass(0.12);
    EXPECT_EQ(completed, expected);
  }
  EXPECT_EQ(logged, Lines{"Exception: broken"});
}

}  // namespace
}  // namespace GameServer
