#include "devtools/TutorialSkipper.h"

#include "battle/session/BattleLogic.h"
#include "devtools/cheats/ServerCheats.h"
#include "engine/registry/Class.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "scripting/GameTaskTriggersManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameBattle::BattleLogic;
using GamePlayer::GameData;

namespace {

void StopTaskTriggers() {
  const auto triggers = GameTaskTriggersManager::GetInstance();
  if (!triggers) return;  // the test scenes have none
  triggers->ForceSkipTaskTriggers();
  triggers->CancelCurrentTask(false);
}

void HideTutorialUI() {
  UIManager& ui = *UIManager::Instance();
  ui.ClearAllTutorialWidgets();
  ui.keysEnabled = true;  // the cancelled script may have left them off
}

void FinishAllTutorialStepsOnServer() {
  for (const auto& step : GameCatalog::Catalogs::Instance().GetTutorialProgress().GetEntries())
    CheatMenu::CallCheat("addFinishedTutorial", {step->GetId()});
}

/// Counts as the change of name that the tutorial would ask for.
void ForceNameChange() {
  GameServer::Server::Instance()->ChangePlayerName({GameData::GetPlayer(), GameData::GetPlayer()->GetName()});
}

Routine StopBattleWhenServerIsIdle() {
  while (!GameServer::Server::Instance()->IsIdle()) co_yield Frame{};
  BattleLogic::Instance()->SetAutoplay(false);
  BattleLogic::Instance()->CancelBattle();
}

}  // namespace

void TutorialSkipper::Describe(Class<TutorialSkipper>& c) {
  c.Name("Game.UI.TutorialSkipper").Extends<Component>().Field<&TutorialSkipper::skipButton>("skipButton");
}

bool TutorialSkipper::ShowButton() {
  return GameData::IsRoleAdminOrTester() && !tutorialSkipped && GameData::GetPlayer() != nullptr &&
         !GameData::GetPlayer()->GetTutorialProgress().GetActiveTutorialId().empty();
}

void TutorialSkipper::OnCreate() {
  skipButton->onClick.Add(this, &TutorialSkipper::OnSkipButtonClicked);
  GetNode().SetActive(ShowButton());
}

void TutorialSkipper::OnSkipButtonClicked() {
  skipButton->GetNode().SetActive(false);
  if (std::exchange(tutorialSkipped, true)) return;  // a dialog over a battle has a second button
  StopTaskTriggers();
  HideTutorialUI();
  FinishAllTutorialStepsOnServer();
  ForceNameChange();
  // This component may go with its dialog before the server has answered.
  BattleLogic::Instance()->StartRoutine(StopBattleWhenServerIsIdle());
}

}  // namespace Game
