// Each operation over HTTP: what is sent, and what happens to the player.

#include "engine/registry/Json.h"
#include "model/battle/BattleInfoData.h"
#include "server/ShopItemPurchaseStrategy.h"
#include "tests/server/WebServerTest.h"

namespace GameServer {
namespace {

using namespace GameBattle;
using namespace GamePlayer;
using namespace GameQuest;
using namespace GameShop;

// Must equal the serverTime in SampleReplies::Login, because rows pass it as the current time: a
// chest that ends at 2,000,000,060 then has 60 seconds left.
constexpr std::int64_t LOGIN_TIME = 2'000'000'000;
// The null entry has to be skipped when rewards are given: gold grows from 1000 to 1025, and the
// purchase test counts one reward, not two.
const std::string GOLD_REWARD = R"([{"rewardType":"GOLD","amount":25},null])";

// Runs one table of operations through success, failure and unusable replies, and tests cheats,
// battle counts and purchases separately. Everything starts from the player in
// SampleReplies::PLAYER.
class OperationsTest : public WebServerTest {
protected:
  // The path leaves out "/v1/". An empty `sent` means a GET without a body; otherwise it is the
  // exact body of a POST. The functions reach the player through the fixture when they are called,
  // not when the table is built, so they see the player of the latest login.
  struct Row {
    std::string path, sent, reply;
    std::function<void()> ask;
    std::function<bool()> queued;   // holds as soon as the operation is asked for
    std::function<bool()> applied;  // holds after its reply
  };

  OperationsTest() { LogIn(); }

  int Gold() const { return player->GetInventory().GetGold().GetAmount(); }
  int Gems() const { return player->GetInventory().GetGems().GetAmount(); }
  int Parts(const char* type) const { return player->GetInventory().GetCardParts().GetAmount(type); }
  // Gives a null pointer for a chest that is gone, which rows use to check that an opened chest
  // was removed.
  std::shared_ptr<ChestData> Chest(int id) const { return player->GetInventory().GetChests().FindById(id); }
  std::shared_ptr<CardData> Card(int id) const { return player->GetDeck()->FindOwnedCardById(id); }
  ShopCardsData& Offers() const { return player->GetDynamicShop().GetShopCards(); }
  // Needs an active quest, as the sample player has; it is dereferenced unchecked.
  QuestData& Quest() const { return *player->GetQuests().GetActiveQuest(); }

  /// A battle in which the player is the second one.
  static std::shared_ptr<BattleInfoData> Battle() {
    // The id is the sample player's userId, not the login id, so a winnerId of "user-7" is a
    // victory and team2Score is the player's own score.
    return GantryEngine::FromJson<std::shared_ptr<BattleInfoData>>(
        R"({"battleId":"b1","players":[{"id":"other"},{"id":"user-7"}]})");
  }

  /// Asks for an operation that reports as "it".
  template <class Request, class Result>
  void Ask(Result (Server::*operation)(Request, OnSuccess<typename Request::Response>, OnError),
           std::type_identity_t<Request> request) {
    (*server.*operation)(request, Ok("it"), Failed("it"));
  }

  // Sets the reply first, then asks and waits, and returns the events that this one cheat caused.
  // The reply goes unused if the cheat is refused before it is sent.
  Lines Cheat(const std::string& id, Lines parameters, const std::string& reply = "{}") {
    http.On("/v1/cheat", {.body = reply});
    Ask(&Server::Cheat, {player, catalogs, id, std::move(parameters)});
    return Settle();
  }

  // The expectations hold only for a freshly logged-in sample player with 1000 gold, 500 gems and
  // 50 parts of Card_Pincer, so each row needs its own login.
  std::vector<Row> GetRows() {
    // Looked up once and copied into the lambdas, which outlive this call.
    const auto level = catalogs.GetCardsParametersLevels().FindByRarityAndLevel(CardRarity::Common, 1);
    const auto item = catalogs.GetShopItems().FindById("Shop_GoldPinch");
    // Compares the whole player with a newly parsed sample. As `queued` it shows that an operation
    // leaves the player alone until its reply is there.
    const auto unchanged = [this] {
      return *player == *GantryEngine::FromJson<std::shared_ptr<PlayerData>>(SampleReplies::PLAYER);
    };
    return {
        {"catalog/c1", "", R"({"Id":"c1"})",
         [this] { server->GetCatalog(GameCatalog::GetCatalogActionParameter("c1"), Ok("it"), Failed("it")); },
         unchanged, unchanged},
        {"player/chest/startOpening", R"({"chestId":1})",
         R"({"chest":{"id":9,"chestOpeningStartServerTime":2000000000,"chestOpeningEndServerTime":2000000060}})",
         [this] {
           // The reply carries id 9, yet chest 1 must still be found under its own id and take
           // over just the opening times.
           Ask(&Server::StartOpeningChest, {Chest(1), catalogs.GetChests()});
         },
         unchanged, [this] { return Chest(1)->GetRemainingTime(LOGIN_TIME) == 60; }},
        {"player/chest/finishOpening", R"({"chestId":2})",
         R"({"rewards":[{"rewardType":"CHEST","chest":{"id":4,"chestType":"courier_Vault"}}]})",
         [this] {
           // Chest 2 ended 1000 seconds before the login, so it is ready. Its reward, chest 4,
           // must land in slot 1: slots 0 and 2 are taken, so chest 2 has to leave before the
           // rewards are given.
           Ask(&Server::FinishOpeningChest, {Chest(2), player, LOGIN_TIME});
         },
         unchanged, [this] { return !Chest(2) && Chest(4)->GetSlotNumber() == 1; }},
        {"player/chest/speedupOpening", R"({"chestId":3})",
         R"({"costInGems":7,"rewards":)" + GOLD_REWARD + "}",
         [this] {
           // The price is the one in the reply: 500 - 7 = 493 gems.
           Ask(&Server::SpeedupOpeningChest, {Chest(3), catalogs.GetChests(), player, LOGIN_TIME});
         },
         unchanged, [this] { return !Chest(3) && Gems() == 493 && Gold() == 1025; }},
        {"player/chest/openFree", "{}",
         R"({"newLastChestOpeningServerTime":5,"rewards":)" + GOLD_REWARD + "}",
         [this] { Ask(&Server::OpenFreeChest, OpenFreeChestActionParameter(player)); }, unchanged,
         [this] { return player->GetFreeChest().GetLastChestOpeningServerTime() == 5 && Gold() == 1025; }},
        {"player/deck/cards/upgrade", R"({"cardId":1})", R"({"card":{"id":1,"cardLevel":7}})",
         [=, this] {
           // The reply says level 7, but the card must end at level 1, one above its old level 0:
           // the level is not copied from the reply.
           Ask(&Server::UpgradeCard, {player, Card(1), level, catalogs.GetPlayerLevels()});
         },
         [=, this] {
           // Gold, parts and progress change as soon as the upgrade is asked for, before the
           // server has answered.
           return Gold() == 1000 - level->GetUpgradeCostGold() &&
                  Parts("Card_Pincer") == 50 - level->GetUpgradeCostCardParts() &&
                  player->GetProgress() != PlayerProgressData();
         },
         [this] { return Card(1)->GetLevel() == 1; }},
        {"player/deck/cards/selected", R"({"selectedCardsIds":[2,99,1],"stockId":1})", "{}",
         [this] {
           // The player owns no card 99. The request still sends it, while the local selection
           // drops it and keeps the order of the other two.
           Ask(&Server::SelectDeckCards, {player->GetDeck(), {2, 99, 1}, 1});
         },
         [this] {
           // The selected cards change at once, but the selected stock is checked only after the
           // reply.
           return player->GetDeck()->GetSelectedCards() == CardList{Card(2), Card(1)};
         },
         [this] { return player->GetDeck()->GetSelectedStockId() == 1; }},
        {"shop/buyItem", R"({"shopItemId":"Shop_GoldPinch"})", R"({"rewards":)" + GOLD_REWARD + "}",
         [=, this] {
           // The reply names no cost, so the gems to pay come from the catalog item.
           Ask(&Server::ShopBuyItem, {player, item});
         },
         unchanged, [=, this] { return Gems() == 500 - item->GetItemGemPrice() && Gold() == 1025; }},
        {"shop/buyCard", R"({"shopCardId":"common"})",
         R"({"unlockedCard":{"id":9,"cardType":"Card_Mender"}})",
         [this] {
           // The offer starts at a price of 2 gold and rises by 2 with each purchase.
           Ask(&Server::ShopBuyCard, {player, Offers().GetCards()[0]});
         },
         [this] {
           // Paid at once: 1000 - 2 = 998 gold, one part gained, and the next price is 2 + 2 = 4.
           // After the reply the gold is still 998, so the purchase is not charged twice.
           return Gold() == 998 && Parts("Card_Mender") == 1 &&
                  Offers().GetCards()[0]->GetCurrentPrice() == 4;
         },
         [this] { return Gold() == 998 && Card(9) != nullptr; }},
        {"shop/refreshCards", "{}", R"({"shopCards":{"cards":[],"expirationServerTime":9}})",
         [this] { Ask(&Server::ShopRefreshCards, ShopRefreshCardsActionParameter(player)); }, unchanged,
         [this] { return Offers() == ShopCardsData({}, 9); }},
        {"quest/claim", "{}", R"({"rewardResponses":)" + GOLD_REWARD + "}",
         [this] { Ask(&Server::ClaimActiveQuest, ClaimActiveQuestActionParameter(player)); }, unchanged,
         [this] { return Quest().Claimed() && Gold() == 1025; }},
        {"quest/refresh", "{}", R"({"newQuest":{"id":"Ships","expirationTime":9}})",
         [this] { Ask(&Server::RefreshActiveQuest, RefreshActiveQuestActionParameter(player)); }, unchanged,
         [this] { return Quest() == QuestData("Ships", 9, 0, false); }},
        {"player/name", R"({"name":"Grace"})", "{}",
         [this] {
           // The name changes at once; the count of changes goes from 1 to 2 with the reply.
           Ask(&Server::ChangePlayerName, {player, "Grace"});
         },
         [this] { return player->GetName() == "Grace"; },
         [this] { return player->GetPlayerStats().GetNameChanges() == 2; }},
        {"player/tutorial/start", R"({"id":"FirstBattle"})", "{}",
         [this] { Ask(&Server::StartTutorial, StartTutorialActionParameter("FirstBattle")); }, unchanged,
         unchanged},
        {"player/tutorial/end", "{}", "{}", [this] { Ask(&Server::EndTutorial, {}); }, unchanged, unchanged},
        {"query_google_play_services", R"({"token":"s3cret"})",
         R"({"found":true,"userId":"grace","player":{"name":"G"}})",
         [this] {
           // The token "s3cret" is a marker. Rows put it wherever a secret travels, and the tests
           // then search the log and the error messages for it.
           Ask(&Server::QueryGooglePlayGameServicesUser,
               QueryGooglePlayGameServicesUserActionParameter("s3cret"));
         },
         unchanged,
         [this] {
           return logged.back().starts_with("Log: Action OK: Found: True, UserId: grace, Player: ");
         }},
        {"link_google_play_services", R"({"token":"s3cret"})", R"({"userId":"grace","password":"s3cret"})",
         [this] {
           // The reply holds a password too, so the whole log line is compared: only the user id
           // may be in it.
           Ask(&Server::LinkGooglePlayGameServices, LinkGooglePlayGameServicesActionParameter("s3cret"));
         },
         unchanged, [this] { return logged.back() == "Log: Action OK: UserId: grace"; }},
        {"cheat", R"({"cheatId":"createNewUserPassword","parameters":["grace"]})", R"({"str":"s3cret"})",
         [this] {
           Ask(&Server::Cheat, {player, catalogs, "createNewUserPassword", {"grace"}});
         },
         unchanged, unchanged},
        {"matchmaking", R"({"mapId":"MapRime","extraData":"{}"})",
         R"({"battleId":"b1","playerCards":[],"opponent":{"id":"o","level":2,"name":"O","isBot":true},"seed":4,"mapId":"MapRime",
             "realtimeServerUrl":"h:1","realtimeServerSessionKey":"s3cret","extraData":"x"})",
         [this] {
           Ask(&Server::FindOpponent, {"MapRime", "{}"});
         },
         unchanged,
         [this] {
           // The text goes from realtimeServerUrl straight to extraData: the session key in the
           // reply must not be logged.
           return logged.back().ends_with(
               "battleId=b1, playerCards=, opponent=[OpponentData: id=o, level=2, name=O, isBot=True], "
               "seed=4, mapId=MapRime, realtimeServerUrl=h:1, extraData=x]");
         }},
        {"battle/applyRewards", R"({"battleId":"b1"})", R"({"mmr":60,"rewards":)" + GOLD_REWARD + "}",
         [this] {
           // The new rating of 60 is above the sample player's 30, so it also becomes the maximum.
           Ask(&Server::ApplyBattleRewards, {player, Battle()});
         },
         unchanged, [this] { return player->GetPlayerStats().GetMaxMmr() == 60 && Gold() == 1025; }},
    };
  }

  // Members are initialized before the constructor's body runs, so the catalogs are installed by
  // the time LogIn is called there.
  GameCatalog::Catalogs& catalogs = InstallOnlineCatalogs();
};

TEST_F(OperationsTest, EachSendsItsRequestAndAppliesItsReply) {
  for (const Row& row : GetRows()) {
    SCOPED_TRACE(row.path);
    // Undoes what the row before did to the player.
    LogIn();
    http.On("/v1/" + row.path, {.body = row.reply});
    row.ask();
    // Must come before Settle, while the reply has not been handled yet.
    EXPECT_TRUE(row.queued());
    // Stops the test on failure, because `applied` may dereference something that only a
    // successful reply creates, such as chest 4.
    ASSERT_EQ(Settle(), Lines{"it OK"});
    EXPECT_TRUE(row.applied());
    TestHttpServer::Request& sent = http.requests.back();
    EXPECT_EQ(sent.method, row.sent.empty() ? "GET" : "POST");
    EXPECT_EQ(sent.body, row.sent);
    EXPECT_EQ(sent.headers["Content-Type"], row.sent.empty() ? "" : "application/json");
    EXPECT_EQ(sent.headers["Session-Token"], SampleReplies::SESSION_TOKEN);
  }
  // Covers the lines of all rows together: a warning or an exception would lack the "Log: "
  // prefix.
  for (const std::string& line : logged) {
    EXPECT_TRUE(line.starts_with("Log: ")) << line;
    EXPECT_EQ(line.find("s3cret"), std::string::npos) << line;
  }
}

TEST_F(OperationsTest, EachFailsOnceAndReloadsOnceWithoutRollingBack) {
  for (const Row& row : GetRows()) {
    // Two refusals with a meaning of their own, then a valid body under status 500, a body without
    // its closing brace under status 200, and two faults of the connection. The 500 case shows
    // that a readable body does not rescue a bad status.
    const std::pair<TestHttpServer::Reply, std::string> failures[] = {
        {{401}, "Authentication"},
        {{409}, "ReloadRequired"},
        {{500, row.reply}, "Error"},
        {{200, row.reply.substr(0, row.reply.size() - 1)}, "Error"},
        {{200, row.reply, Fault::Dropped}, "ServerNotFound"},
        {{200, row.reply, Fault::Cut}, "ServerNotFound"}};
    for (const auto& [reply, kind] : failures) {
      SCOPED_TRACE(row.path + " " + kind);
      LogIn();
      http.Once("/v1/" + row.path, reply);
      row.ask();
      // Failed matchmaking leaves the session alone; the other operations ask for a reload, which
      // is reported before the operation's own failure.
      EXPECT_EQ(Settle(), (row.path == "matchmaking" ? Lines{"it " + kind} : Lines{"reload", "it " + kind}));
      // Still true after the failure: what was changed in advance, such as the gold paid for an
      // upgrade, is not given back.
      EXPECT_TRUE(row.queued());
      // Some replies, such as those of the cheat and matchmaking rows, contain the marker
      // themselves, so a message that quoted them here would show it.
      EXPECT_EQ(message.find("s3cret"), std::string::npos) << message;
    }
  }
}

TEST_F(OperationsTest, AReplyThatCannotBeAppliedFailsTheOperation) {
  // Valid JSON with status 200, but of no use: three lack the object the operation needs, and the
  // last unlocks Card_Pincer, a type the player already owns as card 1.
  const std::map<std::string, std::string> replies = {
      {"player/chest/startOpening", "{}"},
      {"shop/refreshCards", "{}"},
      {"quest/refresh", "{}"},
      {"shop/buyCard", R"({"unlockedCard":{"id":9,"cardType":"Card_Pincer"}})"}};
  for (const Row& row : GetRows()) {
    if (!replies.contains(row.path)) continue;
    LogIn();
    http.Once("/v1/" + row.path, {.body = replies.at(row.path)});
    row.ask();
    EXPECT_EQ(Settle(), (Lines{"reload", "it Error"})) << row.path;
  }
}

TEST_F(OperationsTest, UnsoundRequestsChangeNothingAndAreNotSent) {
  // Without a level there is no cost to pay. This ends in an error without a reload, unlike the
  // cheats below.
  Ask(&Server::UpgradeCard, {player, Card(1), nullptr, catalogs.GetPlayerLevels()});
  EXPECT_EQ(Settle(), Lines{"it Error"});
  // Missing parameters, text that is not a plain integer, a number one above the 32-bit maximum of
  // 2,147,483,647, and a card the player does not own.
  const std::pair<const char*, Lines> cheats[] = {
      {"setPlayerGold", {}},         {"setPlayerGold", {"1e3"}}, {"setPlayerGold", {"2147483648"}},
      {"setCardLevel", {"99", "1"}}, {"removeChest", {"one"}},   {"addCard", {}}};
  for (const auto& [id, parameters] : cheats) {
    EXPECT_EQ(Cheat(id, parameters), (Lines{"reload", "it Error"})) << id;
    EXPECT_EQ(Gold(), 1000);
    // The login is still the last request, so nothing was sent; in the first round this covers the
    // upgrade above as well.
    EXPECT_EQ(http.requests.back().path, "/v1/login");
    LogIn();
  }
}

TEST_F(OperationsTest, CheatsChangeThePlayer) {
  // The last text is in the player's JSON after the cheat, and not before it.
  const std::tuple<const char*, Lines, const char*, const char*> cheats[] = {
      {"setPlayerGold", {"11"}, "{}", R"("gold":{"amount":11})"},
      {"setPlayerGems", {"12"}, "{}", R"("gems":{"amount":12})"},
      {"setCardParts", {"Card_Swift", "13"}, "{}", R"("Card_Swift":13)"},
      {"setPlayerXp", {"14"}, "{}", R"("xp":14)"},
      {"setPlayerLevel", {"5"}, "{}", R"("level":5)"},
      {"setCardLevel", {"2", "6"}, "{}", R"("Card_Needle","cardLevel":6)"},
      {"setPlayerMmr", {"17"}, "{}", R"("mmr":17)"},
      {"setActiveQuestExpirationTime", {"18"}, "{}", R"("expirationTime":18)"},
      {"addChest", {"courier_Vault"}, R"({"chest":{"id":4,"chestType":"courier_Vault"}})", "courier_Vault"},
      {"removeChest", {"1"}, R"({"chest":{"id":1}})", R"("chests":[{"id":2)"},
      {"setChestOpeningTime",
       {"2", "30"},
       R"({"chest":{"id":2,"chestOpeningEndServerTime":19}})",
       R"(EndServerTime":19,)"},
      {"addCard",
       {"Card_Mender"},
       R"({"card":{"id":9,"cardType":"Card_Mender"}})",
       R"("Card_Mender","cardLevel")"},
      {"removeCard", {"1"}, R"({"card":{"id":1}})", R"("ownedCards":[{"id":2)"},
      {"setShopCardsExpirationTime", {"0"}, R"({"number":21})", R"("expirationServerTime":21)"},
      {"setFreeChestOpeningTime", {"0"}, R"({"number":-22})", R"("lastChestOpeningServerTime":-22)"},
      {"setActiveTutorialId", {""}, R"({"str":"Deck"})", R"("activeTutorialId":"Deck")"},
      {"addFinishedTutorial", {""}, R"({"str":"Shop"})", R"("ThirdBattle","Shop"])"},
      {"removeFinishedTutorial", {""}, R"({"str":"FirstBattle"})", R"(["SecondBattle")"},
      {"setGoldRewardsReceivedToday",
       {"0", "0"},
       R"({"rewardsReceivedToday":{"goldRewardsReceivedToday":23}})",
       R"(Today":23)"},
      {"setRemainingAmountForActiveQuest", {"0"}, R"({"number":0})", R"("questStartProgress":-1)"}};
  // There is no login between the cheats, so their effects pile up on one player and their order
  // matters. With the reply "{}" the value comes from the parameters; otherwise the reply decides,
  // as when a parameter of "0" ends in an expiration time of 21.
  for (const auto& [id, parameters, reply, effect] : cheats) {
    // Without this check the text could have been there all along and the search after the cheat
    // would prove nothing.
    EXPECT_EQ(GantryEngine::ToJson(player).find(effect), std::string::npos) << id;
    EXPECT_EQ(Cheat(id, parameters, reply), Lines{"it OK"}) << id;
    EXPECT_NE(GantryEngine::ToJson(player).find(effect), std::string::npos) << id;
  }
  // An id the client does not know is passed on to the server, whose answer decides.
  EXPECT_EQ(Cheat("onlyTheServerKnowsIt", {}), Lines{"it OK"});
}

TEST_F(OperationsTest, BattlesAreCountedBeforeTheCallerHearsOfThem) {
  // Played, won, won with the full score, lost, ships destroyed: each on top of the battles before.
  const std::pair<const char*, std::vector<int>> battles[] = {
      {R"({"team1Score":1,"team2Score":1})", {1, 0, 0, 0, 1}},
      {R"({"winnerId":"other","isWinFullScore":true,"team1Score":3})", {2, 0, 0, 1, 1}},
      {R"({"winnerId":"user-7","team2Score":2})", {3, 1, 0, 1, 3}},
      {R"({"winnerId":"user-7","isWinFullScore":true,"team2Score":3})", {4, 2, 1, 1, 6}},
      {R"({"winnerId":"user-7","isWinFullScore":true,"team2Score":3})", {5, 3, 2, 1, 9}}};
  // The first battle has no winner and counts only as played. A full score won by the opponent is
  // a plain loss. Ships destroyed add up the player's own scores: 1 + 0 + 2 + 3 + 3 = 9.
  for (const auto& [reply, expected] : battles) {
    http.Once("/v1/battle/applyRewards", {.body = reply});
    // Filled inside the success callback, so it shows the counts as the caller sees them; it stays
    // empty, and the comparison fails, if the callback does not run.
    std::vector<int> counts;
    server->ApplyBattleRewards({player, Battle()}, [&](const auto&) {
      const MatchStatsData& stats = player->GetPlayerStats().GetMatchStats();
      counts = {stats.GetMultiplayerPlayed(), stats.GetMultiplayerWon(), stats.GetMultiplayerWonFullScore(),
                stats.GetMultiplayerLost(), stats.GetOpponentShipsDestroyed()};
    });
    Settle();
    EXPECT_EQ(counts, expected) << reply;
  }
  const std::string reported =
      ReadFile(GantryEngine::GetPreferences().GetFolder() / "analytics-client.jsonl");
  // Two battles are won with the full score, but the quest is reported as finished once. Its
  // remaining time is 2,000,003,600 - 2,000,000,000 = 3600 seconds.
  EXPECT_EQ(std::ranges::count(reported, '\n'), 1);
  EXPECT_TRUE(reported.starts_with(
      R"({"event":"QuestFinished","properties":{"completed":"Completed","questNumber":"FullScore","progress":1,"remainingTime":3600})"))
      << reported;
}

TEST_F(OperationsTest, APurchaseOutlivesItsStrategy) {
  // Nothing here keeps the strategy: the temporary is gone at the end of the statement, before
  // Settle lets the reply in, and the callbacks must still be called.
  const auto buy = [&] {
    ShopItemPurchaseStrategyFactory::BuildPurchaseStrategy(
        catalogs.GetShopItems().FindById("Shop_GoldPinch"),
        [&](const auto& item, const Rewards& rewards) {
          events.push_back(item->GetId() + " gave " + std::to_string(rewards.size()));
        },
        [&](const auto& item, const std::string&) { events.push_back(item->GetId() + " failed"); })
        ->BuyItem();
    return Settle();
  };
  // Answers the first purchase only, so the second one fails.
  http.Once("/v1/shop/buyItem", {.body = R"({"rewards":)" + GOLD_REWARD + "}"});
  EXPECT_EQ(buy(), Lines{"Shop_GoldPinch gave 1"});
  EXPECT_EQ(buy(), (Lines{"reload", "Shop_GoldPinch failed"}));
}

}  // namespace
}  // namespace GameServer
