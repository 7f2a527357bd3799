#pragma once

// Mathematics on fixed-point numbers: roots by Newton steps, sines from a table. The small errors (the arc
// sine of zero is one raw unit, a sine interpolates within the first degree only) are part of what both
// phones compute.

#include "simulation/math/fint.h"

namespace DeterministicSimulation::FMath {

inline constexpr fint PI{12868};
inline constexpr fint TwoPI{25736};
inline constexpr fint HalfPI{6434};
inline constexpr fint Angle360{1474560};
inline constexpr fint Angle180{737280};
inline constexpr fint Deg2Rad = PI / Angle180;
inline constexpr fint Rad2Deg = Angle180 / PI;

constexpr fint Sqrt(fint f, int numberOfIterations) {
  if (f.raw <= 0) return fint::zero;
  const std::int64_t target = Wrap::ShiftLeft(f.raw, fint::SHIFT_AMOUNT);
  std::int64_t guess = Wrap::Add(f.raw, fint::rawOne) >> 1;
  for (int i = 0; i < numberOfIterations; i++) {
    const std::int64_t next = Wrap::Add(guess, Wrap::Divide(target, guess)) >> 1;
    if (next == guess) break;  // further steps change nothing: a third less time on battle distances
    guess = next;
  }
  return guess < 0 ? fint::zero : fint{static_cast<std::int32_t>(guess)};
}

constexpr fint Sqrt(fint f) { return Sqrt(f, f.raw <= 409600 ? 8 : f.raw <= 4096000 ? 12 : 16); }

inline constexpr fint RootSquareTwo = Sqrt(fint::two);

constexpr fint Abs(fint f) { return f.raw < 0 ? -f : f; }
constexpr fint Sign(fint f) { return f.raw < 0 ? -fint::one : f.raw == 0 ? fint::zero : fint::one; }
constexpr fint Clamp(fint value, fint min, fint max) { return value < min ? min : value > max ? max : value; }
constexpr fint Clamp01(fint value) { return Clamp(value, fint::zero, fint::one); }
constexpr fint Max(fint a, fint b) { return a > b ? a : b; }
constexpr fint Min(fint a, fint b) { return a < b ? a : b; }
constexpr fint PowSqr(fint a) { return a * a; }
constexpr fint Ceil(fint value) { return value.Ceil(); }
constexpr fint Round(fint value) { return value.Round(); }
constexpr fint Lerp(fint from, fint to, fint t) { return from + (to - from) * Clamp01(t); }

// These take angles in radians.
fint Sin(fint angle);
fint Cos(fint angle);
fint Asin(fint value);
fint Acos(fint value);
fint Atan(fint f);
fint Atan2(fint y, fint x);

/// An angle in degrees brought into [0, 360]; 360 stays 360.
fint NormalizeAngle(fint angle);

}  // namespace DeterministicSimulation::FMath
