#pragma once

#include <string>

/// Formats durations. Fractions of a second are rounded up.
namespace Solvane::DateTimeHelper {

/// "1:05", "1:02:05". Whole days are not shown. The flags show minutes and hours that are 0.
std::string FormatClock(float seconds, bool verboseMins, bool verboseHs);
/// "1h 05s". Whole days are not shown.
std::string Format(float seconds);
/// The days and the largest other unit, each followed by a space: "1days 2h ".
std::string RoundFloorFormat(float seconds);

}  // namespace Solvane::DateTimeHelper
