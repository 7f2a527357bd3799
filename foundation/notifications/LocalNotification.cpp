/*
 * Holds the data of one reminder and describes it for the log. The payload is kept as JSON text
 * and parsed anew at each GetPayload call.
 */
#include "foundation/notifications/LocalNotification.h"

#include <ctime>
#include <nlohmann/json.hpp>

#include "engine/scene/Log.h"

namespace Solvane {

LocalNotification::LocalNotification(std::string titleText, std::string messageText, std::string tickerText,
                                     std::string image, std::string sound, Moment date, int badge,
                                     const Json& payload)
    : title(std::move(titleText)),
      message(std::move(messageText)),
      ticker(std::move(tickerText)),
      imageName(std::move(image)),
      soundName(std::move(sound)),
      fireDate(date),
      badgeNumber(badge),
      payloadText(payload.is_null() ? "" : payload.dump()) {
  // Runs in the body because ToString needs the members to be set.
  GetLog().Info(ToString());
}

Json LocalNotification::GetPayload() const { return payloadText.empty() ? Json() : ParseJson(payloadText); }

std::string LocalNotification::ToString() const {
  const std::time_t seconds = std::chrono::system_clock::to_time_t(fireDate);
  // The format yields 19 characters and a terminator for four-digit years, so 32 are enough.
  char date[32];
  std::strftime(date, sizeof date, "%d/%m/%Y %H:%M:%S", std::localtime(&seconds));
  return title + " - " + message + " at " + date + " (" + GetPayloadText() + ")";
}

}  // namespace Solvane
