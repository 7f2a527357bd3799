/*
 * Checks the rules of the player's data, from single amounts up to rewards, chests, quests and
 * offers. Many tests run a table of rows through the same calls, with costs and goals taken from
 * the installed test catalogs, so the expected numbers depend on those. Other tests build up one
 * object step by step, and their later expectations rest on the state left by earlier calls.
 * Refused actions show up as an exception, as an exact log line or as an unchanged value.
 */
#include "tests/model/player/PlayerTest.h"

namespace GamePlayer {
namespace {

using GameQuest::QuestData;
using std::make_shared;

TEST_F(PlayerTest, AmountsSaturateAndStopAtZero) {
  CurrencyData gold;
  gold.Set(MAX_AMOUNT - 47);
  // The sum would pass the maximum by 53 and is cut to it.
  gold.Add(100);
  EXPECT_EQ(gold.GetAmount(), MAX_AMOUNT);
  gold.Set(5);
  // Negative arguments change nothing, so the 5 stays.
  gold.Set(-1);
  gold.Add(-1);
  gold.Remove(-1);
  EXPECT_EQ(gold.GetAmount(), 5);
  // Taking 8 from 5 stops at 0 and does not go into debt.
  gold.Remove(8);
  EXPECT_EQ(gold.GetAmount(), 0);

  auto parts = Solvane::FromJson<CardPartsData>(R"({"amounts": {"z": 3, "b": 1}})");
  // Adding 0 creates no entry, and removing the last part of "b" deletes its entry. The types keep
  // the order in which they came, so "z" stays ahead of "c".
  parts.Add("none", 0);
  parts.Add("c", 2);
  parts.Add("z", MAX_AMOUNT);
  parts.Remove("b", 1);
  EXPECT_EQ(parts.GetCardsTypes(), (Lines{"z", "c"}));
  EXPECT_EQ(parts.GetAmount("z"), MAX_AMOUNT);
  // The sum over the types is capped too: the maximum plus 2 is still the maximum.
  EXPECT_EQ(parts.GetAllAmounts(), MAX_AMOUNT);
}

TEST_F(PlayerTest, DeckKeepsCardsUniqueAndStocksInOrder) {
  DeckData deck;
  EXPECT_EQ(deck.GetNextCardId(), 1);
  deck.AddNewCard(make_shared<CardData>(7, "a", 2));
  const auto a = deck.FindOwnedCardById(7), b = deck.AddNewCard("b"), c = deck.AddNewCard("c");
  // A new id is one above the highest owned, so after 7 come 8 for b and 9 for c.
  EXPECT_EQ(b->GetId(), 8);
  // Neither a type nor an id may be owned twice: "a" repeats a type, and the next line repeats id
  // 7.
  EXPECT_THROW(deck.AddNewCard("a"), Solvane::Exception);
  EXPECT_THROW(deck.AddNewCard(make_shared<CardData>(7, "d", 0)), Solvane::Exception);
  // Ids come in the order of the types asked for, and "d", which is not owned, is skipped.
  EXPECT_EQ(deck.FindCardsIdsByCardsTypes({"c", "d", "a"}), (std::vector{9, 7}));

  deck.SetSelectedCards(1, {a, a, b});
  deck.SetSelectedCards(2, {c, b, a});
  EXPECT_EQ(deck.GetSelectedCardsTypes(), (Lines{"c", "b", "a"}));
  EXPECT_FALSE(deck.IsSelectedCardType(1, "c"));
  deck.RemoveCard(*a);
  // Stock 1 was given a twice; removing the card leaves no trace of it there, only b with id 8.
  EXPECT_EQ(deck.GetStocks()[1].GetSelectedCardsIds(), std::vector{8});
  deck.CheatRemoveChard(9);
  EXPECT_EQ(deck.GetSelectedCards(), CardList{b});
  EXPECT_TRUE(deck.IsSelectedCardTypeInAnyStock("b"));

  // Selecting a stock that does not exist yet is no error: it reads as empty until cards are set
  // for it.
  deck.SetSelectedStockId(5);
  EXPECT_EQ(deck.GetSelectedCards(), CardList{});
  deck.SetSelectedCards(5, {b});
  EXPECT_TRUE(deck.IsSelectedCardType("b"));
}

TEST_F(PlayerTest, UpgradeNeedsANextLevelGoldAndParts) {
  const struct {
    const char* type;
    int level, gold, parts;
    bool affordable;
  } rows[] = {{"a", 0, 5, 2, true},  {"a", 0, 4, 2, false},     {"a", 0, 5, 1, false},
              {"a", 1, 20, 4, true}, {"a", 2, 999, 999, false}, {"unknown", 0, 999, 999, false}};
  for (const auto& row : rows) {
    PlayerData player;
    // The card comes along with the parts reward, which puts it into the deck at the row's level.
    player.ApplyRewards({make_shared<RewardData>(RewardType::Gold, row.gold),
                         make_shared<RewardData>(RewardType::CardParts, row.type, row.parts,
                                                 make_shared<CardData>(1, row.type, row.level))});
    EXPECT_EQ(player.HasResourcesToUpgradeCard(row.type, Installed().GetCards(),
                                               Installed().GetCardsParametersLevels()),
              row.affordable)
        << player.ToString();
  }
}

TEST_F(PlayerTest, RewardsStopAtACardThatIsOwned) {
  PlayerData player;
  player.GetDeck()->AddNewCard("a");
  const Rewards rewards = {
      make_shared<RewardData>(RewardType::Gems, 3),
      nullptr,
      make_shared<RewardData>("gems", 3),
      make_shared<RewardData>(RewardType::CardParts, "b", 4),
      make_shared<RewardData>(RewardType::CardParts, "a", 4, make_shared<CardData>(2, "a", 0)),
      make_shared<RewardData>(RewardType::Gold, 3)};
  // Rewards apply in order and are not rolled back. The null and the unknown type "gems" are
  // skipped, so gems end at 3. The reward with the owned card throws before its parts are added,
  // and the gold behind it is never reached.
  EXPECT_THROW(player.ApplyRewards(rewards), Solvane::Exception);
  EXPECT_EQ(player.GetInventory().ToString(),
            "[InventoryData: gold=[CurrencyData: amount=0], gems=[CurrencyData: amount=3], "
            "cardParts=[CardPartsData: amounts=[b: 4]], chests=[ChestsData: chests=[]]]");
  EXPECT_EQ(player.GetDeck()->GetOwnedCards().size(), 1U);
}

TEST_F(PlayerTest, ChestStatesTimesAndPrices) {
  constexpr std::int64_t now = 1000;
  const struct {
    std::int64_t start, end;
    ChestState state;
    // An end equal to now already counts as opened. The price fits one gem for each started 600
    // seconds: 600 cost 1, 601 cost 2. A closed chest is priced by its full duration, though its
    // remaining time reads as the maximum.
    int remaining, gems;
  } rows[] = {{0, 0, ChestState::Closed, MAX_AMOUNT, 2},
              {1, now, ChestState::Opened, 0, 0},
              {1, now + 1, ChestState::Opening, 1, 1},
              {1, now + 600, ChestState::Opening, 600, 1},
              {1, now + 601, ChestState::Opening, 601, 2},
              {1, INT64_MAX, ChestState::Opening, MAX_AMOUNT, MAX_AMOUNT}};
  for (const auto& row : rows) {
    const ChestData chest(1, "wood", 0, row.start, row.end, 0);
    SCOPED_TRACE(chest.ToString());
    EXPECT_EQ(chest.GetChestState(now), row.state);
    EXPECT_EQ(chest.GetRemainingTime(now), row.remaining);
    EXPECT_EQ(chest.GetOpeningSpeedupCostInGems(now, Installed().GetChests()), row.gems);
  }
  // A setting of 0 must not divide by zero: it works like one second per gem, so the closed chest
  // costs its 601 seconds.
  Install(R"({"Id": "OpeningChestSpeedupCostSeconds", "Value": "0"})");
  EXPECT_EQ(ChestData(1, "wood", 0, 0).GetOpeningSpeedupCostInGems(now, Installed().GetChests()), 601);
}

TEST_F(PlayerTest, ChestsFillSlotsAndOpenOneAtATime) {
  ChestsData chests;
  const auto first = make_shared<ChestData>(4, "wood", 0, 2);
  chests.AddChest(first);
  while (chests.AddChest("wood", 0)) continue;
  chests.AddChest(make_shared<ChestData>(9, "wood", 0, -1));
  std::vector<int> slots;
  for (const auto& chest : chests.GetChests()) slots.push_back(chest->GetSlotNumber());
  // New chests take the lowest free slot, so with 2 taken they get 0, 1 and 3, and then adding by
  // type is refused. A ready-made chest with slot -1 is still accepted and lands in 0, which is
  // already taken.
  EXPECT_EQ(slots, (std::vector{2, 0, 1, 3, 0}));

  const auto second = chests.FindById(5);
  first->StartOpening(ChestData(0, "", 0, 10, 20, 0));
  // The first chest runs until 20, so it blocks others at 19 but no longer at 20, even before it
  // is finished.
  EXPECT_FALSE(chests.CanStartOpeningChest(*second, 19));
  EXPECT_TRUE(chests.CanStartOpeningChest(*second, 20));
  chests.FinishOpeningChest(*first, 20);
  EXPECT_TRUE(first->IsEmpty());
  EXPECT_FALSE(chests.FindChestBySlotNumber(2).IsPresent());
  EXPECT_EQ(logged, Lines{});
  // The second chest was never started, so finishing it logs an error.
  chests.FinishOpeningChest(*second, 20);
  EXPECT_EQ(logged, Lines{"Error: Can't open the chest"});
  EXPECT_EQ(chests.GetClosedChestsCount(), 3);
}

TEST_F(PlayerTest, OnlyTheFirstChestDecidesWhetherSlotsAreRepaired) {
  // In the first row the first chest lacks a slot, so all are renumbered and the second moves from
  // 3 to 1. In the second row the first has one, so the second keeps the -1 of a missing slot.
  for (const auto& [json, secondSlot] : {std::pair{R"({"chests": [{}, {"slotNumber": 3}]})", 1},
                                         std::pair{R"({"chests": [{"slotNumber": 2}, {}]})", -1}}) {
    auto chests = Solvane::FromJson<ChestsData>(json);
    chests.CheckAndFixIntegrity(Installed());
    EXPECT_EQ(chests.GetChests()[1]->GetSlotNumber(), secondSlot);
  }
}

TEST_F(PlayerTest, FreeChestsAccrueAndKeepTheirProgress) {
  constexpr std::int64_t now = 1'000'000;
  const struct {
    std::int64_t last;
    int available, seconds;
    // A chest accrues every 28800 seconds, up to 2. After 30000 seconds 1 is available and the
    // next is due at 57600, in 27600 seconds. Opening moves the time forward by one period, to now
    // - 1200, so the spare 1200 seconds are kept. Time beyond two periods is lost.
    std::int64_t lastAfterOpening;
  } rows[] = {{0, 2, 0, now - 28800},
              {now - 30000, 1, 27600, now - 1200},
              {now - 100000, 2, 0, now - 28800},
              {now + 10, 0, 28810, now + 10}};
  for (const auto& row : rows) {
    FreeChestData chest(row.last);
    EXPECT_EQ(chest.GetAvailableChests(now), row.available);
    EXPECT_EQ(chest.GetSecondsToNextFreeChest(now), row.seconds);
    chest.Open(now);
    EXPECT_EQ(chest.GetLastChestOpeningServerTime(), row.lastAfterOpening);
  }
  // Only the row with a time in the future has no chest to open, hence a single error.
  EXPECT_EQ(logged, Lines{"Error: Chest can't be opened"});
}

TEST_F(PlayerTest, XpRaisesTheLevel) {
  const struct {
    int before, added, level, xp;
  } rows[] = {{0, 99, 0, 99}, {0, 100, 1, 0},         {0, 250, 1, 150},
              {0, 350, 2, 0}, {50, MAX_AMOUNT, 2, 0}, {7, -5, 0, 7}};
  for (const auto& row : rows) {
    PlayerProgressData progress;
    progress.CheatSetXp(row.before);
    progress.AddXp(row.added, Installed().GetPlayerLevels());
    EXPECT_EQ(std::pair(progress.GetLevel(), progress.GetXp()), std::pair(row.level, row.xp));
  }
  EXPECT_EQ(logged, Lines{"Error: amount < 0"});
}

TEST_F(PlayerTest, OneTutorialRunsAtATime) {
  TutorialProgressData tutorials;
  // Starting A again while it runs is silent; starting B is refused with the first error. The
  // second EndTutorial then finds nothing active and logs the other.
  for (const char* id : {"A", "A", "B"}) tutorials.StartTutorial(id);
  tutorials.EndTutorial();
  tutorials.EndTutorial();
  EXPECT_EQ(tutorials.GetFinishedTutorials(), Lines{"A"});
  EXPECT_EQ(logged, (Lines{"Error: Can't start a new tutorialId if there's a different one active.",
                           "Error: No activeTutorialId to end."}));
  // A tutorial is never both active and finished: making A active takes it off the finished list,
  // and finishing it clears the active id.
  tutorials.CheatSetActiveTutorialId("A");
  EXPECT_EQ(tutorials.GetFinishedTutorials(), Lines{});
  tutorials.CheatAddFinishedTutorial("A");
  EXPECT_EQ(tutorials.GetActiveTutorialId(), "");
}

TEST_F(PlayerTest, QuestsMeasureTheGrowthOfTheirCounter) {
  const auto player = Solvane::FromJson<PlayerData>(R"({"playerStats": {"matchStats":
    {"multiplayerWon": 20, "multiplayerWonFullScore": 12, "opponentShipsDestroyed": 15}}})");
  const auto& quests = Installed().GetQuests();
  const struct {
    const char* id;
    int start, progress;
    bool claimable;
  } rows[] = {{"win", 19, 1, false},       {"win", 10, 3, true},   {"win", 25, 0, false},
              {"win", INT32_MIN, 3, true}, {"full", 10, 2, false}, {"sink", 10, 5, false},
              {"odd", 0, 0, false},        {"", 0, 0, false}};
  for (const auto& row : rows) {
    const QuestData quest(row.id, 0, row.start, false);
    EXPECT_EQ(quest.GetProgressAmount(quests, player), row.progress) << quest.ToString();
    EXPECT_EQ(quest.CanBeClaimed(quests, player), row.claimable) << quest.ToString();
  }
  QuestData claimed("win", 0, 0, true);
  EXPECT_FALSE(claimed.CanBeClaimed(quests, player));
  // One win short of the goal of 3 leaves a progress of 2.
  claimed.CheatSetRemainingAmount(1, quests, player);
  EXPECT_EQ(claimed.GetProgressAmount(quests, player), 2);
}

TEST_F(PlayerTest, OffersGetDearerAndExpire) {
  GameShop::ShopCardData offer("common", "a", 3, 3, 100, 20, GameShop::PriceType::Gold);
  // The price grows by 20 with each purchase. After the third the offer is sold out and costs the
  // maximum, and buying once more leaves the remaining count at 0.
  for (const int price : {100, 120, 140, MAX_AMOUNT, MAX_AMOUNT}) {
    EXPECT_EQ(offer.GetCurrentPrice(), price);
    offer.CardPurchased();
  }
  EXPECT_EQ(offer.GetRemaining(), 0);
  // Eight of nine are sold, so the increase is about twice the maximum and has to be cut instead
  // of overflowing.
  EXPECT_EQ(GameShop::ShopCardData("", "", 9, 1, 1, MAX_AMOUNT / 4, "").GetCurrentPrice(), MAX_AMOUNT);
  const GameShop::ShopCardsData offers({}, 50);
  EXPECT_TRUE(offers.IsValid(49));
  // The offers expire at second 50 itself, not one later.
  EXPECT_FALSE(offers.IsValid(50));
}

}  // namespace
}  // namespace GamePlayer
