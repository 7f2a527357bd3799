#pragma once

#include "battle/rules/Forward.h"

namespace GameBattle {

/// An axis-aligned bounding box. Its borders belong to it, so boxes that touch overlap.
struct AABB {
  fint xMin, yMin, xMax, yMax;

  /// The box between two opposite corners.
  static constexpr AABB Between(FVector2 p1, FVector2 p2) {
    return {FMath::Min(p1.x, p2.x), FMath::Min(p1.y, p2.y), FMath::Max(p1.x, p2.x), FMath::Max(p1.y, p2.y)};
  }

  constexpr fint GetWidth() const { return xMax - xMin; }
  constexpr fint GetHeight() const { return yMax - yMin; }
  constexpr bool Overlaps(const AABB& other) const {
    return other.xMax >= xMin && other.xMin <= xMax && other.yMax >= yMin && other.yMin <= yMax;
  }
  constexpr bool Contains(FVector2 point) const {
    return xMin <= point.x && point.x <= xMax && yMin <= point.y && point.y <= yMax;
  }
  /// Grows the box to contain the point.
  constexpr void Include(FVector2 point) {
    *this = {FMath::Min(xMin, point.x), FMath::Min(yMin, point.y), FMath::Max(xMax, point.x),
             FMath::Max(yMax, point.y)};
  }
  /// The squared distance to a point; zero inside the box.
  constexpr fint GetSqrDistanceTo(FVector2 point) const {
    const FVector2 nearest{FMath::Clamp(point.x, xMin, xMax), FMath::Clamp(point.y, yMin, yMax)};
    return (nearest - point).GetSqrMagnitude();
  }
  /// Moves every side outwards.
  constexpr void Expand(fint delta) { *this = {xMin - delta, yMin - delta, xMax + delta, yMax + delta}; }
  int GetHashCode() const;

  friend constexpr bool operator==(const AABB&, const AABB&) = default;
};

}  // namespace GameBattle
