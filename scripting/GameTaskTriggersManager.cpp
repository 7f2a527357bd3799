/*
 * Connects the game's events to the task triggers. Initialize subscribes one handler to the
 * screen, popup, tooltip and state events, and the handler passes a copy of each event to the
 * trigger service; a return from pause asks for a check without an event. The class also decides
 * whether triggers are skipped, and restores the controls when a task fails.
 */
#include "scripting/GameTaskTriggersManager.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/session/BattleLogic.h"
#include "foundation/startup/LaunchOptions.h"
#include "model/game/GameLogic.h"
#include "server/account/LocalProperties.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/framework/UIManager.h"

namespace Game {

using namespace Solvane;

void GameTaskTriggersManager::Describe(Class<GameTaskTriggersManager>& c) {
  c.Name("Game.TaskTriggers.GameTaskTriggersManager").Extends<TaskTriggersManager>();
  c.Field<&GameTaskTriggersManager::editorSkipTaskTriggers>("editorSkipTaskTriggers");
}

Ref<GameTaskTriggersManager> GameTaskTriggersManager::GetInstance() {
  return IsAvailable() ? Instance().As<GameTaskTriggersManager>() : nullptr;
}

void GameTaskTriggersManager::Initialize() {
  TaskTriggersManager::Initialize();
  // In dev mode the editor's flag replaces the current one, even if skipping was forced before;
  // otherwise the flag is left as it is.
  if (GetLaunchOptions().dev) skipTaskTriggers = editorSkipTaskTriggers;
  ListenForTriggeringEvents();
}

void GameTaskTriggersManager::ListenForTriggeringEvents() {
  // The Value is a copy, since a task may read its event long after the event has passed.
  const auto onTriggeringEvent = [](auto& /*sender*/, const auto& eventArgs) {
    TaskTriggersService::Instance().CheckTriggers(Value(eventArgs));
  };
  // The UI manager, the game logic and the battle logic are dereferenced here, so all three must
  // exist before Initialize runs.
  UIManager& ui = *UIManager::Instance();
  ui.onShowScreen.Add(this, onTriggeringEvent);
  ui.onShowPopup.Add(this, onTriggeringEvent);
  ui.onShowTooltip.Add(this, onTriggeringEvent);
  ui.onClosePopup.Add(this, onTriggeringEvent);
  GameLogic::Instance()->onEnterState.Add(this, onTriggeringEvent);
  GameBattle::BattleLogic::Instance()->onEnterState.Add(this, onTriggeringEvent);
}

bool GameTaskTriggersManager::SkipTaskTriggers() const {
  // A property that is set wins in both directions; the flag counts only when the property is
  // absent.
  return GameSettings::LocalProperties::GetBool("skipTutorial").ValueOr(skipTaskTriggers);
}

void GameTaskTriggersManager::OnTaskFailed() {
  UIManager& ui = *UIManager::Instance();
  ui.keysEnabled = true;
  const auto unlock = [](const auto& element) {
    if (!element) return;
    // Only an open element is made interactive itself, but its inner controls are unlocked in
    // whatever state it is.
    if (element->GetState() == UIState::Open) element->SetInteractable(true);
    if (element->GetInteractables()) element->GetInteractables()->SetAllInteractable(true);
  };
  for (const ActiveScreen& active : ui.GetActiveScreens()) unlock(active.screen);
  for (const Ref<UIPopup>& popup : ui.GetActivePopups()) unlock(popup);
  // Outside a battle there is no such screen, and the work ends with the screens and popups above.
  if (const auto battle = FindActiveScreen<BattleScreen>()) {
    for (const Ref<BattleCardUI>& card : battle->deckUI->GetCards()) card->SetVisible(true);
    battle->deckUI->SetNextCardVisible(true);
    for (const Ref<HideableUIElement>& bar :
         {battle->deckBarContainer, battle->topBarContainer, battle->deckUI->energyBarContainer})
      bar->Show(false);
  }
}

void GameTaskTriggersManager::OnPaused(bool paused) {
  if (!paused) TaskTriggersService::Instance().CheckTriggers();
}

}  // namespace Game
