/*
 * Loses a training battle on purpose while the robot plays as a rival, then checks that the player
 * is at level 1 with eight selected cards, all of level 1.
 */
#include "model/player/PlayerData.h"
#include "tests/app/TrainingBattleTest.h"
#include "tools/robot/Rival.h"

namespace GameBattle {
namespace {

using RivalTest = TrainingBattleTest;

TEST_F(RivalTest, ComesBackStrongerAfterADefeat) {
  StartBattle(PlayerTeam::Team1, {"Card_Pincer", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Barge"});
  Robots::PlayAsRival(robot, [] {
    // The player is in team 1, so this is the defeat. The callback returns false once the state is
    // Finding.
    if (Robots::BattleSight::IsPlaying()) GetBattle().ForceWin(PlayerTeam::Team2);
    return BattleLogic::Instance()->GetState() != BattleState::Finding;
  });

  const GamePlayer::PlayerData& rival = *GamePlayer::GameData::GetPlayer();
  EXPECT_EQ(rival.GetProgress().GetLevel(), 1);
  const GamePlayer::CardList cards = rival.GetDeck()->GetSelectedCards();
  EXPECT_EQ(cards.size(), 8U);
  for (const auto& card : cards) EXPECT_EQ(card->GetLevel(), 1) << card->GetCardType();
}

}  // namespace
}  // namespace GameBattle
