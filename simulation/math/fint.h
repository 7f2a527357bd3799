#pragma once

// The fixed-point number that everything in a battle is computed with: 64 bits, 12 of them a fraction.
// Both phones must get the same bits from every operation, so nothing here touches floating point but the two
// conversions at the edges, and sums and products wrap instead of being undefined.

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace DeterministicSimulation {

/// 64-bit arithmetic that wraps around silently and is defined for every input.
namespace Wrap {
constexpr std::int64_t Add(std::int64_t a, std::int64_t b) {
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(a) + static_cast<std::uint64_t>(b));
}
constexpr std::int64_t Subtract(std::int64_t a, std::int64_t b) {
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(a) - static_cast<std::uint64_t>(b));
}
constexpr std::int64_t Multiply(std::int64_t a, std::int64_t b) {
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(a) * static_cast<std::uint64_t>(b));
}
constexpr std::int64_t ShiftLeft(std::int64_t a, int bits) {
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(a) << bits);
}
/// Divides, rounding towards zero. Dividing by zero gives zero, as on the phones' own processors.
constexpr std::int64_t Divide(std::int64_t a, std::int64_t b) {
  // C++ leaves a / 0 undefined, and the smallest number / -1. The product is what is wanted for both.
  if (b == 0 || b == -1) [[unlikely]]
    return Multiply(a, b);
  return a / b;
}
}  // namespace Wrap

struct fint {
  static constexpr int SHIFT_AMOUNT = 12;
  static constexpr std::int64_t rawOne = 1 << SHIFT_AMOUNT;

  static const fint zero, one, two, three, hundred, half, quarter;
  static const fint step;  // the smallest positive value
  static const fint MinValue, MaxValue;

  std::int64_t raw = 0;  // the value times 4096

  static constexpr fint CreateRaw(std::int64_t startingRawValue) { return fint{startingRawValue}; }
  static constexpr fint CreateFromInt(int intValue) { return fint{Wrap::ShiftLeft(intValue, SHIFT_AMOUNT)}; }
  static constexpr fint CreateFromFraction(int numerator, int denominator) {
    return fint{Wrap::Divide(Wrap::ShiftLeft(numerator, 2 * SHIFT_AMOUNT),
                             Wrap::ShiftLeft(denominator, SHIFT_AMOUNT))};
  }
  /// Converts from hundredths: 150 is 1.5.
  static constexpr fint CreateFromBase100(int numberBase100) {
    return CreateFromFraction(numberBase100, 100);
  }
  /// Parses decimal text with up to five fraction digits; spaces, letters and commas are skipped.
  static fint CreateFromString(std::string_view stringValue);
  /// Not deterministic: only for values that one device decides and sends on, since floats may differ between
  /// devices.
  static fint CreateFromFloat_Warning(float floatValue);

  constexpr int ToInt() const { return static_cast<int>(raw >> SHIFT_AMOUNT); }
  constexpr std::int64_t ToLong() const { return raw >> SHIFT_AMOUNT; }
  constexpr float ToFloat() const { return static_cast<float>(raw) * (1.0F / rawOne); }
  std::string ToString() const;

  constexpr fint Ceil() const { return fint{Wrap::Add(raw, rawOne - 1) & ~(rawOne - 1)}; }
  constexpr fint Floor() const { return fint{raw & ~(rawOne - 1)}; }
  /// The nearest whole number; exact halves go to the even one.
  constexpr fint Round() const {
    const std::int64_t fraction = raw & (rawOne - 1);
    const bool up = fraction > rawOne / 2 || (fraction == rawOne / 2 && (raw & rawOne) != 0);
    return up ? Ceil() : Floor();
  }
  constexpr fint DivideByTwo() const { return fint{raw >> 1}; }
  constexpr fint MultiplyByTwo() const { return fint{Wrap::Add(raw, raw)}; }

  constexpr int CompareTo(fint other) const { return raw > other.raw ? 1 : raw < other.raw ? -1 : 0; }
  constexpr int GetHashCode() const {
    return static_cast<int>(static_cast<std::uint32_t>(raw ^ (raw >> 32)));
  }

  friend constexpr fint operator+(fint a, fint b) { return fint{Wrap::Add(a.raw, b.raw)}; }
  friend constexpr fint operator-(fint a, fint b) { return fint{Wrap::Subtract(a.raw, b.raw)}; }
  friend constexpr fint operator-(fint a) { return fint{Wrap::Subtract(0, a.raw)}; }
  /// The product, rounded towards minus infinity; correct while it stays below 2^39.
  friend constexpr fint operator*(fint a, fint b) {
    return fint{Wrap::Multiply(a.raw, b.raw) >> SHIFT_AMOUNT};
  }
  /// The quotient, rounded towards zero.
  friend constexpr fint operator/(fint a, fint b) {
    return fint{Wrap::Divide(Wrap::ShiftLeft(a.raw, SHIFT_AMOUNT), b.raw)};
  }
  constexpr fint& operator+=(fint other) { return *this = *this + other; }
  constexpr fint& operator-=(fint other) { return *this = *this - other; }
  constexpr fint& operator*=(fint other) { return *this = *this * other; }
  constexpr fint& operator/=(fint other) { return *this = *this / other; }

  friend constexpr bool operator==(fint, fint) = default;
  friend constexpr auto operator<=>(fint, fint) = default;
};

inline constexpr fint fint::zero{0};
inline constexpr fint fint::one{4096};
inline constexpr fint fint::two{8192};
inline constexpr fint fint::three{12288};
inline constexpr fint fint::hundred{409600};
inline constexpr fint fint::half{2048};
inline constexpr fint fint::quarter{1024};
inline constexpr fint fint::step{1};
inline constexpr fint fint::MinValue{INT64_MIN};
inline constexpr fint fint::MaxValue{INT64_MAX};

}  // namespace DeterministicSimulation
