/*
 * Computes sines from a table of whole degrees and arc sines from a square root times a
 * polynomial, all in integers. The cosine is a shifted sine, and the arc cosine and both arc
 * tangents are built on the arc sine. Angles are radians, except in the last function, which wraps
 * degrees.
 */
#include "simulation/math/FMath.h"

#include <array>

namespace DeterministicSimulation::FMath {

namespace {

// The sine of whole degrees, in raw units.
constexpr std::array<int, 91> SIN_TABLE = {
    0,    71,   142,  214,  285,  357,  428,  499,  570,  641,  711,  781,  851,  921,  990,  1060,
    1128, 1197, 1265, 1333, 1400, 1468, 1534, 1600, 1665, 1730, 1795, 1859, 1922, 1985, 2048, 2109,
    2170, 2230, 2290, 2349, 2407, 2464, 2521, 2577, 2632, 2686, 2740, 2793, 2845, 2896, 2946, 2995,
    3043, 3091, 3137, 3183, 3227, 3271, 3313, 3355, 3395, 3434, 3473, 3510, 3547, 3582, 3616, 3649,
    3681, 3712, 3741, 3770, 3797, 3823, 3849, 3872, 3895, 3917, 3937, 3956, 3974, 3991, 4006, 4020,
    4033, 4045, 4056, 4065, 4073, 4080, 4086, 4090, 4093, 4095, 4096};

// Takes a degree from 0 to 90; the check on 89 keeps degree + 1 inside the table.
fint Lookup(std::int64_t degree, std::int64_t tenth) {
  const int sine = SIN_TABLE[degree];
  if (degree > 89 || tenth < 1 || tenth > 9) return fint{sine};
  return fint{sine + tenth * (SIN_TABLE[degree + 1] - sine) / 10};
}

}  // namespace

fint Sin(fint angle) {
  std::int64_t wrapped = angle.raw % TwoPI.raw;
  if (wrapped < 0) wrapped += TwoPI.raw;
  const std::int64_t scaled = wrapped * 10;  // 714 a degree
  const std::int64_t degree = scaled / 714;
  // Tenths count from zero, not within the degree, so only the first degree is interpolated.
  const std::int64_t tenth = wrapped % HalfPI.raw == 0 ? 0 : wrapped * 100 / 714;
  // Each bound is the last scaled value of a degree: 64973 is 91 * 714 - 1. So the folded degrees
  // stay within 0 to 90.
  if (scaled <= 64973) return Lookup(degree, tenth);
  if (scaled <= 129233) return Lookup(180 - degree, tenth);
  if (scaled <= 193493) return -Lookup(degree - 180, tenth);
  return -Lookup(360 - degree, tenth);
}

fint Cos(fint angle) { return Sin(angle + fint{6435}); }

fint Asin(fint value) {
  // The square root of 1 - x by six Newton steps with 16 fraction bits, times a polynomial.
  const std::int64_t x = Abs(Clamp(value, -fint::one, fint::one)).raw;
  const std::int64_t rest = 65536 - 16 * x;
  const std::int64_t target = rest * 65536;
  // Starts at 32768 or more, so the steps don't divide by zero even when x is one.
  std::int64_t guess = (rest + 65536) >> 1;
  for (int i = 0; i < 5; i++) guess = (guess + target / guess) >> 1;
  // Shifting by 5 halves the sixth step and drops 4 bits, back to the 12 of a fint.
  const std::int64_t root = (guess + target / guess) >> 5;

  const int small = static_cast<int>(x);
  const int c1 = 4866 + ((small * -19632) >> 16);
  const int c2 = -13901 + ((c1 * 16 * small) >> 16);
  const int c3 = 102939 + ((c2 * 16 * small) >> 16);
  // For x = 0 the root is 4096 and c3 >> 4 is 6433, which leaves 1.
  const fint result = HalfPI - fint{(root * (c3 >> 4)) >> 12};
  return value.raw < 0 ? -result : result;
}

fint Acos(fint value) { return HalfPI - Asin(value); }

fint Atan(fint f) {
  constexpr fint limit = fint::CreateFromInt(9999);
  if (Abs(f) <= limit) return Asin(f / Sqrt(fint::one + f * f));
  return Asin(Sign(f) * fint::one);
}

fint Atan2(fint y, fint x) {
  // Dividing by a zero x would give zero, so the vertical directions are answered here.
  if (x.raw == 0) return y.raw == 0 ? fint::zero : y.raw > 0 ? HalfPI : -HalfPI;
  if (x.raw > 0) return Atan(y / x);
  return y.raw < 0 ? Atan(Abs(y / x)) - PI : PI - Atan(Abs(y / x));
}

fint NormalizeAngle(fint angle) {
  // Negative multiples of 360 give 0, positive ones 360.
  constexpr std::int64_t turn = Angle360.raw;
  if (angle.raw < 0) return fint{(angle.raw % turn + turn) % turn};
  if (angle.raw > turn) return fint{(angle.raw - 1) % turn + 1};
  return angle;
}

}  // namespace DeterministicSimulation::FMath
