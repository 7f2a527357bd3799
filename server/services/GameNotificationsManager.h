#pragma once

#include "foundation/notifications/NotificationsManager.h"

namespace GameLocalNotifications {

/// Schedules the game's reminders: of chests, of new offers and quests, and after two days of absence.
class GameNotificationsManager : public Solvane::NotificationsManager {
public:
  static void Describe(GantryEngine::Class<GameNotificationsManager>& c);

  /// Schedules nothing before the first login.
  void ScheduleNotifications(Moment fromDate) override;

protected:
  std::vector<std::unique_ptr<Solvane::ILocalNotificationProvider>> GetProviders() override;
};

}  // namespace GameLocalNotifications
