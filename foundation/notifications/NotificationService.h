#pragma once

#include "foundation/Engine.h"
#include "foundation/notifications/NotificationAdapters.h"

namespace Solvane {

/// The device's notifications, with a line in the log for each change if that is wanted.
class NotificationService {
public:
  explicit NotificationService(
      std::unique_ptr<INotificationAdapter> way = std::make_unique<AndroidNotificationAdapter>())
      : adapter(std::move(way)) {}

  bool Logging() const { return logging; }
  void SetLogging(bool value) { logging = value; }

  auto& GetTokenReceived() { return adapter->tokenReceived; }
  void Schedule(const LocalNotification& notification);
  void CancelAll();
  void Clear();
  void ClearBadgeNumber();
  bool AreNotificationsEnabled() { return adapter->AreNotificationsEnabled(); }
  Json GetLaunchPayload();

private:
  void Log(const std::string& message) const;

  std::unique_ptr<INotificationAdapter> adapter;
  bool logging = false;
};

}  // namespace Solvane
