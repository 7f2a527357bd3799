/*
 * Drives the matchmaking buttons, found by node name, with one endless coroutine. It starts with
 * the component and waits for GameLogic. Each pass then either runs a search from the menu,
 * confirms a popup or lets a frame go by, and waits for nested click routines to end.
 */
#include "devtools/FindOpponentStresser.h"

#include "battle/session/BattleLogic.h"
#include "engine/math/Random.h"
#include "engine/registry/Class.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "model/game/GameLogic.h"

namespace Game {

namespace {

constexpr float SETTLING_TIME = 0.25F;  // seconds
constexpr float LONGEST_SEARCH = 8;     // seconds

Ref<Button> FindButton(const char* buttonName) {
  const Ref<SceneNode> node = GetScenes().FindNode(buttonName);
  const Ref<Button> button = node ? node->GetComponent<Button>() : nullptr;
  return button && button->ActiveAndEnabled() ? button : nullptr;
}

}  // namespace

void FindOpponentStresser::Describe(Class<FindOpponentStresser>& c) {
  c.Name("Game.Utils.FindOpponentStresser").Extends<Component>();
}

void FindOpponentStresser::OnStart() { StartRoutine(MyStepper()); }

Routine FindOpponentStresser::MyStepper() {
  while (!GameLogic::IsAvailable()) co_yield Frame{};
  while (true) {
    if (GameLogic::Instance()->GetState() == GameState::Main) {
      co_yield RealSeconds{SETTLING_TIME};
      co_yield ClickButton("StartMultiplayerBattleButton");
      co_yield RealSeconds{Random::Float(0, LONGEST_SEARCH)};
      // The state is read again after the wait, since the search may have ended by then and left
      // nothing to cancel.
      if (GameBattle::BattleLogic::Instance()->GetState() == GameBattle::BattleState::Finding)
        co_yield ClickButton("BtnCancel");
    } else if (FindButton("BtnOk")) {
      co_yield ClickButton("BtnOk");
      co_yield RealSeconds{SETTLING_TIME};
    } else {
      // Without this yield the loop would spin within a single frame while neither the menu nor
      // the popup is there.
      co_yield Frame{};
    }
  }
}

Routine FindOpponentStresser::ClickButton(const char* buttonName) {
  while (!FindButton(buttonName)) co_yield Frame{};
  // No yield lies between the loop's last check and this lookup, so the button is found again.
  const Ref<Button> button = FindButton(buttonName);
  if (!CanvasGroup::Interactable(button->GetNode())) co_return;  // as while its popup opens
  PointerEvent click;
  button->OnPointerClick(click);
}

}  // namespace Game
