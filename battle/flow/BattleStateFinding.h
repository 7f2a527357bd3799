#pragma once

// From FindBattle to the battle server's start command: matchmaking, connecting, logging in, waiting. No wait
// has a time limit of its own; each also ends when the player cancels or the link drops.

#include <optional>

#include "battle/flow/AssetsPreloadStrategy.h"
#include "battle/hud/popups/BattleFindingPopup.h"
#include "battle/session/BattleState.h"
#include "battle/session/commands/BattleCommand.h"
#include "foundation/steppers/SimpleStepper.h"
#include "server/Server.h"

namespace GameBattle {

class BattleStateFinding : public BattleStateLogic {
protected:
  void OnEnterState() override;
  void OnExitState() override;
  void OnUpdateState() override;
  /// The map that the finding popup shows.
  virtual std::string GetLoadingMapId() const;

private:
  Routine FindOpponentStepper();
  /// Connects, logs in and waits for the start command. Ends early when interrupted or refused.
  Routine JoinBattle(FindOpponentActionResponse match);
  /// Whether the player has cancelled or the link is down.
  bool Interrupted() const;
  bool LoginRefused() const { return loginResponse && loginResponse->state != BattleCommandLoginState::Ok; }
  /// Gives up: returns to the menu, and reloads unless the player has cancelled.
  void HideEverythingAndReturnToMainMenu();
  void OnBattleClientCommandReceived(const BattleCommand& command);
  void SetFindingBattlePopupState(std::string_view key, const std::vector<Value>& values = {});

  Ref<Game::BattleFindingPopup> battleFindingPopup;
  double nextConnectedUpdateTime = 0;  // when the ping text is refreshed next
  AssetsPreloadStrategy assetsPreloadStrategy;
  std::unique_ptr<SimpleStepper> updateStepper;
  Subscription listening;
  bool userCanceled = false;

  bool loginSent = false;  // until then no answer and no battle can be meant for this client

  // What the battle server has sent so far.
  std::optional<BattleServerInfoData> serverInfo;
  std::optional<BattleCommandLoginResponse> loginResponse;
  std::shared_ptr<BattleInfoData> battleInfo;
};

}  // namespace GameBattle
