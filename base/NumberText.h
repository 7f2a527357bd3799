#pragma once

// The one text form of numbers: a decimal point in every locale, seven significant digits for floats.

#include <string>
#include <string_view>

#include "base/Optional.h"

namespace Solvane {

/// Up to seven significant digits without trailing zeros: 0.5, 3, 1.234568e+09, NaN, Infinity.
std::string FloatText(float value);

/// The whole text as a number, without regard to the locale; surrounding spaces are allowed.
Optional<double> ReadNumber(std::string_view text);
Optional<long long> ReadInteger(std::string_view text);

/// Truth values as log lines, scripts and settings show them.
constexpr std::string_view BoolText(bool value) { return value ? "True" : "False"; }
/// Either word in any letter case.
Optional<bool> ReadBool(std::string_view text);

}  // namespace Solvane
