/*
 * Has the robot play as a rival and checks the account it then plays with, read from the client's
 * own player data. PlayAsRival goes on while its callback returns true, so the callback decides
 * how far the rival gets: to the search after a lost battle, or through four turns. The last test
 * plays a battle directly instead.
 */
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "model/player/PlayerData.h"
#include "tests/app/TrainingBattleTest.h"
#include "tools/robot/Rival.h"

namespace GameBattle {
namespace {

using RivalTest = TrainingBattleTest;

TEST_F(RivalTest, ComesBackStrongerAfterADefeat) {
  StartBattle(PlayerTeam::Team1, {"Card_Pincer", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Barge"});
  Robots::PlayAsRival(robot, [] {
    // The win goes to the other team, so the robot's team 1 loses. The next search, seen as
    // Finding, ends the play.
    if (Robots::BattleSight::IsPlaying()) GetBattle().ForceWin(PlayerTeam::Team2);
    return BattleLogic::Instance()->GetState() != BattleState::Finding;
  });

  const GamePlayer::PlayerData& rival = *GamePlayer::GameData::GetPlayer();
  EXPECT_EQ(rival.GetProgress().GetLevel(), 1);
  const GamePlayer::CardList cards = rival.GetDeck()->GetSelectedCards();
  EXPECT_EQ(cards.size(), 8U);
  for (const auto& card : cards) EXPECT_EQ(card->GetLevel(), 1) << card->GetCardType();
}

TEST_F(RivalTest, IsPreparedBeforeAnybodyWaits) {
  const auto server = BattleTestServerBehavior::Instance();
  server->udpPort = 0;
  server->StartListening();
  const GamePlayer::PlayerData& rival = *GamePlayer::GameData::GetPlayer();
  // A copy, since `rival` refers to live data that changes with the new name.
  const std::string name = rival.GetName();
  Robots::PlayAsRival(robot, [turns = 4]() mutable { return turns-- > 0; });
  EXPECT_NE(rival.GetName(), name);
  EXPECT_EQ(Game::GameLogic::Instance()->GetState(), Game::GameState::Main);
}

TEST_F(RivalTest, PlaysAShipForTheRingWhereItReachesTheOthers) {
  // Without the AI, damage to team 2's ships comes from the robot's play.
  rules->useAI = false;
  StartBattle(PlayerTeam::Team1, {"Card_Narwhal", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Barge"});
  robot.PlayBattle(1);
  robot.Pass(5);
  const auto& ships = GetBattle().GetEntitiesManager()->GetPlayerTeamCompanionShips(PlayerTeam::Team2);
  EXPECT_TRUE(
      std::ranges::any_of(ships, [](const auto* ship) { return ship->GetHealth() < ship->GetMaxHealth(); }));
}

}  // namespace
}  // namespace GameBattle
