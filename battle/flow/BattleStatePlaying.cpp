/*
 * Connects the battle server to the view while the battle runs, and decides when to leave it.
 * Entering subscribes to the client, replays the early commands and then checks the link. The
 * updates measure the time since the simulation finished and then call EndBattle. If the link is
 * lost before that, the answer to a message popup leads to CancelBattle instead.
 */
#include "battle/flow/BattleStatePlaying.h"

#include "battle/flow/EarlyCommands.h"
#include "battle/hud/BattleScreen.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/BattleSimulationView.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {

void BattleStatePlaying::OnEnterState() {
  battleFinishedTime = 0;
  connectionLostBeforeBattleFinished = false;
  const auto passToView = [](const BattleCommand& command) {
    Game::BattleSimulationView::Instance()->OnBattleCommandReceived(command);
  };
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  commands = client.onBattleCommandReceived.Subscribe(passToView);
  connectionStates = client.onBattleConnectionStateChanged.Subscribe([this](BattleConnectionState state) {
    if (state == BattleConnectionState::Disconnected) OnConnectionLost();
  });

  // Catch up with what happened while the map was loading.
  for (const auto& command : EarlyCommands::Instance().Take())
    GetLog().Guard(nullptr, [&] { passToView(*command); });
  // The subscription reports changes, so a link that was lost before it began has to be noticed
  // here.
  if (client.GetState() == BattleConnectionState::Disconnected) OnConnectionLost();
}

void BattleStatePlaying::OnExitState() {
  commands.End();
  connectionStates.End();
  if (const auto screen = FindActiveScreen<Game::BattleScreen>()) screen->StopAcceptingInput();
}

void BattleStatePlaying::OnUpdateState() {
  // After a lost link the popup decides how the battle is left, so the countdown must not run as
  // well.
  if (connectionLostBeforeBattleFinished || !Battle::Instance().GetBattleSimulation()->BattleFinished())
    return;
  battleFinishedTime += GetTime().GetUnscaledDeltaTime();
  // The limit itself is not enough: with frames of 0.5 seconds the sum is exactly 2 after four,
  // and the fifth ends the battle.
  if (battleFinishedTime > WAIT_TO_END_TIME) BattleLogic::Instance()->EndBattle();
}

void BattleStatePlaying::OnConnectionLost() {
  BattleSimulation& battle = *Battle::Instance().GetBattleSimulation();
  // Once the battle is finishing, a lost link changes nothing and the normal countdown leads on.
  if (battle.BattleFinishing() || battle.BattleFinished()) return;
  connectionLostBeforeBattleFinished = true;
  GetLog().Warning("Battle connection lost before battle finished!");
  battle.ForceEndBattleTime(battle.GetSimulation()->GetSimulationTime().GetTime());
  Game::MessagePopup::Show(
      "TID_connection_issues", "TID_error_during_match", {},
      OnResult(BattleLogic::Instance().Get(), [this](UIPopupResult result) {
        // The state may have changed while the popup was open, and then there is nothing left here
        // to cancel.
        if (result != UIPopupResult::Cancel && stateMachine->GetState() == BattleState::Playing)
          BattleLogic::Instance()->CancelBattle();
      }));
}

}  // namespace GameBattle
