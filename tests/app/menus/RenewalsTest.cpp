// What the client asks for by itself, against the tests' server: a new quest, the day's card offers, and the
// start of a tutorial.

#include <regex>

#include "tests/app/OnlineMenuTest.h"

namespace {

constexpr char QUEST[] = "/v1/quest/refresh", OFFERS[] = "/v1/shop/refreshCards",
               TUTORIAL[] = "/v1/player/tutorial/start";

class Renewals : public OnlineMenuTest {
protected:
  Renewals() {
    for (const auto& [path, body] : sound) http.On(path, {.body = body});
  }

  const std::map<std::string, std::string> sound{
      {QUEST, R"({"newQuest": {"id": "FullScore", "expirationTime": 2000003600}})"},
      {OFFERS, R"({"shopCards": {"expirationServerTime": 2000007200, "cards": [
         {"id": "fresh", "cardType": "Card_Swift", "total": 7, "remaining": 7, "priceType": "GOLD"}]}})"},
      {TUTORIAL, "{}"}};
};

TEST_F(Renewals, OneThatAlwaysFailsIsToldEveryThirdTime) {
  const std::string current = SampleReplies::Login(),
                    expired = std::regex_replace(current, std::regex("200000(3600|7200)"), "1"),
                    untaught = std::regex_replace(current, std::regex("\"FirstBattle.*ThirdBattle\""), "");
  const GameServer::ConnectivityStats& stats = GamePlayer::GameData::GetConnectionStats();
  for (const std::string path : {QUEST, OFFERS, TUTORIAL}) {
    SCOPED_TRACE(path);
    http.On("/v1/login", {.body = path == TUTORIAL ? untaught : expired});
    // Two failures are forgotten with the success that follows them.
    for (int failure = 0; failure < 2; ++failure) http.Once(path, {.status = 500});
    const std::size_t before = Sent(path).size();
    Game::GameLogic::Instance()->Reload();
    robot.WaitUntil([&] { return Sent(path).size() == before + 3 && ServerIdle(); }, "a success");

    http.On(path, {.status = 500});
    Game::GameLogic::Instance()->Reload();
    for (const int failures : {3, 6}) {
      robot.Wait("MessagePopup");
      robot.Expect("MessagePopup", "No connection");
      EXPECT_EQ(Sent(path).size(), before + 3 + failures);
      // Each failure has cancelled the other renewal, if that was still waiting.
      EXPECT_EQ(stats.GetQuestRefreshErrors(), path == QUEST ? 3 : 0);
      EXPECT_EQ(stats.GetShopRefreshErrors(), path == OFFERS ? 3 : 0);
      if (failures == 6) http.On("/v1/login", {.body = current});
      Play("tap MessagePopup/BtnOk \n gone MessagePopup");
    }
    // The login has left nothing to ask for, and the player hears no more of it.
    WaitForMenu();
    Game::GameLogic::Instance()->Reload();
    robot.Pass(0.1);
    WaitForMenu();
    http.On(path, {.body = sound.at(path)});
  }
}

TEST_F(Renewals, OneInFlightIsNotAskedForAgain) {
  for (const std::string path : {QUEST, OFFERS}) {
    SCOPED_TRACE(path);
    http.On(path, {.fault = TestHttpServer::Fault::Silence});
    if (path == QUEST)
      Player().GetQuests().GetActiveQuest()->CheatSetExpirationTime(1);
    else
      Player().GetDynamicShop().GetShopCards().CheatSetExpirationTime(1);
    robot.Pass(4);
    Play("tap ShopButton \n pass 0.6 \n tap HomeButton \n pass 0.6");
    Play("tap StartMultiplayerBattleButton \n tap BtnCancel \n wait MainScreen \n tap ShopButton \n pass 2");
    http.On(path, {.body = sound.at(path)});
    WaitForServer();
    robot.Pass(2);
    EXPECT_EQ(Sent(path).size(), 1U);
  }
  robot.Expect("ShopCard", "7 left");
}

}  // namespace
