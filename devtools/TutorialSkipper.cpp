/*
 * Ends the tutorial with one click on a button that is placed into battle screens and character
 * dialogs as they are shown. The placer listens to the UI manager and instantiates its template
 * where ShowButton holds, and the new skipper asks the same for its own node. A click stops the
 * scripts, clears their widgets, sends the steps and the name to the server, and cancels the
 * battle once the server is idle. All skippers share one static flag, so this runs once until the
 * flag is reset.
 */
#include "devtools/TutorialSkipper.h"

#include "battle/session/BattleLogic.h"
#include "devtools/cheats/ServerCheats.h"
#include "engine/registry/Class.h"
#include "engine/resources/Instantiate.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "scripting/GameTaskTriggersManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameBattle::BattleLogic;
using GamePlayer::GameData;

namespace {

void StopTaskTriggers() {
  const auto triggers = GameTaskTriggersManager::GetInstance();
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

/// Counts as the last lesson, which asks for a name.
void ForceNameChange() {
  TaskTriggersService::Instance().MarkTaskTriggerAsCompleted("Post3rdBattle");
  // Sends the player's present name as the new one, so the name itself stays the same.
  GameServer::Server::Instance()->ChangePlayerName({GameData::GetPlayer(), GameData::GetPlayer()->GetName()});
}

// Started after the server calls of the click, so that the battle isn't cancelled while the server
// is still busy with them.
Routine StopBattleWhenServerIsIdle() {
  while (!GameServer::Server::Instance()->IsIdle()) co_yield Frame{};
  BattleLogic::Instance()->SetAutoplay(false);
  BattleLogic::Instance()->CancelBattle();
  // A menu that is never left would keep the layout and the locks that the tutorial gave it.
  if (GameLogic::Instance()->GetState() == GameState::Main)
    UIManager::Instance()->ShowScreen("MainScreen", UIScreenShowMode::ClosePrevious);
}

}  // namespace

void TutorialSkipper::Describe(Class<TutorialSkipper>& c) {
  c.Name("Game.UI.TutorialSkipper").Extends<Component>().Field<&TutorialSkipper::skipButton>("skipButton");
}

bool TutorialSkipper::ShowButton() {
  // The order of the terms matters: the player is checked for null before the progress is read.
  return GameData::IsRoleAdminOrTester() && !tutorialSkipped && GameData::GetPlayer() != nullptr &&
         !GameData::GetPlayer()->GetTutorialProgress().GetActiveTutorialId().empty();
}

void TutorialSkipper::OnCreate() {
  skipButton->onClick.Add(this, &TutorialSkipper::OnSkipButtonClicked);
  GetNode().SetActive(ShowButton());
}

void TutorialSkipper::OnSkipButtonClicked() {
  skipButton->GetNode().SetActive(false);
  // The exchange sets the flag and returns its old value: the first click reads false and goes on,
  // a later one reads true and stops.
  if (std::exchange(tutorialSkipped, true)) return;  // a dialog over a battle has a second button
  StopTaskTriggers();
  HideTutorialUI();
  FinishAllTutorialStepsOnServer();
  ForceNameChange();
  // This component may go with its dialog before the server has answered.
  BattleLogic::Instance()->StartRoutine(StopBattleWhenServerIsIdle());
}

void TutorialSkipperPlacer::Describe(Class<TutorialSkipperPlacer>& c) {
  c.Name("Game.UI.TutorialSkipperPlacer")
      .Extends<Component>()
      .Field<&TutorialSkipperPlacer::skipper>("skipper");
}

void TutorialSkipperPlacer::OnStart() {
  UIManager::Instance()->onShowScreen.Add(this, [this](UIManager& ui, const ShowScreenEventArgs& shown) {
    if (shown.screenName == "BattleScreen") PlaceInto(ui.GetActiveScreen(shown.screenName).ValueOrDefault());
  });
  UIManager::Instance()->onShowPopup.Add(this, [this](UIManager&, const ShowPopupEventArgs& shown) {
    if (shown.popupName == "CharacterDialogPopup") PlaceInto(shown.popup);
  });
}

void TutorialSkipperPlacer::PlaceInto(const Ref<Component>& element) const {
  // The lookup of a screen may yield nothing, hence the first check. The second avoids creating a
  // skipper that would switch itself off at once.
  if (element && TutorialSkipper::ShowButton()) Instantiate(skipper, &element->GetTransform());
}

}  // namespace Game
