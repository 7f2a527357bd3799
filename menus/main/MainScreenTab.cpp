/*
 * Fixes the order of a tab's hooks: the screen's own init, OnTabInit, then a redraw; and on focus,
 * OnTabFocusGained before the redraw, which thus shows what the hook changed.
 */
#include "menus/main/MainScreenTab.h"

#include "engine/registry/Class.h"

namespace Game {

void MainScreenTab::Describe(Class<MainScreenTab>& c) { c.Name("Game.UI.MainScreenTab").Extends<UIScreen>(); }

void MainScreenTab::OnInit(const UIBaseParameters* parameters) {
  UIScreen::OnInit(parameters);
  OnTabInit();
  OnTabRefresh();
}

void MainScreenTab::TabFocusGained() {
  OnTabFocusGained();
  OnTabRefresh();
}

Ref<DragEventsListener> MainScreenTab::GetMainScrollDragListener() const {
  // Starts above the tab, so that a listener on its own node is not found.
  const Transform* parent = GetTransform().GetParent();
  return parent != nullptr ? parent->GetNode().GetComponentInParents<DragEventsListener>() : nullptr;
}

void MainTabFocusGainedEventArgs::Describe(Class<MainTabFocusGainedEventArgs>& c) {
  c.Name("Game.UI.MainTabFocusGainedEventArgs").Property<&MainTabFocusGainedEventArgs::GetTab>("Tab");
}

}  // namespace Game
