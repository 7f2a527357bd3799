#pragma once

// Adapters for the device's own notification service.

#include "engine/scene/Event.h"
#include "foundation/Engine.h"
#include "foundation/notifications/LocalNotification.h"
#include "foundation/notifications/android/AndroidBridge.h"

namespace Solvane {

/// Carries the device's push token. Whoever has it can message this player, so it stays out of the log.
class ReceiveTokenEventArgs {
public:
  explicit ReceiveTokenEventArgs(std::string received) : token(std::move(received)) {}
  const std::string& GetToken() const { return token; }

private:
  std::string token;
};

class INotificationAdapter {
public:
  virtual ~INotificationAdapter() = default;

  Event<INotificationAdapter&, const ReceiveTokenEventArgs&> tokenReceived;

  virtual void Schedule(const LocalNotification& notification) = 0;
  virtual void CancelAll() = 0;
  /// Dismisses the notifications that are shown.
  virtual void Clear() = 0;
  virtual void ClearBadgeNumber() = 0;
  virtual bool AreNotificationsEnabled() = 0;
  /// The payload of the notification that started the application; null when there was none.
  virtual Json GetLaunchPayload() = 0;
};

/// Forwards each operation to the Java class on Android; does nothing where that is missing.
class AndroidNotificationAdapter final : public INotificationAdapter {
public:
  void Schedule(const LocalNotification& notification) override;
  void CancelAll() override { Call("cancelAllLocalNotifications"); }
  void Clear() override { Call("clearLocalNotifications"); }
  void ClearBadgeNumber() override {}
  bool AreNotificationsEnabled() override;
  Json GetLaunchPayload() override;

  void OnTokenReceived(const std::string& token) { tokenReceived.Raise(*this, ReceiveTokenEventArgs(token)); }

private:
  static JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments = {});
};

/// A no-op adapter for devices without notifications.
class DummyNotificationAdapter final : public INotificationAdapter {
public:
  void Schedule(const LocalNotification& /*notification*/) override {}
  void CancelAll() override {}
  void Clear() override {}
  void ClearBadgeNumber() override {}
  bool AreNotificationsEnabled() override { return false; }
  Json GetLaunchPayload() override;
};

}  // namespace Solvane
