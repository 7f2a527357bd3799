/*
 * Names the nine places where content can sit in a rectangle, lists them for lookup by name, and
 * turns each into fractions of the free space.
 */
#pragma once

#include "base/Enumeration.h"

namespace GantryEngine {

// The order counts: three to a row, from the top down, since the fractions below are computed from
// the numbers.
enum class Alignment {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};
constexpr auto EnumTable(Alignment) {
  using enum Alignment;
  return Solvane::EnumMembers<Alignment>({{"UpperLeft", UpperLeft},
                                          {"UpperCenter", UpperCenter},
                                          {"UpperRight", UpperRight},
                                          {"MiddleLeft", MiddleLeft},
                                          {"MiddleCenter", MiddleCenter},
                                          {"MiddleRight", MiddleRight},
                                          {"LowerLeft", LowerLeft},
                                          {"LowerCenter", LowerCenter},
                                          {"LowerRight", LowerRight}});
}

/// An alignment as a fraction: 0 is left or top, 1 is right or bottom.
constexpr float HorizontalPart(Alignment alignment) { return float(int(alignment) % 3) / 2; }
// LowerCenter is 7, so its row is 7 / 3 = 2 and the result is 1, while HorizontalPart gives 7 % 3
// = 1 and thus 0.5.
constexpr float VerticalPart(Alignment alignment) {
  const int row = int(alignment) / 3;
  return float(row) / 2;
}

}  // namespace GantryEngine
