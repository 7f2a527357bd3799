#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Game::LocalizationUtils {

/// Formats a number in groups of three digits, as the player's language writes them: "1,234,567".
std::string FormatNumber(std::int32_t number);
/// Replaces the commas of a formatted number by the group separator of the player's language.
std::string LocalizeDigitGroups(std::string_view number);

/// The two largest units of a duration, in the player's language: "2h 5m". A negative one counts as 0.
std::string FormatTimeSpan(std::int32_t totalSeconds);

}  // namespace Game::LocalizationUtils
