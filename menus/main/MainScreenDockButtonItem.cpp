/*
 * Draws a dock button's selection and badge, and supplies the functions that count for the badge.
 * The factory functions pick a plain function by button type, meant for the button's public
 * callbacks. The button calls these once a frame through UpdateNotifications and touches its
 * widgets only when a count has changed. A click is merely reported through onClicked; the look
 * changes when SetSelected is called.
 */
#include "menus/main/MainScreenDockButtonItem.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/ui/widgets/Button.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"
#include "ui/common/cards/CardUtils.h"

namespace Game {

namespace MainScreenNotificationStrategyFactory {

namespace {

// Fills in where a type has nothing to count, so that the factory functions never return null.
int CountNothing() { return 0; }

int CountUpgradeableCards() {
  return int(std::ranges::count_if(GamePlayer::GameData::GetPlayer()->GetDeck()->GetOwnedCards(),
                                   [](const auto& card) { return CardUtils::HasEverythingToUpgrade(card); }));
}

/// The marks are stored on the device, where they may outlive the player who earned them. A card that the
/// deck tab leaves out could never lose its mark.
int CountUnseenCards() {
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  return int(std::ranges::count_if(
      GameSettings::Settings::Instance()->GetUnlockedCards(),
      [&](const auto& id) { return CardUtils::GetOwnedCardData(id) && catalog.FindCardById(id); }));
}

// The settings answer only yes or no, so this badge shows 1 however many offers are new.
int CountUnseenOffers() { return GameSettings::Settings::Instance()->NewShopCardsAvailable() ? 1 : 0; }

}  // namespace

NotificationsAmountCallback GetNotificationsAmountNormalCallback(MainScreenDockButtonType type) {
  return type == MainScreenDockButtonType::Deck ? CountUpgradeableCards : CountNothing;
}

NotificationsAmountCallback GetNotificationsAmountImportantCallback(MainScreenDockButtonType type) {
  using enum MainScreenDockButtonType;
  return type == Deck ? CountUnseenCards : type == Shop ? CountUnseenOffers : CountNothing;
}

}  // namespace MainScreenNotificationStrategyFactory

void MainScreenDockButtonItem::Describe(Class<MainScreenDockButtonItem>& c) {
  using Self = MainScreenDockButtonItem;
  c.Name("Game.UI.MainScreenDockButtonItem").Extends<Component>();
  c.Field<&Self::selectedTrigger>("SelectedTrigger").Field<&Self::unselectedTrigger>("UnselectedTrigger");
  c.Field<&Self::dockButtonType>("DockButtonType");
  c.Field<&Self::notificationContainer>("notificationContainer");
  c.Field<&Self::notificationRed>("notificationRed").Field<&Self::notificationGreen>("notificationGreen");
  c.Field<&Self::notificationAmountTexts>("notificationAmountTexts");
  c.Property<&Self::Selected>("Selected");
}

void MainScreenDockButtonItem::OnStart() {
  animator = GetNode().GetComponent<Animator>();
  GetNode().GetComponent<Button>()->onClick.Add(this, [this] {
    if (onClicked) onClicked(*this);
  });
  UpdateSelection();
  UpdateNotifications();
}

void MainScreenDockButtonItem::SetSelected(bool value) {
  if (selected == value) return;
  selected = value;
  UpdateSelection();
}

void MainScreenDockButtonItem::UpdateSelection() {
  // Before OnStart there is no animator: SetSelected then only stores the flag, and OnStart plays
  // the trigger for it.
  if (animator) animator->SetTrigger(selected ? selectedTrigger : unselectedTrigger);
}

void MainScreenDockButtonItem::SetNotificationsEnabled(bool value) {
  notificationsEnabled = value;
  UpdateNotifications();
}

void MainScreenDockButtonItem::UpdateNotifications() {
  // While switched off, the badge is hidden without calling the counters.
  if (!notificationsEnabled) return notificationContainer->SetActive(false);
  const int normal = notificationsAmountNormalCallback ? notificationsAmountNormalCallback() : 0;
  const int important = notificationsAmountImportantCallback ? notificationsAmountImportantCallback() : 0;
  // Counts are never negative, so NEVER_DRAWN differs from both, and the first pass to get here
  // draws even two zeros.
  if (normal == lastNotificationAmountNormal && important == lastNotificationAmountImportant) return;
  lastNotificationAmountNormal = normal;
  lastNotificationAmountImportant = important;

  // The important count replaces the normal one and is not added to it: 3 upgradeable and 2 unseen
  // cards show a red 2; with none unseen, a green 3; with neither, no badge.
  const int amount = important > 0 ? important : normal;
  notificationContainer->SetActive(amount > 0);
  notificationGreen->SetActive(important == 0);
  notificationRed->SetActive(important > 0);
  for (const Ref<Text>& label : notificationAmountTexts) label->SetText(std::to_string(amount));
}

}  // namespace Game
