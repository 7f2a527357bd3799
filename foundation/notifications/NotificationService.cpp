/*
 * Passes requests on to the platform adapter, which does the actual work; those that change
 * something are logged first, so the line is there even if the adapter then fails.
 */
#include "foundation/notifications/NotificationService.h"

#include <nlohmann/json.hpp>

#include "engine/scene/Log.h"

namespace Solvane {

void NotificationService::Schedule(const LocalNotification& notification) {
  Log("Schedule notification: " + notification.ToString());
  adapter->Schedule(notification);
}

void NotificationService::CancelAll() {
  Log("Cancel all notifications");
  adapter->CancelAll();
}

void NotificationService::Clear() {
  Log("Clear local notifications");
  adapter->Clear();
}

void NotificationService::ClearBadgeNumber() {
  Log("Clear badge number");
  adapter->ClearBadgeNumber();
}

Json NotificationService::GetLaunchPayload() { return adapter->GetLaunchPayload(); }

// Callers build the text before this check, so switching logging off saves the output but not the
// concatenation.
void NotificationService::Log(const std::string& message) const {
  if (logging) GetLog().Info(message);
}

}  // namespace Solvane
