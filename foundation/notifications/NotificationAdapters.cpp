/*
 * Passes notifications to a Java object through AndroidBridge. Each operation goes through Call,
 * whose empty result stands for "no answer"; the queries read that as disabled or as no payload.
 */
#include "foundation/notifications/NotificationAdapters.h"

#include <nlohmann/json.hpp>

#include "engine/device/Device.h"

namespace Solvane {

void AndroidNotificationAdapter::Schedule(const LocalNotification& notification) {
  using std::chrono::milliseconds;
  // The date crosses over as milliseconds since the epoch, in 64 bits.
  const auto date = std::chrono::duration_cast<milliseconds>(notification.GetFireDate().time_since_epoch());
  const std::string& image = notification.GetImageName();
  const std::string payload = notification.GetPayloadText();
  Call("scheduleLocalNotification",
       {std::int64_t{date.count()}, notification.GetTitle(), notification.GetMessage(),
        notification.GetTicker(), image.empty() ? "app_icon" : image, notification.GetSoundName(),
        payload.empty() ? JavaValue() : JavaValue(payload), std::max(notification.GetBadgeNumber(), 1),
        GetDevice().facts.applicationIdentifier});
}

bool AndroidNotificationAdapter::AreNotificationsEnabled() {
  const JavaValue result = Call("areNotificationsEnabled");
  // The pointer is null when the result holds another type, such as the empty value from Call.
  const bool* enabled = std::get_if<bool>(&result);
  return enabled != nullptr && *enabled;
}

Json AndroidNotificationAdapter::GetLaunchPayload() {
  const JavaValue result = Call("getLaunchPayload");
  const auto* text = std::get_if<std::string>(&result);
  if (text == nullptr) return nullptr;
  try {
    Json payload = ParseJson(*text);
    // Arrays, plain values and unreadable text all become null, so callers get an object or
    // nothing.
    return payload.is_object() ? payload : Json();
  } catch (const JsonException&) {
    return nullptr;
  }
}

JavaValue AndroidNotificationAdapter::Call(const std::string& method,
                                           const std::vector<JavaValue>& arguments) {
  auto* const bridge = currentService<AndroidBridge>;
  // The calling thread must be attached before Java can be called; if that fails, the operation is
  // skipped.
  if (bridge == nullptr || !bridge->AttachThread()) return {};
  return bridge->CallStatic("com.solvane.localnotifications.LocalNotificationManager", "getInstance")
      ->Call(method, arguments);
}

Json DummyNotificationAdapter::GetLaunchPayload() { return nullptr; }

}  // namespace Solvane
