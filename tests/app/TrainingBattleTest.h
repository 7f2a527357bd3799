/*
 * Takes a test from the start of the client into a running battle against the computer. The
 * constructor waits for the main screen and fills `rules` with the default configuration, which a
 * test may change until it calls StartBattle. That call passes them on and returns when the battle
 * is playing and its intro has gone. GetBattle and GetHand look up the current battle and screen
 * at each call, so they need a started battle.
 */
#pragma once

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "tests/app/ClientTest.h"
#include "tools/robot/BattleSight.h"
#include "ui/framework/UIManager.h"

/// The whole client in a battle against the computer.
class TrainingBattleTest : public ClientTest {
protected:
  explicit TrainingBattleTest(int height = 1920) : ClientTest({.height = height}) {
    robot.Wait("MainScreen");
    rules =
        GameBattle::BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  }

  /// Plays by `rules` with a deck whose first four cards are the hand, and waits until cards can be used.
  void StartBattle(GameBattle::PlayerTeam team, const std::vector<std::string>& cardIds) {
    const auto deck = std::make_shared<GamePlayer::DeckData>();
    for (const std::string& id : cardIds) deck->AddNewCard(id);
    deck->SetSelectedCards(0, deck->GetOwnedCards());

    const bool first = team == GameBattle::PlayerTeam::Team1;
    // This setting is static and outlives the battle, so it is written for both teams and not just
    // for the first.
    GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings.assignMainPlayerToFirstTeam =
        first;
    auto& hand = first ? rules->playerStartingHand : rules->opponentStartingHand;
    // A hand that the test has already put into `rules` is kept. Otherwise cardIds must hold at
    // least four cards, as the first four are copied without a check.
    if (hand.empty()) hand.assign(cardIds.begin(), cardIds.begin() + 4);

    Game::GameLogic::Instance()->FindBattle({"MapTraining", ""}, deck, rules);
    robot.WaitUntil(Robots::BattleSight::IsPlaying, "the battle's start", 30);
    robot.WaitUntilGone("BattleIntroPopup");
  }

  static GameBattle::BattleSimulation& GetBattle() {
    return *GameBattle::Battle::Instance().GetBattleSimulation();
  }
  static Game::BattleDeckUI& GetHand() { return *Solvane::FindActiveScreen<Game::BattleScreen>()->deckUI; }

  std::shared_ptr<GameBattle::BattleConfigurationData> rules;
};
