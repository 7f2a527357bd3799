#pragma once

// The one text form of numbers: a decimal point in every locale, seven significant digits for floats.

#include <string>
#include <string_view>

#include "base/Optional.h"

namespace Solvane {

/// Formats a float with up to seven significant digits and no trailing zeros: 0.5, 3, 1.234568e+09, NaN,
/// Infinity.
std::string FloatText(float value);

/// These parse a whole text as a number, regardless of the locale; surrounding spaces are allowed.
Optional<double> ReadNumber(std::string_view text);
Optional<long long> ReadInteger(std::string_view text);
Optional<unsigned long long> ReadUnsigned(std::string_view text);

/// Truth values as log lines, scripts and settings show them.
constexpr std::string_view BoolText(bool value) { return value ? "True" : "False"; }
/// Parses "True" or "False", in any letter case.
Optional<bool> ReadBool(std::string_view text);

}  // namespace Solvane
