#pragma once

// The menu between battles: three tabs side by side in a pager, which the player swipes or picks from the
// dock, under the top bar. It is made anew after every battle and reload. What changed meanwhile, the
// player's level or planet, it notices by comparing with values that last as long as the login.

#include <optional>

#include "engine/animation/Ease.h"
#include "engine/scene/Time.h"
#include "engine/ui/widgets/ScrollView.h"
#include "menus/main/MainScreenDockButtonItem.h"
#include "menus/main/MainScreenTab.h"
#include "menus/main/TopBar.h"

namespace Game {

class MainScreenTabShop;

/// The order of the tabs and of the dock's buttons.
enum class MainScreenTabType { Shop = 0, Cards = 1, Home = 2, Count = 3 };

class MainScreen final : public UIScreen {
public:
  static constexpr const char* SCREEN_NAME = "MainScreen";
  static constexpr std::chrono::seconds AutoRestartAfterSecondsInBackground{300};

  static void Describe(Class<MainScreen>& c);

  /// Raised when another tab has become the selected one.
  Event<MainScreen&, const MainTabFocusGainedEventArgs&> onTabFocusGained;

  /// The first tab of a class.
  template <class T>
  Optional<Ref<T>> GetMainScreenTab() const {
    for (const Ref<MainScreenTab>& tab : screenTabs)
      if (const Ref<T> typed = tab.template As<T>()) return Just(typed);
    return {};
  }
  /// Redraws the selected tab and has the task triggers checked.
  void Refresh();
  /// Refreshes the active main screen, if there is one.
  static void RefreshActive();
  /// Switches the badges of all dock buttons on or off.
  void SetDockButtonsNotificationsEnabled(bool enabled);
  /// Also switches the swiping of the pager.
  void SetInteractable(bool value) override;

  void OnUpdate() override;
  void OnPaused(bool paused) override;

protected:
  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;
  void OnEscapePressed() override;

private:
  void SetUpTopBar();
  void SetUpDock();
  void AddTab(const Ref<SceneNode>& blueprint);

  int GetTabCount() const { return int(screenTabs.size()); }
  float GetScrollRatio(int tabIndex) const;
  int GetTabIndex(float scrollRatio) const;
  float GetScrollPosition() const { return scroll->GetNormalizedPosition(Axis::Horizontal); }
  void FitTabsToScreen();
  void ScrollToTarget(int tabIndex);
  void ForceScrollTarget(int tabIndex);
  void UpdateSelectedTab(int tabIndex);
  void ScrollStartDrag();
  void ScrollEndDrag(const PointerEvent& event);
  void UpdateScrolling();
  Routine Scroll();

  void UpdateIdleActions();
  /// Turns to the shop, and has it scroll to one kind of its offers.
  void ShowShopOffers(void (MainScreenTabShop::*scrollToOffers)());
  void OnSettingsPopupClosed();

  Ref<TopBar> topBarBlueprint;
  Ref<Transform> topBarContainer;
  std::vector<Ref<MainScreenDockButtonItem>> tabsButtons;
  std::vector<Ref<SceneNode>> screenTabsBlueprints;
  Ref<RectTransform> tabsContainer;
  Ref<ScrollView> scroll;
  Ref<DragEventsListener> scrollDragListener;
  int startingTabIdx = 0;
  float totalScrollTime = 1;
  EaseType scrollEasing = EaseType::Linear;
  bool useFastSwipe = true;
  float fastSwipeThreshold = 100;  // canvas units a second

  std::vector<Ref<MainScreenTab>> screenTabs;
  Ref<MainScreenTab> focusedScreenTab;
  int currentTabIdx = 0;
  int dragStartTabIdx = 0;
  float scrollTarget = 0;  // from 0, the first tab, to 1, the last
  float fittedWidth = 0;   // of the screen when the tabs were last sized
  RoutineHandle scrolling;
  std::optional<Time::Moment> pauseStartDate;
};

}  // namespace Game
