/*
 * Drives the session's shared state, namely the clock, the login data and the game logic, and
 * checks what it reports. The clock and the states setup are global, so the tests that replace
 * them also reset them.
 */
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/game/ServerTimeData.h"
#include "tests/model/player/PlayerTest.h"

namespace GamePlayer {
namespace {

using SessionTest = PlayerTest;

TEST_F(SessionTest, ServerTimeRunsWithTheDeviceClock) {
  ServerTimeData::Date now{std::chrono::hours(9)};
  GantryEngine::GetTime().SetClock([&now] { return now; });
  const ServerTimeData time(1000), absurd(INT64_MAX);
  // Only whole seconds count: 1000 plus 1.9 seconds is 1001. The absurd start must not wrap round
  // into the past.
  now += std::chrono::milliseconds(1900);
  EXPECT_EQ(time.GetNow(), 1001);
  EXPECT_EQ(ServerTimeData::GetServerTimeFromUtcDateTime(time.GetNowDate()), 1001);
  EXPECT_GT(absurd.GetNowDate(), now);
  // The lambda refers to a local variable, so it must be replaced before the test returns.
  GantryEngine::GetTime().SetClock(std::chrono::system_clock::now);
}

TEST_F(SessionTest, LoginSetsRoleAndMap) {
  EXPECT_FALSE(GameData::IsRoleAdminOrTester());
  EXPECT_EQ(GameData::GetCurrentMap(), nullptr);
  GameData::Init("id", "token", "TESTER", std::make_shared<PlayerData>());
  EXPECT_TRUE(GameData::IsRoleAdminOrTester());
  EXPECT_FALSE(GameData::IsRoleAdmin());
  GameData::GetPlayer()->SetMMR(400);
  EXPECT_EQ(GameData::GetCurrentMap()->GetId(), "far");
}

class MapLoggingState : public Game::GameStateLogic {
  void OnEnterState() override {
    const auto logic = Game::GameLogic::Instance();
    GantryEngine::GetLog().Info(Solvane::EnumText(logic->GetState()) + " " +
                                logic->GetFindBattleOptions().GetMapId());
  }
};

TEST_F(SessionTest, GameLogicRunsTheStatesThatItIsGiven) {
  using Game::GameLogic, Game::GameState;
  GameLogic::SetStatesSetup([](GameLogic& logic) {
    for (const GameState state : {GameState::Splash, GameState::Battle, GameState::Reload})
      logic.AddState<MapLoggingState>(state);
  });
  Place("Managers/GameLogic");
  GameLogic::SetStatesSetup(nullptr);
  GameLogic::Instance()->FindBattle({"far", ""}, nullptr, nullptr);
  GameLogic::Instance()->Reload();
  // Splash comes before any battle and logs no map; Reload still sees the map of the last one.
  EXPECT_EQ(logged, (Lines{"Log: Splash ", "Log: Battle far", "Log: Reload far"}));
}

}  // namespace
}  // namespace GamePlayer
