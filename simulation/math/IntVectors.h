/*
 * Provides integer vectors of two and three coordinates that can be compared, hashed and printed;
 * the smaller one also has arithmetic and converts to fixed point. Sums and products are computed
 * in 64 bits and cut to 32, so large inputs wrap around instead of being undefined.
 */
#pragma once

// Integer vectors, for cell positions and sizes.

#include <cstdint>
#include <string>

#include "simulation/math/FVector2.h"

namespace DeterministicSimulation {

struct IntVector2 {
  static const IntVector2 one, zero, right, up;

  std::int32_t x = 0, y = 0;

  // Exact while the sum stays below 2^31: (3, 4) gives 25, but (50000, 0) wraps to a negative
  // number.
  constexpr int GetSqrMagnitude() const {
    return static_cast<int>(Wrap::Add(Wrap::Multiply(x, x), Wrap::Multiply(y, y)));
  }
  // Widened before subtracting, so the differences cannot overflow; (1, 5) to (4, 1) is 3 + 4 = 7.
  constexpr int ManhattanDistanceTo(IntVector2 other) const {
    const std::int64_t width = std::int64_t{x} - other.x;
    const std::int64_t height = std::int64_t{y} - other.y;
    return static_cast<int>((width < 0 ? -width : width) + (height < 0 ? -height : height));
  }
  // Distinct for coordinates from 0 to 65535. A negative x sets the upper bits and hides y there,
  // so equal hashes don't prove equal vectors.
  constexpr int GetHashCode() const {
    return static_cast<int>(static_cast<std::uint32_t>(x) | static_cast<std::uint32_t>(y) << 16);
  }
  std::string ToString() const { return std::to_string(x) + "," + std::to_string(y); }
  constexpr FVector2 ToFVector2() const { return {fint::CreateFromInt(x), fint::CreateFromInt(y)}; }

  friend constexpr IntVector2 operator+(IntVector2 a, IntVector2 b) {
    return {static_cast<int>(std::int64_t{a.x} + b.x), static_cast<int>(std::int64_t{a.y} + b.y)};
  }
  friend constexpr IntVector2 operator-(IntVector2 a, IntVector2 b) {
    return {static_cast<int>(std::int64_t{a.x} - b.x), static_cast<int>(std::int64_t{a.y} - b.y)};
  }
  friend constexpr bool operator==(IntVector2, IntVector2) = default;
};

inline constexpr IntVector2 IntVector2::one{1, 1};
inline constexpr IntVector2 IntVector2::zero{};
inline constexpr IntVector2 IntVector2::right{1, 0};
inline constexpr IntVector2 IntVector2::up{0, 1};

struct IntVector3 {
  static const IntVector3 one, zero;

  std::int32_t x = 0, y = 0, z = 0;

  // Packs x and y into 8 bits each below z: (1, 2, 3) gives 1 + 512 + 196608. Larger or negative x
  // and y overlap the next field.
  constexpr int GetHashCode() const {
    return static_cast<int>(static_cast<std::uint32_t>(x) | static_cast<std::uint32_t>(y) << 8 |
                            static_cast<std::uint32_t>(z) << 16);
  }
  std::string ToString() const {
    return std::to_string(x) + "," + std::to_string(y) + "," + std::to_string(z);
  }

  friend constexpr bool operator==(IntVector3, IntVector3) = default;
};

inline constexpr IntVector3 IntVector3::one{1, 1, 1};
inline constexpr IntVector3 IntVector3::zero{};

}  // namespace DeterministicSimulation
