/*
 * Provides a small value type of three fixed-point coordinates, with addition, exact comparison,
 * length, hash and text.
 */
#pragma once

// Fixed-point values as the 3D scene takes them: x to the right, y up, z forward.

#include <string>

#include "simulation/math/FMath.h"

namespace DeterministicSimulation {

struct FVector3 {
  // Only declared here, because the struct is incomplete until its closing brace; the values
  // follow below it.
  static const FVector3 one, zero, forward, back, up, down, right, left;

  fint x, y, z;

  // The squares carry 24 fraction bits and are shifted back to 12. The sum is then cut to 32 bits,
  // so the length holds only up to about 724; (3, 4, 0) gives 5.
  constexpr fint GetMagnitude() const {
    const std::int64_t sum = Wrap::Add(Wrap::Add(Wrap::Multiply(x.raw, x.raw), Wrap::Multiply(y.raw, y.raw)),
                                       Wrap::Multiply(z.raw, z.raw));
    return FMath::Sqrt(fint{static_cast<std::int32_t>(sum >> fint::SHIFT_AMOUNT)});
  }
  // Shifts bind tighter than ^, so y moves up and z down by two bits before mixing, and the order
  // of the coordinates matters.
  constexpr int GetHashCode() const {
    return static_cast<int>(static_cast<std::uint32_t>(x.GetHashCode()) ^
                            static_cast<std::uint32_t>(y.GetHashCode()) << 2 ^
                            static_cast<std::uint32_t>(z.GetHashCode() >> 2));
  }
  std::string ToString() const {
    return "(" + x.ToString() + ", " + y.ToString() + ", " + z.ToString() + ")";
  }

  friend constexpr FVector3 operator+(FVector3 a, FVector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr bool operator==(FVector3, FVector3) = default;
};

inline constexpr FVector3 FVector3::one{fint::one, fint::one, fint::one};
inline constexpr FVector3 FVector3::zero{};
inline constexpr FVector3 FVector3::forward{fint::zero, fint::zero, fint::one};
inline constexpr FVector3 FVector3::back{fint::zero, fint::zero, -fint::one};
inline constexpr FVector3 FVector3::up{fint::zero, fint::one, fint::zero};
inline constexpr FVector3 FVector3::down{fint::zero, -fint::one, fint::zero};
inline constexpr FVector3 FVector3::right{fint::one, fint::zero, fint::zero};
inline constexpr FVector3 FVector3::left{-fint::one, fint::zero, fint::zero};

}  // namespace DeterministicSimulation
