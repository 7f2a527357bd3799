// Whole sessions through Server, against the offline server and the game's own catalogs.

#include "engine/registry/Json.h"
#include "model/RegisterModel.h"
#include "model/battle/BattleInfoData.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/RegisterServer.h"
#include "server/Server.h"
#include "server/offline/FakeActionsFactory.h"
#include "server/offline/FakeServerAction.h"
#include "tests/foundation/HeadlessTest.h"

namespace GameServer {
namespace {

using namespace GameCatalog;
using namespace GamePlayer;
using namespace GameQuest;
using namespace GameShop;

// Each test starts logged in, with the clock set to server second 1800000000. Call drives one
// operation of Server to its end, LogIn chains the calls that make a session, and the tests read
// the results from player, which the operations change in place.
class OfflineServerTest : public HeadlessTest {
protected:
  OfflineServerTest() : HeadlessTest({Game::RegisterModel, Game::RegisterServer}) {
    SetNow(ServerTimeData::GetUtcDateTimeFromServerTime(1'800'000'000));
    Place("Managers/Server");
    LogIn();
  }

  /// Runs one operation to its end and gives its reply.
  template <class Request, class Result, class... Rest>
  typename Request::Response Call(Result (Server::*operation)(Request, OnSuccess<typename Request::Response>,
                                                              OnError, Rest...),
                                  Request request) {
    // The callback writes to these locals, so the reply has to arrive during the Pass below.
    // Without one the check fails, prints the errors of the log, and the caller gets a default
    // reply. Rest stands for further parameters of an operation, which are passed as default
    // values.
    typename Request::Response reply;
    bool answered = false;
    const auto keep = [&](const auto& response) {
      reply = response;
      answered = true;
    };
    (*Server::Instance().*operation)(std::move(request), keep, nullptr, Rest()...);
    Pass(0.4);
    EXPECT_TRUE(answered) << testing::PrintToString(Errors());
    return reply;
  }

  /// Does what loading does.
  LoginActionResponse LogIn(const std::string& id = "", const std::string& password = "") {
    const auto login = Call(&Server::Login, LoginActionParameter(id, password, 20, "ANDROID"));
    // The login reply names the catalog, so the catalog can only be fetched second. It must be
    // installed before Cheat or a test asks for Catalogs::Instance.
    Catalogs::SetInstance(Call(&Server::GetCatalog, GetCatalogActionParameter(login.GetCatalogId())));
    GameData::Init(login.GetLoginId(), login.GetSessionToken(), login.GetUserRole(), login.GetPlayer());
    player = login.GetPlayer();
    return login;
  }

  CheatActionResponse Cheat(const std::string& id, const Lines& parameters) {
    return Call(&Server::Cheat, CheatActionParameter(player, Catalogs::Instance(), id, parameters));
  }

  static std::int64_t Now() { return Server::Instance()->GetServerTime().GetNow(); }
  // Moves the clock on from its present time without running a frame.
  static void Wait(int seconds) { SetNow(GetTime().GetNow() + std::chrono::seconds(seconds)); }
  int Gold() const { return player->GetInventory().GetGold().GetAmount(); }

  /// Every line of the log above information.
  Lines Errors() const {
    Lines errors = logged;
    std::erase_if(errors, [](const std::string& line) { return line.starts_with("Log: "); });
    return errors;
  }

  // Replaced by every LogIn, so whatever a test took from the earlier player no longer describes
  // this one.
  std::shared_ptr<PlayerData> player;
};

TEST_F(OfflineServerTest, ADayOfPlayAndThreeMoreLoginsLogNoError) {
  const Catalogs& catalogs = Catalogs::Instance();
  // A reference into the player of the first login. It shows the effect of each later call, but is
  // of no use after the next LogIn.
  CardPartsData& parts = player->GetInventory().GetCardParts();
  EXPECT_EQ(player->GetDeck()->GetSelectedCards().size(), 8U);

  EXPECT_FALSE(player->GetFreeChest().CanBeOpened(Now()));
  // One second more than the remaining time puts the clock past the limit. Opening the chest then
  // starts the wait again.
  Wait(player->GetFreeChest().GetSecondsToNextFreeChest(Now()) + 1);
  EXPECT_TRUE(player->GetFreeChest().CanBeOpened(Now()));
  Call(&Server::OpenFreeChest, OpenFreeChestActionParameter(player));
  EXPECT_FALSE(player->GetFreeChest().CanBeOpened(Now()));
  EXPECT_EQ(Gold(), 1100);
  EXPECT_EQ(parts.GetAllAmounts(), 15);

  Call(&Server::ShopRefreshCards, ShopRefreshCardsActionParameter(player));
  const auto offer = player->GetDynamicShop().GetShopCards().GetCards().at(0);
  const auto buy = [&] { Call(&Server::ShopBuyCard, ShopBuyCardActionParameter(player, offer)); };
  // Ten purchases of the same offer cost 110 gold together, which leaves 990. After them the card
  // must have what its upgrade needs.
  for (int i = 0; i < 10; ++i) buy();
  EXPECT_EQ(Gold(), 1100 - 110);

  const auto card = player->GetDeck()->FindOwnedCardByCardType(offer->GetCardType());
  ASSERT_TRUE(
      player->HasResourcesToUpgradeCard(card, catalogs.GetCards(), catalogs.GetCardsParametersLevels()));
  const auto next = card->GetNextLevelParameters(catalogs.GetCards(), catalogs.GetCardsParametersLevels());
  Call(&Server::UpgradeCard,
       UpgradeCardActionParameter(player, card, next.ValueOrDefault(), catalogs.GetPlayerLevels()));
  EXPECT_EQ(card->GetLevel(), 1);

  for (const auto& item : catalogs.GetShopItems().GetEntries())
    EXPECT_FALSE(Call(&Server::ShopBuyItem, ShopBuyItemActionParameter(player, item)).GetRewards().empty())
        << item->GetId();

  // The refresh has to come before the active quest is taken. The same quest object is read after
  // the cheat and after the claim, so both must change it in place.
  Call(&Server::RefreshActiveQuest, RefreshActiveQuestActionParameter(player));
  const auto quest = player->GetQuests().GetActiveQuest();
  EXPECT_GT(quest->GetRemainingSeconds(Now()), 0);
  EXPECT_FALSE(quest->CanBeClaimed(catalogs.GetQuests(), *player));
  Cheat("setRemainingAmountForActiveQuest", {"0"});
  EXPECT_TRUE(quest->CanBeClaimed(catalogs.GetQuests(), *player));
  // Counted anew, because the shop items bought above may have brought parts too.
  const int partsBefore = parts.GetAllAmounts();
  Call(&Server::ClaimActiveQuest, ClaimActiveQuestActionParameter(player));
  EXPECT_TRUE(quest->Claimed());
  EXPECT_EQ(parts.GetAllAmounts(), partsBefore + 15);

  for (int i = 0; i < 3; ++i) LogIn();
  // The offline server keeps nothing of the earlier session: each login starts again with 1000
  // gold.
  EXPECT_EQ(Gold(), 1000);
  EXPECT_EQ(Errors(), Lines{});
}

TEST_F(OfflineServerTest, AccountsGetThePasswordOfTheSettingsAndKeepTheirOwn) {
  // The logins run from left to right, so player belongs to ann afterwards. A login without an id
  // gets a made-up one and the common password.
  const auto fresh = LogIn(), known = LogIn("ann", "her own");
  EXPECT_TRUE(fresh.GetLoginId().starts_with("RandomUser"));
  EXPECT_EQ(fresh.GetPassword(), "8067");
  EXPECT_EQ(known.GetLoginId() + "/" + known.GetPassword(), "ann/her own");
  EXPECT_EQ(player->GetTutorialProgress().GetFinishedTutorials(),
            (Lines{"FirstBattle", "SecondBattle", "ThirdBattle"}));

  // Call does not touch player, so the linked account is looked at through its reply alone.
  const auto linked =
      Call(&Server::QueryGooglePlayGameServicesUser, QueryGooglePlayGameServicesUserActionParameter("t"));
  EXPECT_EQ(linked.GetPlayer()->GetTutorialProgress().GetFinishedTutorials(), Lines{});
  EXPECT_EQ(
      Call(&Server::LinkGooglePlayGameServices, LinkGooglePlayGameServicesActionParameter("t")).GetPassword(),
      "8067");
  const std::string newPassword = Cheat("createNewUserPassword", {"ann"}).GetStr();
  // This goes through the whole log, information included, and not just through Errors.
  for (const std::string& secret : {std::string("her own"), known.GetSessionToken(), newPassword})
    for (const std::string& line : logged) EXPECT_EQ(line.find(secret), std::string::npos) << line;
}

TEST_F(OfflineServerTest, BattlesBringChestsThatOpenByTimeOrGems) {
  using namespace GameBattle;
  SetFakeBattleServerPort([] { return 4000; });
  // The fixed seed makes the shuffle repeatable, so the check below that the order of the cards
  // has changed cannot fail by chance.
  Random::Seed(1);
  const auto match = Call(&Server::FindOpponent, FindOpponentActionParameter("map", "rules"));
  EXPECT_EQ(match.realtimeServerUrl + " " + match.mapId + " " + match.extraData, "127.0.0.1:4000 map rules");
  const CardList deck = player->GetDeck()->GetSelectedCards();
  EXPECT_TRUE(std::ranges::is_permutation(match.playerCards, deck));
  EXPECT_NE(match.playerCards, deck);

  // The same battle id is applied twice, and each time counts as a win and brings a chest.
  for (int i = 0; i < 2; ++i)
    Call(&Server::ApplyBattleRewards,
         ApplyBattleRewardsActionParameter(player, std::make_shared<BattleInfoData>(match.battleId)));
  EXPECT_EQ(player->GetPlayerStats().GetMatchStats().GetMultiplayerWon(), 2);
  const auto chests = player->GetInventory().GetChests().GetChests();
  // The steps below use both places of the list, so the test stops here if one is missing.
  ASSERT_EQ(chests.size(), 2U);

  const ChestsCatalog& definitions = Catalogs::Instance().GetChests();
  Call(&Server::StartOpeningChest, StartOpeningChestActionParameter(chests[0], definitions));
  EXPECT_EQ(chests[0]->GetChestState(Now()), ChestState::Opening);
  Wait(chests[0]->GetDefinition(definitions)->GetDuration() + 1);
  Call(&Server::FinishOpeningChest, FinishOpeningChestActionParameter(chests[0], player, Now()));

  Cheat("setPlayerGems", {"5000"});
  // The price depends on the time, so it is taken at the same clock setting as the speedup. This
  // chest was never started, which the speedup must allow.
  const int cost = chests[1]->GetOpeningSpeedupCostInGems(Now(), definitions);
  Call(&Server::SpeedupOpeningChest,
       SpeedupOpeningChestActionParameter(chests[1], definitions, player, Now()));
  EXPECT_EQ(player->GetInventory().GetGems().GetAmount(), 5000 - cost);
  EXPECT_EQ(player->GetInventory().GetChests().GetAmount(), 0);
  // The start of 1000, 100 for each of the two battles and 100 for each of the two opened chests.
  EXPECT_EQ(Gold(), 1400);
  EXPECT_EQ(Errors(), Lines{});
}

TEST_F(OfflineServerTest, EveryCheatChangesThePlayer) {
  // The rows build on each other and must stay in order: the added card gets id 9, which the next
  // two rows use, and the added chest gets id 1. The opening time of 30 seconds gives 1800000030,
  // and the text leaves out the last digit so that a few seconds may pass. After removeCard the
  // list must end with a card of level 0, as the removed one had level 4.
  const struct {
    const char* id;
    Lines parameters;
    const char* expected;  // in the player's JSON
  } rows[] = {
      {"setPlayerGold", {"7"}, R"("gold":{"amount":7})"},
      {"setPlayerGems", {"8"}, R"("gems":{"amount":8})"},
      {"setCardParts", {"x", "9"}, R"("amounts":{"x":9})"},
      {"setPlayerXp", {"3"}, R"("xp":3)"},
      {"setPlayerLevel", {"2"}, R"("level":2)"},
      {"setPlayerMmr", {"11"}, R"("mmr":11)"},
      {"addCard", {"x"}, R"({"id":9,"cardType":"x","cardLevel":0})"},
      {"setCardLevel", {"9", "4"}, R"("cardType":"x","cardLevel":4)"},
      {"removeCard", {"9"}, R"("cardLevel":0}],"stocks")"},
      {"addChest", {"courier_Free"}, R"("chests":[{"id":1,"chestType":"courier_Free","mapNumber":0)"},
      {"setChestOpeningTime", {"1", "30"}, R"("chestOpeningEndServerTime":180000003)"},
      {"setChestOpeningTime",
       {"1", "-1"},
       R"(StartServerTime":0,"chestOpeningEndServerTime":0,"slotNumber":0)"},
      {"removeChest", {"1"}, R"("chests":[])"},
      {"setActiveQuestExpirationTime", {"12"}, R"("expirationTime":12)"},
      {"setShopCardsExpirationTime", {"13"}, R"("expirationServerTime":13)"},
      {"setFreeChestOpeningTime", {"-14"}, R"("lastChestOpeningServerTime":-14)"},
      {"setActiveTutorialId", {"T"}, R"("activeTutorialId":"T")"},
      {"addFinishedTutorial", {"T"}, R"("ThirdBattle","T"])"},
      {"removeFinishedTutorial", {"T"}, R"("ThirdBattle"])"},
      {"setGoldRewardsReceivedToday", {"15", "16"}, R"(Today":15,"expirationServerTime":16)"},
  };
  for (const auto& row : rows) {
    // The text must be missing before the cheat, or finding it afterwards would prove nothing.
    EXPECT_EQ(ToJson(player).find(row.expected), std::string::npos) << row.id;
    Cheat(row.id, row.parameters);
    EXPECT_NE(ToJson(player).find(row.expected), std::string::npos) << row.id;
  }
  EXPECT_EQ(Errors(), Lines{});
  // An unknown cheat is still answered, as Call checks, and leaves just an error in the log.
  Cheat("fly", {});
  EXPECT_EQ(Errors(), Lines{"Error: No cheat implementation for fly for FakeServer."});
}

TEST_F(OfflineServerTest, AReplyThatCannotBeBuiltFailsItsOperationAndFreesTheQueue) {
  Lines failures;
  // Called directly, because Call passes no error callback and expects an answer. The exception
  // thrown while the reply is built must reach the callback with its message, the queue must be
  // free again, and the session ends.
  Server::Instance()->Cheat(CheatActionParameter(player, Catalogs::Instance(), "removeChest", {"5"}), nullptr,
                            [&](Solvane::AsyncActionErrorType type, const std::string& message) {
                              failures.push_back(EnumText(type) + ": " + message);
                            });
  Pass(0.4);
  EXPECT_EQ(failures, Lines{"Error: The player has no chest 5"});
  EXPECT_TRUE(Server::Instance()->IsIdle());
  EXPECT_FALSE(Server::Instance()->IsLoggedIn());
}

TEST_F(OfflineServerTest, ASubclassMayLetARequestFail) {
  // ShouldFail decides per request whether the reply is built or the error is reported, and the
  // other two methods supply the kind and the text of that error.
  class Picky final : public FakeServerAction<StartTutorialActionParameter> {
    using Request = StartTutorialActionParameter;
    using ErrorType = Solvane::AsyncActionErrorType;
    using FakeServerAction::FakeServerAction;
    bool ShouldFail(const Request& toSend) override { return toSend.GetId() == "Bad"; }
    ErrorType GetErrorType(const Request&) override { return ErrorType::Authentication; }
    std::string GetErrorMessage(const Request& toSend) override { return toSend.GetId() + " is refused"; }
  };
  for (const std::string id : {"Good", "Bad"}) {
    const std::shared_ptr<Transport<StartTutorialActionParameter>> action =
        std::make_shared<Picky>("Picky", [](const auto&) { return StartTutorialActionResponse(); });
    // The action is held by this scope until the Pass has completed it. Both outcomes count as
    // done, and a success has the error type None and no message.
    action->Execute(StartTutorialActionParameter(id));
    Pass(0.4);
    EXPECT_TRUE(action->IsDone());
    EXPECT_EQ(EnumText(action->GetErrorType()) + action->GetErrorMessage(),
              id == "Bad" ? "AuthenticationBad is refused" : "None");
  }
}

}  // namespace
}  // namespace GameServer
