#pragma once

#include <functional>

#include "base/Enumeration.h"
#include "engine/animation/Animator.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"

namespace Game {

enum class MainScreenDockButtonType { Home = 0, Deck = 1, Shop = 2 };
constexpr auto EnumTable(MainScreenDockButtonType) {
  using enum MainScreenDockButtonType;
  return EnumMembers<MainScreenDockButtonType>({{"Home", Home}, {"Deck", Deck}, {"Shop", Shop}});
}

/// Counts what a badge reports.
using NotificationsAmountCallback = int (*)();

/// The sources of the numbers on the dock's badges.
namespace MainScreenNotificationStrategyFactory {

/// Counts what the player can do in a tab: the cards that can be upgraded.
NotificationsAmountCallback GetNotificationsAmountNormalCallback(MainScreenDockButtonType type);
/// Counts what is new in a tab: cards and offers that the player has not seen.
NotificationsAmountCallback GetNotificationsAmountImportantCallback(MainScreenDockButtonType type);

}  // namespace MainScreenNotificationStrategyFactory

/// One button of the dock, with a badge: red for the important count, or else green for the normal one.
class MainScreenDockButtonItem final : public Component {
public:
  static void Describe(Class<MainScreenDockButtonItem>& c);

  /// Whether the button's tab is the selected one.
  bool Selected() const { return selected; }
  void SetSelected(bool value);
  /// Switches the badge off, or on again from the next change of a count.
  void SetNotificationsEnabled(bool value);

  void OnStart() override;
  void OnUpdate() override { UpdateNotifications(); }

  MainScreenDockButtonType dockButtonType = MainScreenDockButtonType::Home;
  std::function<void(MainScreenDockButtonItem&)> onClicked;
  NotificationsAmountCallback notificationsAmountNormalCallback = nullptr;
  NotificationsAmountCallback notificationsAmountImportantCallback = nullptr;

private:
  static constexpr int NEVER_DRAWN = -31415;

  void UpdateSelection();
  void UpdateNotifications();

  std::string selectedTrigger = "Selected";
  std::string unselectedTrigger = "Unselected";
  Ref<SceneNode> notificationContainer, notificationRed, notificationGreen;
  std::vector<Ref<Text>> notificationAmountTexts;

  Ref<Animator> animator;
  bool selected = false;
  bool notificationsEnabled = true;
  int lastNotificationAmountNormal = NEVER_DRAWN;
  int lastNotificationAmountImportant = NEVER_DRAWN;
};

}  // namespace Game
