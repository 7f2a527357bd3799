/*
 * Runs the main screen as a row of tabs in a scroll view, with a top bar and a dock of buttons.
 * OnAwake wires the bar, the dock and the drag listener, and OnInit then creates the tabs and
 * selects the first one to show. Taps, drags and shop requests set a scroll target, and OnUpdate
 * starts the Scroll routine when the position differs from it. Changes of tab go through
 * UpdateSelectedTab, which keeps the dock, the focused tab and the event's listeners in step.
 */
#include "menus/main/MainScreen.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/resources/Instantiate.h"
#include "engine/scene/Host.h"
#include "menus/main/IdleActionsQueue.h"
#include "menus/main/Paging.h"
#include "menus/main/ProgressWatcher.h"
#include "menus/shop/MainScreenTabShop.h"
#include "model/game/GameLogic.h"
#include "tasks/triggers/TaskTriggersService.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/UIManager.h"

namespace Game {

void MainScreen::Describe(Class<MainScreen>& c) {
  using Self = MainScreen;
  c.Name("Game.UI.MainScreen").Extends<UIScreen>();
  c.Field<&Self::topBarBlueprint>("topBarBlueprint").Field<&Self::topBarContainer>("topBarContainer");
  c.Field<&Self::tabsButtons>("tabsButtons").Field<&Self::screenTabsBlueprints>("screenTabsBlueprints");
  c.Field<&Self::tabsContainer>("tabsContainer").Field<&Self::scroll>("Scroll");
  c.Field<&Self::scrollDragListener>("ScrollDragListener").Field<&Self::startingTabIdx>("startingTabIdx");
  c.Field<&Self::totalScrollTime>("totalScrollTime").Field<&Self::scrollEasing>("scrollEasing");
  c.Field<&Self::useFastSwipe>("useFastSwipe").Field<&Self::fastSwipeThreshold>("fastSwipeThreshold");
  c.Callable<&Self::Refresh>("Refresh");
}

// --- Life ---

void MainScreen::OnAwake() {
  // Button and tab are paired by index, so both lists need one entry for each tab type, in the
  // same order.
  constexpr auto tabCount = std::size_t(MainScreenTabType::Count);
  if (screenTabsBlueprints.size() != tabCount) GetLog().Error("Missing tabs");
  if (tabsButtons.size() != tabCount) GetLog().Error("Missing tab buttons");
  SetUpTopBar();
  SetUpDock();
  scrollDragListener->onBeginDrag.Add(this, [this](PointerEvent&) { ScrollStartDrag(); });
  scrollDragListener->onEndDrag.Add(this, [this](PointerEvent& event) { ScrollEndDrag(event); });
}

void MainScreen::SetUpTopBar() {
  const Ref<TopBar> topBar = Instantiate(topBarBlueprint, topBarContainer.Get());
  topBar->Init(Bound(this, [this] { ShowShopOffers(&MainScreenTabShop::ScrollToGoldContainer); }),
               Bound(this, [this] { ShowShopOffers(&MainScreenTabShop::ScrollToGemsContainer); }),
               Bound(this, [this] { OnSettingsPopupClosed(); }));
}

void MainScreen::SetUpDock() {
  using namespace MainScreenNotificationStrategyFactory;
  for (int index = 0; index < int(tabsButtons.size()); ++index) {
    MainScreenDockButtonItem& button = *tabsButtons[index];
    button.onClicked = Bound(this, [this, index](MainScreenDockButtonItem&) { ScrollToTarget(index); });
    button.notificationsAmountNormalCallback = GetNotificationsAmountNormalCallback(button.dockButtonType);
    button.notificationsAmountImportantCallback =
        GetNotificationsAmountImportantCallback(button.dockButtonType);
  }
}

void MainScreen::OnInit(const UIBaseParameters* parameters) {
  // The order matters: the container gets its width before a scroll position is set, and the tabs
  // must exist before ForceScrollTarget, which leads to a lookup in screenTabs.
  FitTabsToScreen();
  for (const Ref<SceneNode>& blueprint : screenTabsBlueprints) AddTab(blueprint);
  ForceScrollTarget(startingTabIdx);
  ProgressWatcher::Instance().Begin();
  UIScreen::OnInit(parameters);
}

void MainScreen::AddTab(const Ref<SceneNode>& blueprint) {
  const Ref<MainScreenTab> tab = Instantiate(blueprint, tabsContainer.Get())->GetComponent<MainScreenTab>();
  // Taken before the tab is added, the list's size is the tab's own index. The third of five tabs
  // is anchored from 0.4 to 0.6 of the container.
  const auto index = float(screenTabs.size());
  const auto count = float(screenTabsBlueprints.size());
  RectTransform& page = tab->GetRectTransform();
  UIManager::SetRectTransformToFillParent(page);
  page.SetAnchorMin({index / count, 0});
  page.SetAnchorMax({(index + 1) / count, 1});
  screenTabs.push_back(tab);
  tab->Init();
}

void MainScreen::OnUpdate() {
  if (!OpeningOrOpen()) return;
  FitTabsToScreen();
  UpdateScrolling();
  UpdateIdleActions();
}

void MainScreen::UpdateIdleActions() {
  // The queue is updated last, so an action that the calls before it have queued can start in this
  // same frame.
  if (focusedScreenTab) focusedScreenTab->UpdateIdleActions();
  ProgressWatcher::Instance().QueueChanges();
  IdleActionsQueue::Instance().Update();
}

void MainScreen::OnEscapePressed() {
  const auto quitIfConfirmed = [](UIPopup&, UIPopupResult result) {
    if (result == UIPopupResult::Yes) GetHost().Quit();
  };
  MessagePopup::Show("TID_exit", "TID_exit_pelmora", {}, quitIfConfirmed,
                     MessageButton::YesNo | MessageButton::Close);
}

void MainScreen::OnPaused(bool paused) {
  const Time::Moment now = GetTime().GetNow();
  // Pausing stores the time and resuming takes it out again, so a resume without a pause before it
  // finds nothing and ends here.
  const auto pausedAt = std::exchange(pauseStartDate, paused ? std::optional(now) : std::nullopt);
  if (paused || !pausedAt) return;
  // A clock that was set back makes the absence negative, and all countdowns too long until the next login.
  if (std::chrono::abs(now - *pausedAt) <= AutoRestartAfterSecondsInBackground) return;
  // The focused tab can refuse the reload. The stored time is already cleared by then, so the next
  // absence is measured afresh.
  if (!focusedScreenTab || focusedScreenTab->CanReload()) GameLogic::Instance()->Reload();
}

// --- What others ask for ---

void MainScreen::Refresh() {
  if (focusedScreenTab) focusedScreenTab->RefreshTab();
  TaskTriggersService::Instance().CheckTriggers();
}

void MainScreen::RefreshActive() {
  if (const auto screen = FindActiveScreen<MainScreen>()) screen->Refresh();
}

void MainScreen::SetDockButtonsNotificationsEnabled(bool enabled) {
  for (const auto& button : tabsButtons) button->SetNotificationsEnabled(enabled);
}

void MainScreen::SetInteractable(bool value) {
  UIScreen::SetInteractable(value);
  scroll->SetEnabled(value);
  // UpdateScrolling copies this flag to the scroll view in each update, so a change to the scroll
  // view alone would not last.
  scrollDragListener->interactable = value;
}

void MainScreen::ShowShopOffers(void (MainScreenTabShop::*scrollToOffers)()) {
  GetMainScreenTab<MainScreenTabShop>().IfPresent([&](const Ref<MainScreenTabShop>& shop) {
    // A tab's place in screenTabs is also its page index.
    ScrollToTarget(int(std::ranges::find(screenTabs, Ref<MainScreenTab>(shop)) - screenTabs.begin()));
    (*shop.*scrollToOffers)();
  });
}

void MainScreen::OnSettingsPopupClosed() {
  if (!OpeningOrOpen()) return;  // a reload closes the popup after the screen
  if (const Ref<TopBar> bar = TopBar::GetMainTopBar()) bar->UpdateResources();
  Refresh();
}

// --- Paging ---

float MainScreen::GetScrollRatio(int tabIndex) const { return Paging::GetPosition(tabIndex, GetTabCount()); }

int MainScreen::GetTabIndex(float scrollRatio) const { return Paging::GetPage(scrollRatio, GetTabCount()); }

void MainScreen::FitTabsToScreen() {
  const float width = GetRectTransform().GetSize().x;
  // This is called in each update, but goes on only when the width has changed. The current tab's
  // position is then set again to fit the new size.
  if (std::exchange(fittedWidth, width) == width) return;
  // With five tabs on a screen 1000 wide this is 4000, the distance from the first page to the
  // last.
  tabsContainer->SetOwnSize({width * (float(screenTabsBlueprints.size()) - 1), 0});
  scroll->SetNormalizedPosition(Axis::Horizontal, GetScrollRatio(currentTabIdx));
}

void MainScreen::ScrollToTarget(int tabIndex) {
  const float ratio = GetScrollRatio(tabIndex);
  // Asking for the present target again leaves a running scroll alone. For a new one the old
  // routine is stopped, and UpdateScrolling starts the next.
  if (ratio == scrollTarget) return;
  StopRoutine(scrolling);
  scrollTarget = ratio;
}

void MainScreen::ForceScrollTarget(int tabIndex) {
  ScrollToTarget(tabIndex);
  // Setting the position directly skips the animation, and selecting the tab here gives the screen
  // a focused tab without waiting for an update.
  scroll->SetNormalizedPosition(Axis::Horizontal, scrollTarget);
  UpdateSelectedTab(GetTabIndex(scrollTarget));
}

void MainScreen::UpdateSelectedTab(int tabIndex) {
  // A drag calls this in each update, so focus changes and the event must not repeat while the tab
  // stays the same.
  if (tabIndex == currentTabIdx) return;
  currentTabIdx = tabIndex;
  for (int index = 0; index < int(tabsButtons.size()); ++index)
    tabsButtons[index]->SetSelected(index == tabIndex);

  const Ref<MainScreenTab> tab = screenTabs[tabIndex];
  if (focusedScreenTab == tab) return;
  // The old tab loses focus before the new one gains it. The field changes in between, so code
  // called by TabFocusGained or the event already finds the new tab in it.
  if (focusedScreenTab) focusedScreenTab->TabFocusLost();
  focusedScreenTab = tab;
  tab->TabFocusGained();
  onTabFocusGained.Raise(*this, MainTabFocusGainedEventArgs(tab));
}

void MainScreen::ScrollStartDrag() {
  // The selected tab follows the finger during a drag, so the tab where it began has to be
  // remembered for GetDragTarget.
  dragStartTabIdx = currentTabIdx;
  StopRoutine(scrolling);
}

void MainScreen::ScrollEndDrag(const PointerEvent& event) {
  // The swipe is measured before StopMovement ends the scroll view's own motion, which would
  // otherwise compete with the Scroll routine.
  const float swipe = useFastSwipe ? Paging::GetSwipeVelocity(event, *scroll, fastSwipeThreshold) : 0;
  scroll->StopMovement();
  // If the drag ends at the old target, ScrollToTarget changes nothing, but UpdateScrolling still
  // brings the page back because its position is off.
  ScrollToTarget(
      Paging::GetDragTarget(dragStartTabIdx, GetTabIndex(GetScrollPosition()), swipe, GetTabCount()));
}

void MainScreen::UpdateScrolling() {
  // A script that locks the listener locks the pager with it.
  scroll->SetEnabled(scrollDragListener->interactable);
  if (scrollDragListener->Dragging())
    UpdateSelectedTab(GetTabIndex(GetScrollPosition()));
  else if (!scrolling.Running() && GetScrollPosition() != scrollTarget)
    scrolling = StartRoutine(Scroll());
}

Routine MainScreen::Scroll() {
  // The target is selected as the scroll starts, so the tabs passed on the way do not gain focus.
  UpdateSelectedTab(GetTabIndex(scrollTarget));
  co_yield Paging::Scroll(scroll, scrollTarget, totalScrollTime, scrollEasing);
}

}  // namespace Game
