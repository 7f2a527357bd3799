/*
 * Measures angles, headings and distances between fixed-point vectors and moves points towards a
 * target. Segment distances go through the closest point. Angles come from FMath in radians and
 * are then converted to degrees.
 */
#include "simulation/math/FVector2.h"

namespace DeterministicSimulation {

std::string FVector2::ToString() const { return "(" + x.ToString() + ", " + y.ToString() + ")"; }

fint FVector2::AngleBetween(FVector2 from, FVector2 to) {
  // A vector too short to normalise becomes zero, which gives a cosine of 0 and about 90 degrees.
  const fint cosine = Dot(from.GetNormalized(), to.GetNormalized());
  return FMath::Acos(FMath::Clamp(cosine, -fint::one, fint::one)) * FMath::Rad2Deg;
}

FVector2 FVector2::ClosestPointToSegment(FVector2 v, FVector2 w, FVector2 p) {
  const fint sqrLength = (v - w).GetSqrMagnitude();
  if (sqrLength == fint::zero) return v;
  const fint t = FMath::Clamp01(Dot(p - v, w - v) / sqrLength);
  return v + t * (w - v);
}

fint FVector2::DistanceToSegment(FVector2 v, FVector2 w, FVector2 p) {
  return (p - ClosestPointToSegment(v, w, p)).GetMagnitude();
}

FVector2 FVector2::MoveTowards(FVector2 current, FVector2 target, fint maxDistanceDelta) {
  const FVector2 diff = target - current;
  const fint distance = diff.GetMagnitude();
  if (maxDistanceDelta >= distance || distance == fint::zero) return target;
  return current + diff / distance * maxDistanceDelta;
}

fint FVector2::GetRotationToLookAt(FVector2 position, FVector2 lookAtPosition) {
  const FVector2 diff = lookAtPosition - position;
  if (diff == zero) return fint::zero;
  // Atan2 turns counter-clockwise from +x; subtracting it from a quarter turn makes that clockwise
  // from +y, so right gives about 90.
  return FMath::NormalizeAngle((FMath::HalfPI - FMath::Atan2(diff.y, diff.x)) * FMath::Rad2Deg);
}

}  // namespace DeterministicSimulation
