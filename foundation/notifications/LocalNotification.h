#pragma once

#include "engine/registry/Json.h"
#include "engine/scene/Time.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A reminder that the device shows while the game is in the background.
class LocalNotification {
public:
  using Moment = Time::Moment;

  /// Creates a notification and logs it. Without an image it shows the game's icon.
  LocalNotification(std::string title, std::string message, std::string ticker, std::string imageName,
                    std::string soundName, Moment fireDate, int badgeNumber, const Json& payload);

  const std::string& GetTitle() const { return title; }
  const std::string& GetMessage() const { return message; }
  const std::string& GetTicker() const { return ticker; }
  const std::string& GetImageName() const { return imageName; }
  const std::string& GetSoundName() const { return soundName; }
  Moment GetFireDate() const { return fireDate; }
  int GetBadgeNumber() const { return badgeNumber; }
  void SetBadgeNumber(int value) { badgeNumber = value; }
  /// The data that the application gets when this notification launches it: an object, or null.
  Json GetPayload() const;
  /// The payload as JSON; empty for null.
  const std::string& GetPayloadText() const { return payloadText; }

  /// "Chest - It is open at 24/12/2026 18:00:00 ({"id":1})", in local time.
  std::string ToString() const;

private:
  std::string title;
  std::string message;
  std::string ticker;
  std::string imageName;
  std::string soundName;
  Moment fireDate;
  int badgeNumber;
  std::string payloadText;
};

/// Implemented by parts of the game that want notifications. It is asked at every scheduling, and builds them
/// from the current state.
class ILocalNotificationProvider {
public:
  virtual ~ILocalNotificationProvider() = default;
  virtual std::vector<LocalNotification> GetNotifications() = 0;
};

}  // namespace Solvane
