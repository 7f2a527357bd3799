#pragma once

// A point or direction on the battle plane, in metres: x to the right, y up. Rotations are degrees clockwise
// from +y.

#include <string>

#include "simulation/math/FMath.h"

namespace DeterministicSimulation {

struct FVector2 {
  static const FVector2 one, half, zero, right, up, forward;

  fint x, y;

  /// The squared length on 32 bits: exact up to about 724 m, wrapping beyond.
  constexpr fint GetSqrMagnitude() const {
    const std::int64_t sum = Wrap::Add(Wrap::Multiply(x.raw, x.raw), Wrap::Multiply(y.raw, y.raw));
    return fint{static_cast<std::int32_t>(sum >> fint::SHIFT_AMOUNT)};
  }
  constexpr fint GetMagnitude() const { return FMath::Sqrt(GetSqrMagnitude()); }
  constexpr FVector2 GetNormalized() const { return Normalize(*this); }
  /// This vector turned a quarter turn counter-clockwise.
  constexpr FVector2 GetNormal() const { return {-y, x}; }
  constexpr FVector2 DivideByTwo() const { return {x.DivideByTwo(), y.DivideByTwo()}; }
  constexpr void Normalize() { *this = Normalize(*this); }
  constexpr int GetHashCode() const {
    return static_cast<int>(static_cast<std::uint32_t>(x.GetHashCode()) ^
                            static_cast<std::uint32_t>(y.GetHashCode()) << 2);
  }
  std::string ToString() const;

  static constexpr fint Magnitude(FVector2 a) { return a.GetMagnitude(); }
  /// The squared length on 64 bits: exact where GetSqrMagnitude overflows.
  static constexpr fint SqrMagnitude(fint x, fint y) { return x * x + y * y; }
  /// The vector scaled to unit length; zero when it is too short for that.
  static constexpr FVector2 Normalize(FVector2 value) {
    const fint length = value.GetMagnitude();
    return length.raw < 2 ? FVector2{} : value / length;
  }
  static constexpr fint Dot(FVector2 lhs, FVector2 rhs) { return lhs.x * rhs.x + lhs.y * rhs.y; }
  static constexpr fint Distance(FVector2 a, FVector2 b) { return (a - b).GetMagnitude(); }
  /// Projects `point` onto a direction of unit length.
  static constexpr FVector2 ProjectFast(FVector2 point, FVector2 onNormalUnit) {
    return onNormalUnit * Dot(point, onNormalUnit);
  }
  static fint AngleBetween(FVector2 from, FVector2 to);  // degrees
  static fint DistanceToSegment(FVector2 v, FVector2 w, FVector2 p);
  static FVector2 ClosestPointToSegment(FVector2 v, FVector2 w, FVector2 p);
  static constexpr FVector2 Lerp(FVector2 from, FVector2 to, fint t) {
    return {FMath::Lerp(from.x, to.x, t), FMath::Lerp(from.y, to.y, t)};
  }
  static FVector2 MoveTowards(FVector2 current, FVector2 target, fint maxDistanceDelta);
  /// The heading from one point to another, in degrees in [0, 360]; 0 when they are the same.
  static fint GetRotationToLookAt(FVector2 position, FVector2 lookAtPosition);

  friend constexpr FVector2 operator+(FVector2 a, FVector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr FVector2 operator-(FVector2 a, FVector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr FVector2 operator-(FVector2 a) { return {-a.x, -a.y}; }
  friend constexpr FVector2 operator*(FVector2 a, fint b) { return {a.x * b, a.y * b}; }
  friend constexpr FVector2 operator*(fint a, FVector2 b) { return b * a; }
  friend constexpr FVector2 operator/(FVector2 a, fint b) { return {a.x / b, a.y / b}; }
  constexpr FVector2& operator+=(FVector2 other) { return *this = *this + other; }
  constexpr FVector2& operator-=(FVector2 other) { return *this = *this - other; }
  friend constexpr bool operator==(FVector2, FVector2) = default;
};

inline constexpr FVector2 FVector2::one{fint::one, fint::one};
inline constexpr FVector2 FVector2::half{fint::half, fint::half};
inline constexpr FVector2 FVector2::zero{};
inline constexpr FVector2 FVector2::right{fint::one, fint::zero};
inline constexpr FVector2 FVector2::up{fint::zero, fint::one};
inline constexpr FVector2 FVector2::forward{fint::zero, fint::one};

}  // namespace DeterministicSimulation
