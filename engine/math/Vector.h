/*
 * Plain value types for positions, directions, rectangles and colours, with the arithmetic on
 * them. Operators return new values, and the compound ones are built from them, so a formula
 * stands in one place. Lengths and distances go through GetSqrMagnitude, interpolation through the
 * operators or, for colours, through each channel. Equality compares the floats exactly, so two
 * results that differ only by rounding are unequal. Colours are worked on as floats and packed to
 * bytes by Color32.
 */
#pragma once

// Float vectors of the scene. Left-handed: x right, y up, z forward.

#include <cmath>
#include <cstdint>
#include <string>

#include "base/NumberText.h"

namespace GantryEngine {

struct Vector2 {
  float x = 0, y = 0;

  // Skips the square root, which is enough to compare lengths: (3, 4) gives 25, where GetMagnitude
  // gives 5.
  float GetSqrMagnitude() const { return x * x + y * y; }
  float GetMagnitude() const { return std::sqrt(GetSqrMagnitude()); }
  std::string ToString() const { return "(" + Solvane::FloatText(x) + ", " + Solvane::FloatText(y) + ")"; }

  /// Linear interpolation; `t` is clamped to 0…1.
  static constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) {
    // From (2, 0) to (6, 0), a t of 0.25 gives (3, 0), and a t of 1.5 counts as 1 and gives (6,
    // 0).
    return from + (to - from) * (t < 0 ? 0 : t > 1 ? 1 : t);
  }
  static float Distance(Vector2 a, Vector2 b) { return (a - b).GetMagnitude(); }

  friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
  friend constexpr Vector2 operator*(Vector2 a, float b) { return {a.x * b, a.y * b}; }
  friend constexpr Vector2 operator/(Vector2 a, float b) { return {a.x / b, a.y / b}; }
  constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
  constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
  friend constexpr bool operator==(Vector2, Vector2) = default;
};

struct Vector3 {
  // Only declared here, because the type is still incomplete inside its own body. The constexpr
  // definitions follow the struct.
  static const Vector3 zero, one, right, up, forward;

  float x = 0, y = 0, z = 0;

  float GetSqrMagnitude() const { return x * x + y * y + z * z; }
  float GetMagnitude() const { return std::sqrt(GetSqrMagnitude()); }
  /// The vector at unit length; zero when it is too short for that.
  Vector3 GetNormalized() const {
    const float length = GetMagnitude();
    // Below 0.00001 the direction would be mostly rounding noise, and a length of 0 would divide
    // to NaN. Callers must therefore expect a zero vector instead of a unit one.
    return length < 1e-5F ? Vector3{} : *this / length;
  }
  std::string ToString() const {
    return "(" + Solvane::FloatText(x) + ", " + Solvane::FloatText(y) + ", " + Solvane::FloatText(z) + ")";
  }

  // For unit vectors this is the cosine of the angle between them: 1 when they agree, 0 at a right
  // angle, -1 when opposite.
  static constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
  // Perpendicular to both inputs, and zero when they are parallel. The order matters: right × up
  // gives (0, 0, 1), which is forward, while up × right gives its negative.
  static constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  }
  /// The component-wise product.
  static constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  /// Linear interpolation; `t` is clamped to 0…1.
  static constexpr Vector3 Lerp(Vector3 from, Vector3 to, float t) {
    return from + (to - from) * (t < 0 ? 0 : t > 1 ? 1 : t);
  }
  static float Distance(Vector3 a, Vector3 b) { return (a - b).GetMagnitude(); }

  friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
  friend constexpr Vector3 operator*(Vector3 a, float b) { return {a.x * b, a.y * b, a.z * b}; }
  friend constexpr Vector3 operator/(Vector3 a, float b) { return {a.x / b, a.y / b, a.z / b}; }
  constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
  constexpr Vector3& operator-=(Vector3 other) { return *this = *this - other; }
  friend constexpr bool operator==(Vector3, Vector3) = default;
};

inline constexpr Vector3 Vector3::zero{};
inline constexpr Vector3 Vector3::one{1, 1, 1};
inline constexpr Vector3 Vector3::right{1, 0, 0};
inline constexpr Vector3 Vector3::up{0, 1, 0};
inline constexpr Vector3 Vector3::forward{0, 0, 1};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  friend constexpr bool operator==(Vector4, Vector4) = default;
};

/// A rectangle, by its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  float GetXMax() const { return x + width; }
  float GetYMax() const { return y + height; }
  Vector2 GetCenter() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 point) const {
    // The left and lower edges belong to the rectangle, the right and upper ones do not, so a
    // point on the border of two neighbours counts for one of them. With x 0 and width 10, 0 is
    // inside and 10 is not. A width or height of 0 contains nothing.
    return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
  }
  friend constexpr bool operator==(Rect, Rect) = default;
};

struct Color {
  // Alpha starts at 1, so a colour given by three values is opaque.
  float r = 0, g = 0, b = 0, a = 1;

  static constexpr Color Lerp(Color from, Color to, float t) {
    // Clamped once up front, since all four channels use the same t.
    t = t < 0 ? 0 : t > 1 ? 1 : t;
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
            from.a + (to.a - from.a) * t};
  }
  // Tints one colour by another. Alpha is multiplied as well, so two halves give 0.25.
  friend constexpr Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  friend constexpr bool operator==(Color, Color) = default;
};

inline constexpr Color WHITE{1, 1, 1, 1};

/// A colour in 8 bits a channel, as vertices hold it.
struct Color32 {
  std::uint8_t r = 0, g = 0, b = 0, a = 255;

  /// Limits each channel to 0…1 and truncates: 0.5 becomes 127.
  static constexpr Color32 From(Color c) {
    const auto channel = [](float value) {
      // The limits must come before the cast: converting a float that does not fit the integer
      // type is undefined.
      return static_cast<std::uint8_t>((value < 0 ? 0 : value > 1 ? 1 : value) * 255);
    };
    return {channel(c.r), channel(c.g), channel(c.b), channel(c.a)};
  }
  constexpr Color ToColor() const {
    return Color{static_cast<float>(r), static_cast<float>(g), static_cast<float>(b), static_cast<float>(a)} *
           Color{1 / 255.0F, 1 / 255.0F, 1 / 255.0F, 1 / 255.0F};
  }
  friend constexpr bool operator==(Color32, Color32) = default;
};

}  // namespace GantryEngine
