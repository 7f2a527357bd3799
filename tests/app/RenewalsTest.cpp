// The quest and the day's card offers, which the menu renews by itself, against the tests' server.

#include <regex>

#include "tests/app/OnlineMenuTest.h"

namespace {

constexpr char QUEST[] = "/v1/quest/refresh", OFFERS[] = "/v1/shop/refreshCards";

class Renewals : public OnlineMenuTest {
protected:
  Renewals() {
    for (const auto& [path, body] : sound) http.On(path, {.body = body});
  }

  // Replies that renew successfully, by path. As a member this map is filled before the
  // constructor's body reads it, and the tests take from it again to end a fault.
  const std::map<std::string, std::string> sound{
      {QUEST, R"({"newQuest": {"id": "FullScore", "expirationTime": 2000003600}})"},
      {OFFERS, R"({"shopCards": {"expirationServerTime": 2000007200, "cards": [
         {"id": "fresh", "cardType": "Card_Swift", "total": 7, "remaining": 7, "priceType": "GOLD"}]}})"}};
};

TEST_F(Renewals, OneThatAlwaysFailsIsToldTheThirdTime) {
  const std::regex times("200000(3600|7200)");
  // The pattern matches 2000003600 and 2000007200. Both become 1, a moment long past, so the
  // client finds quest and offers expired after it logs in.
  http.On("/v1/login", {.body = std::regex_replace(SampleReplies::Login(), times, "1")});
  const GameServer::ConnectivityStats& stats = GamePlayer::GameData::GetConnectionStats();
  for (const std::string path : {QUEST, OFFERS}) {
    SCOPED_TRACE(path);
    // Earlier requests stay in the server's list, so only the difference counts.
    const std::size_t before = Sent(path).size();
    http.On(path, {.status = 500});
    Game::GameLogic::Instance()->Reload();
    robot.Wait("MessagePopup");
    robot.Expect("MessagePopup", "No connection");
    EXPECT_EQ(Sent(path).size(), before + 3);
    // Each failure has cancelled the other renewal, if that was still waiting.
    EXPECT_EQ(stats.GetQuestRefreshErrors(), path == QUEST ? 3 : 0);
    EXPECT_EQ(stats.GetShopRefreshErrors(), path == OFFERS ? 3 : 0);

    // The sound reply must be back before the tap on OK, or the next attempts would fail too and
    // the counters would not return to 0.
    http.On(path, {.body = sound.at(path)});
    robot.Tap("MessagePopup/BtnOk");
    WaitForMenu();
    EXPECT_EQ(stats.GetQuestRefreshErrors() + stats.GetShopRefreshErrors(), 0);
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
    // Time passing, changes of tab and a cancelled battle search all give the menu occasions to
    // ask again while the first request is still open.
    robot.Pass(4);
    Play("tap ShopButton \n pass 0.6 \n tap HomeButton \n pass 0.6");
    Play("tap StartMultiplayerBattleButton \n tap BtnCancel \n wait MainScreen \n tap ShopButton \n pass 2");
    http.On(path, {.body = sound.at(path)});
    WaitForServer();
    robot.Pass(2);
    // Counted from the start of the test, so this also shows that nothing was asked for before the
    // expiry time was set to 1.
    EXPECT_EQ(Sent(path).size(), 1U);
  }
  // The 7 comes from the sound reply, so the late answer was used.
  robot.Expect("ShopCard", "7 left");
}

}  // namespace
