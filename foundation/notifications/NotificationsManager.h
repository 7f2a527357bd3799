#pragma once

// Schedules the reminders that the parts of the game want. Nothing is kept between two times: at every pause,
// return and end the device's list is emptied and built anew. In the background it holds all of them; while
// the game is in front, only those that are at least six hours away.

#include "foundation/notifications/NotificationService.h"
#include "foundation/singletons/SceneActorSingleton.h"

namespace Solvane {

class NotificationsManager : public SceneActorSingleton<NotificationsManager> {
public:
  using Moment = Time::Moment;

  static void Describe(Class<NotificationsManager>& c);

  const std::string& GetDeepLink() const { return deepLink; }
  void SetDeepLink(std::string value) { deepLink = std::move(value); }

  void ApplicationStarted() { ResetLongTermNotifications(); }
  void ResetNotifications(Moment fromDate);
  virtual void ResetLongTermNotifications();
  /// Schedules the notifications that fire at that moment or later.
  virtual void ScheduleNotifications(Moment fromDate);

  void OnPaused(bool paused) override;
  void OnQuit() override;

protected:
  void Initialize() override;

  virtual std::unique_ptr<NotificationService> CreateNotificationService();
  virtual void OnTokenReceived(INotificationAdapter& sender, const ReceiveTokenEventArgs& args);
  virtual std::vector<std::unique_ptr<ILocalNotificationProvider>> GetProviders() { return {}; }
  // Receives the payload of the notification that launched the application, or null.
  virtual void HandleDeepLink(const Json& /*payload*/) {}
  virtual void TrackLaunchEvents(const Json& /*payload*/) {}

  /// When the first of the scheduled ones fires, also after a restart.
  static Optional<Moment> GetNextFireDate();
  static void SetNextFireDate(const Optional<Moment>& value);

private:
  void ClearNotifications();
  void HandleLaunchPayload();

  bool logging = false;
  std::string deepLink;
  std::unique_ptr<NotificationService> notificationService;
  std::vector<std::unique_ptr<ILocalNotificationProvider>> providers;
  Optional<Moment> pauseTime;  // of the last pause
};

}  // namespace Solvane
