#pragma once

#include "ui/common/Namespaces.h"
#include "ui/framework/UIScreen.h"
#include "ui/framework/interactables/DragEventsListener.h"

namespace Game {

/// One page of the main screen. Its root is stretched over the room between top bar and dock, and its
/// controls stand in the main screen's registry.
class MainScreenTab : public UIScreen {
public:
  static void Describe(Class<MainScreenTab>& c);

  /// Redraws the tab from the player's data.
  void RefreshTab() { OnTabRefresh(); }
  /// Tells the tab that it is the selected one now, and redraws it.
  void TabFocusGained();
  /// Tells the tab that another one is selected now.
  void TabFocusLost() { OnTabFocusLost(); }
  /// Lets the selected tab queue its idle actions; called once a frame.
  void UpdateIdleActions() { OnUpdateIdleActions(); }
  /// False keeps the application from reloading after a long pause.
  virtual bool CanReload() const { return true; }

  /// The pager's drag listener, or none outside a main screen.
  Ref<DragEventsListener> GetMainScrollDragListener() const;

protected:
  virtual void OnTabInit() {}
  virtual void OnTabRefresh() {}
  virtual void OnTabFocusGained() {}
  virtual void OnTabFocusLost() {}
  virtual void OnUpdateIdleActions() {}

  void OnInit(const UIBaseParameters* parameters) override;
  bool CacheInteractables() const override { return false; }
};

/// Names the tab that the player has turned to.
class MainTabFocusGainedEventArgs {
public:
  MainTabFocusGainedEventArgs() = default;
  explicit MainTabFocusGainedEventArgs(Ref<MainScreenTab> focused) : tab(std::move(focused)) {}
  static void Describe(Class<MainTabFocusGainedEventArgs>& c);

  Ref<MainScreenTab> GetTab() const { return tab; }

private:
  Ref<MainScreenTab> tab;
};

}  // namespace Game
