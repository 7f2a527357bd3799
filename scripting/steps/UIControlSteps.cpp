// Steps that open and close popups, and decide what the player can touch.

#include "model/game/GameLogic.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"

namespace Game {

namespace {

// Shows a popup and, with "waitToClose", ends only when the popup has closed.
Routine ShowPopupStep(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("name");
  const bool waitToClose = step.TryGetParameterValue<bool>("waitToClose");
  auto parameters = step.TryGetParameterValue<std::shared_ptr<UIPopupParameters>>("parameters");
  // ShowPopup is handed the dereferenced parameters, so a missing argument is replaced by an empty
  // set.
  if (parameters == nullptr) parameters = std::make_shared<UIPopupParameters>();
  auto closeCallback = step.TryGetParameterValue<UIPopup::OnPopupClosedDelegate>("closeCallback");

  // Shared with the callback, which can outlive this routine if the task is cancelled while the
  // popup is open. A plain local would then dangle.
  const auto closed = std::make_shared<bool>(false);
  // Only a waiting step wraps the script's callback; otherwise it is passed on as it came.
  if (waitToClose)
    closeCallback = [closed, callback = closeCallback](UIPopup& popup, UIPopupResult result) {
      *closed = true;
      // The script's callback is optional, and the flag is already set when it runs.
      if (callback) callback(popup, result);
    };
  const Ref<UIPopup> popup = UIManager::Instance()->ShowPopup(name, *parameters, closeCallback);
  // Written before the wait, so the popup can be reached while it is still open. If none was
  // shown, the loop below ends at once instead of waiting for a close that cannot come.
  step.TrySetParameterValue("popup", popup);
  while (waitToClose && popup && !*closed) co_yield Frame{};
}

/// Whether the object that a step is given has been destroyed, as a popup is once the player has closed it.
bool IsGone(const SubTask& step, std::string_view argument) {
  // An absent argument does not count as gone. It falls through to the caller's GetParameterValue,
  // which deals with it as for any required argument.
  const auto object = step.TryGetParameterValue<Value>(argument);
  return object.HasValue() && !object.Alive();
}

// The check for a destroyed popup comes before the typed read. Closing a popup that the player has
// already closed therefore does nothing.
void ClosePopupStep(SubTask& step) {
  if (IsGone(step, "popup")) return;
  const auto popup = step.GetParameterValue<Ref<UIPopup>>("popup");
  // Without "closeResult" the popup closes with None, while a text that names no result fails the
  // step.
  popup->ClosePopup(TryGetEnumParameter<UIPopupResult>(step, "closeResult").ValueOr(UIPopupResult::None));
}

void SetPopupCloseOnBlockerClicked(SubTask& step) {
  if (IsGone(step, "popup")) return;
  const auto popup = step.GetParameterValue<Ref<UIPopup>>("popup");
  popup->closeOnBlockerClicked = step.GetParameterValue<bool>("closeOnBlockerClicked");
}

// Takes any UIBase, so the target can be a popup, a screen or a single element.
void SetUIEnabled(SubTask& step) {
  if (IsGone(step, "target")) return;
  const auto target = step.GetParameterValue<Ref<UIBase>>("target");
  target->SetInteractable(step.GetParameterValue<bool>("enabled"));
}

// This is one flag on the UIManager, not tied to a screen or popup, and the step does not arrange
// for it to be restored when the task ends.
void SetKeysEnabled(SubTask& step) {
  UIManager::Instance()->keysEnabled = step.GetParameterValue<bool>("enabled");
}

/// One kind of control: the argument that names some, and the functions that change one or all.
struct ControlKind {
  using Controls = UIInteractablesContainer;

  // Also the key by which SetControlsState reads the ids, so it must match the name in the step
  // table.
  const char* idsArgument;
  // Pointers to members let one loop serve every kind. These two take an id and the new state; the
  // pair below takes the state alone.
  void (Controls::*setVisible)(std::string_view, bool), (Controls::*setInteractable)(std::string_view, bool);
  void (Controls::*setAllVisible)(bool), (Controls::*setAllInteractable)(bool);
};

constexpr ControlKind BUTTONS{"buttonIds", &UIInteractablesContainer::SetButtonVisible,
                              &UIInteractablesContainer::SetButtonInteractable,
                              &UIInteractablesContainer::SetAllButtonsVisible,
                              &UIInteractablesContainer::SetAllButtonsInteractable};
constexpr ControlKind CLICK_LISTENERS{"clickableIds", &UIInteractablesContainer::SetClickListenerVisible,
                                      &UIInteractablesContainer::SetClickListenerInteractable,
                                      &UIInteractablesContainer::SetAllClickListenersVisible,
                                      &UIInteractablesContainer::SetAllClickListenersInteractable};
// Kept apart from the other two kinds, because only SetUIDragListenersState uses it.
constexpr ControlKind DRAG_LISTENERS{"dragablesIds", &UIInteractablesContainer::SetDragListenerVisible,
                                     &UIInteractablesContainer::SetDragListenerInteractable,
                                     &UIInteractablesContainer::SetAllDragListenersVisible,
                                     &UIInteractablesContainer::SetAllDragListenersInteractable};

/// Changes the controls of these kinds that a step names, or all of them when it names none.
void SetControlsState(const SubTask& step, std::initializer_list<ControlKind> kinds) {
  // Optional keeps three cases apart: true, false, and absent, which leaves that property as it
  // is. A step can thus disable a button without also changing whether it is shown.
  const auto visible = step.TryGetParameterValue<Optional<bool>>("visible");
  const auto interactable = step.TryGetParameterValue<Optional<bool>>("interactable");
  const auto idsOf = [&step](const ControlKind& kind) {
    return step.TryGetParameterValue<std::string>(kind.idsArgument);
  };
  // True only if none of the kinds has ids. With "buttonIds" given and "clickableIds" absent it is
  // false, so the named buttons change and the click listeners are left alone, not all switched.
  const bool all = std::ranges::all_of(kinds, &std::string::empty, idsOf);
  // Each container gets the same ids, so an id that occurs on two active screens is changed on
  // both unless the step names a screen or popup.
  for (UIInteractablesContainer* controls : GetInteractablesInScope(step)) {
    for (const ControlKind& kind : kinds) {
      if (all) {
        visible.IfPresent([&](bool value) { (controls->*kind.setAllVisible)(value); });
        interactable.IfPresent([&](bool value) { (controls->*kind.setAllInteractable)(value); });
      } else if (const std::string ids = idsOf(kind); !ids.empty()) {
        for (const std::string& id : TaskUtils::SplitNames(ids)) {
          visible.IfPresent([&](bool value) { (controls->*kind.setVisible)(id, value); });
          interactable.IfPresent([&](bool value) { (controls->*kind.setInteractable)(id, value); });
        }
      }
    }
  }
}

// Both kinds go in one call, so that ids for one of them also protect the other from the change to
// all. Without any ids, both are changed throughout.
void SetUIButtonsState(SubTask& step) { SetControlsState(step, {BUTTONS, CLICK_LISTENERS}); }

void SetUIDragListenersState(SubTask& step) { SetControlsState(step, {DRAG_LISTENERS}); }

void SetDockButtonsNotificationsEnabled(SubTask& step) {
  const bool enabled = step.GetParameterValue<bool>("enabled");
  // Without an active main screen the setting is dropped, not kept for later.
  if (const auto screen = FindActiveScreen<MainScreen>()) screen->SetDockButtonsNotificationsEnabled(enabled);
}

void ReloadGame(SubTask& /*step*/) { GameLogic::Instance()->Reload(); }

void DebugLog(SubTask& step) { GetLog().Info(step.GetParameterValue<std::string>("message")); }

// "screen" and "popup" in the two state steps are read by GetInteractablesInScope, not by the
// functions above.
constexpr StepRow UI_CONTROL_STEPS[] = {
    {"ShowPopupSubTask", "name! waitToClose parameters closeCallback popup", ShowPopupStep},
    {"ClosePopupSubTask", "popup! closeResult", ClosePopupStep},
    {"SetPopupCloseOnBlockerClickedSubTask", "popup! closeOnBlockerClicked!", SetPopupCloseOnBlockerClicked},
    {"SetUIEnabledSubTask", "target! enabled!", SetUIEnabled},
    {"SetKeysEnabledSubTask", "enabled!", SetKeysEnabled},
    {"SetUIButtonsStateSubTask", "visible interactable buttonIds clickableIds screen popup",
     SetUIButtonsState},
    {"SetUIDragListenersStateSubTask", "visible interactable dragablesIds screen popup",
     SetUIDragListenersState},
    {"SetDockButtonsNotificationsEnabledSubTask", "enabled!", SetDockButtonsNotificationsEnabled},
    {"ReloadGameSubTask", "", ReloadGame},
    {"DebugLogSubTask", "message!", DebugLog},
};

}  // namespace

void AddUIControlSteps() { AddSteps("Game.Tasks", UI_CONTROL_STEPS); }

}  // namespace Game
