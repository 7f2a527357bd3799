#pragma once

#include <cstdint>
#include <string>

namespace Game::LocalizationUtils {

/// Formats a number as "1,234,567" in every language.
std::string FormatNumber(std::int32_t number);

/// The two largest units of a duration, in the player's language: "2h 5m". A negative one counts as 0.
std::string FormatTimeSpan(std::int32_t totalSeconds);

}  // namespace Game::LocalizationUtils
