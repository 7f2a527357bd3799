/*
 * Converts fixed-point numbers to and from text and floats. Parsing works in integers alone, so a
 * text gives the same bits on every device; the other two conversions pass through a float.
 */
#include "simulation/math/fint.h"

#include <cmath>

#include "base/Exceptions.h"
#include "base/NumberText.h"

namespace DeterministicSimulation {

std::string fint::ToString() const { return Solvane::FloatText(ToFloat()); }

fint fint::CreateFromFloat_Warning(float floatValue) {
  const float scaled = std::nearbyint(floatValue * rawOne);
  // NaN becomes zero before the cast below, which would be undefined for it. Raw values saturate
  // at the 32-bit limits, about 524288 either way.
  if (std::isnan(scaled)) return zero;
  if (scaled >= 2147483648.0F) return fint{INT32_MAX};
  if (scaled <= -2147483648.0F) return fint{INT32_MIN};
  return fint{static_cast<std::int64_t>(scaled)};
}

fint fint::CreateFromString(std::string_view stringValue) {
  constexpr int FRACTION_DIGITS = 5;
  std::int64_t whole = 0;
  std::int64_t fraction = 0;
  std::int64_t divisor = 1;
  int digits = 0;
  bool negative = false;
  bool afterPoint = false;
  const auto fail = [&](const char* kind) {
    throw Solvane::FormatException("Invalid fint format" + std::string(kind) + ": " +
                                   std::string(stringValue));
  };
  const auto append = [&](std::int64_t& number, char digit) {
    const std::int64_t longer = Wrap::Add(Wrap::Multiply(number, 10), digit - '0');
    if (longer < number) fail(" (overflow)");
    number = longer;
  };
  for (std::size_t i = 0; i < stringValue.size(); i++) {
    const char c = stringValue[i];
    if (c == '+' || c == '-') {
      // A sign counts only as the very first character, so even a space before it fails.
      if (i != 0) fail("");
      negative = c == '-';
    } else if (c == '.') {
      if (afterPoint) fail("");
      afterPoint = true;
    } else if (c >= '0' && c <= '9') {
      if (!afterPoint) {
        append(whole, c);
      } else if (digits < FRACTION_DIGITS) {
        append(fraction, c);
        divisor *= 10;
        digits++;
      }
    }
  }
  // The fraction is less than one, so its bits fit under the whole part: 1.5 gives 4096 | 5 * 4096
  // / 10 = 6144. Text without digits gives zero.
  const fint value{Wrap::ShiftLeft(whole, SHIFT_AMOUNT) | (fraction << SHIFT_AMOUNT) / divisor};
  return negative ? -value : value;
}

}  // namespace DeterministicSimulation
