// Steps that hold a script until something happens in the menus.

#include "foundation/utils/LetterCase.h"
#include "menus/deck/MainScreenTabDeck.h"
#include "menus/main/MenuUtils.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"

namespace Game {

namespace {

// The state is polled and no event is awaited, so the step ends at once if no popup is showing,
// and popups that open during the wait prolong it.
Routine WaitAllPopupsClosed(SubTask& /*step*/) {
  while (UIManager::Instance()->ShowingAnyPopup()) co_yield Frame{};
}

Routine WaitButtonClicked(SubTask& step) {
  // The wait is set up before the first yield, so a click in any later frame counts, while one
  // made before the step ran does not.
  const EventWait click(step.GetParameterValue<Ref<Button>>("button")->onClick);
  while (!click.Over()) co_yield Frame{};
}

/// An unknown event never comes.
Routine WaitForCardEvent(SubTask& step) {
  const auto listener = step.GetParameterValue<Ref<CardUI>>("card")->GetClickListener();
  const std::string name = ToLower(step.GetParameterValue<std::string>("eventName"));
  // The event is chosen by name at run time, so the wait starts out unset. It stays unset for a
  // name that matches none of the lines below, and the loop then yields for ever.
  std::optional<EventWait> event;
  if (name == "click") event.emplace(listener->onPointerClick);
  if (name == "pointerdown") event.emplace(listener->onPointerDown);
  if (name == "pointerup") event.emplace(listener->onPointerUp);
  if (name == "pointerexit") event.emplace(listener->onPointerExit);
  if (name == "tapandhold") event.emplace(listener->onTapAndHold);
  while (!event || !event->Over()) co_yield Frame{};
}

// The player, the chests and the server time are fetched anew on each call, so a poll sees both a
// changed inventory and the passing of time.
bool HasChestInState(GamePlayer::ChestState state) {
  const auto& chests = GamePlayer::GameData::GetPlayer()->GetInventory().GetChests();
  return chests.GetInStateChestsCount(GetServerNow(), state) > 0;
}

Routine WaitForChestState(SubTask& step) {
  // The wanted state is read once. If it is absent, the loop's condition is false from the start
  // and the step ends without waiting; it also ends at once if a chest is in that state already.
  const auto state = TryGetEnumParameter<GamePlayer::ChestState>(step, "state");
  while (state.IsPresent() && !HasChestInState(state.ValueOrDefault())) co_yield Frame{};
}

/// A tab that has the focus already must lose it first. Without a main screen the wait never ends.
Routine WaitMainTabFocusGained(SubTask& step) {
  const auto tab = step.GetParameterValue<Ref<MainScreenTab>>("tab");
  std::optional<EventWait> focus;
  // The screen is looked up only once, so a main screen that appears later is not noticed. The
  // filter ignores focus gained by other tabs.
  if (const auto screen = FindActiveScreen<MainScreen>())
    focus.emplace(screen->onTabFocusGained,
                  [&tab](MainScreen&, const auto& gained) { return gained.GetTab() == tab; });
  while (!focus || !focus->Over()) co_yield Frame{};
}

Routine WaitPopupClosed(SubTask& step) {
  // The name is declared before the wait whose filter refers to it, so it is destroyed after the
  // wait and the reference holds throughout.
  const auto name = step.TryGetParameterValue<std::string>("popupName");
  const EventWait closing(UIManager::Instance()->onClosePopup, [&name](UIManager&, const auto& closed) {
    return MatchesOrAny(name, closed.popupName);
  });
  while (!closing.Over()) co_yield Frame{};
}

Routine WaitPopupOpened(SubTask& step) {
  const auto name = step.TryGetParameterValue<std::string>("popupName");
  // The filter fills this in while the event is being raised, because the popup is known only from
  // the event's arguments. Like the name, it must be declared before the wait.
  Ref<UIPopup> popup;
  const EventWait opening(UIManager::Instance()->onShowPopup, [&name, &popup](UIManager&, const auto& shown) {
    // Returning false keeps the wait going, so popups with other names pass by without touching
    // the result.
    if (!MatchesOrAny(name, shown.popupName)) return false;
    popup = shown.popup;
    return true;
  });
  while (!opening.Over()) co_yield Frame{};
  // The output is optional, hence the Try variant here and no "!" in the table: a script may wait
  // for a popup without asking for it.
  step.TrySetParameterValue("popup", popup);
}

Routine WaitSelectedCardUIVisible(SubTask& step) {
  const bool visible = step.GetParameterValue<bool>("visible");
  // The tab is looked up once, but its selected card is read again every frame. The step ends
  // without waiting if there is no tab or no selected card, even when "visible" is true, so its
  // end does not prove that a card is showing.
  const auto tab = FindMainScreenTab<MainScreenTabDeck>();
  while (tab && tab->selectedCardUI && tab->selectedCardUI->Showing() != visible) co_yield Frame{};
}

// The parameter marks follow the functions above: "!" where the value is read with
// GetParameterValue, none where a Try variant is used.
constexpr StepRow UI_WAIT_STEPS[] = {
    {"WaitAllPopupsClosedSubTask", "", WaitAllPopupsClosed},
    {"WaitButtonClickedSubTask", "button!", WaitButtonClicked},
    {"WaitForCardEventSubTask", "card! eventName!", WaitForCardEvent},
    {"WaitForChestStateSubTask", "state", WaitForChestState},
    {"WaitMainTabFocusGainedSubTask", "tab!", WaitMainTabFocusGained},
    {"WaitPopupClosedSubTask", "popupName", WaitPopupClosed},
    {"WaitPopupOpenedSubTask", "popupName popup", WaitPopupOpened},
    {"WaitSelectedCardUIVisibleSubTask", "visible!", WaitSelectedCardUIVisible},
};

}  // namespace

void AddUIWaitSteps() { AddSteps("Game.Tasks", UI_WAIT_STEPS); }

}  // namespace Game
