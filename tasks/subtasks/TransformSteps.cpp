// Steps that place and turn transforms, and compute vectors and rotations.

#include "engine/math/Math.h"
#include "engine/scene/Time.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

using TaskUtils::GetTransform;

// Compares squares, which saves the root: 1e-10 is the square of 1e-5, so a vector shorter than
// 0.00001 counts as zero.
bool IsZero(Vector3 vector) { return vector.GetSqrMagnitude() < 1e-10F; }

void SetPosition(SubTask& step) {
  const auto transform = GetTransform(step.GetParameterValue("target"));
  const auto to = step.GetParameterValue<Vector3>("to");
  if (step.TryGetParameterValue<bool>("local"))
    transform->SetLocalPosition(to);
  else
    transform->SetPosition(to);
}

// Here `target` is a vector that is read and written back under the same name. No transform is
// moved.
void AddPosition(SubTask& step) {
  const auto target = step.GetParameterValue<Vector3>("target");
  step.SetParameterValue("target", target + step.GetParameterValue<Vector3>("value"));
}

void SetLocalRotation(SubTask& step) {
  const Value target = step.GetParameterValue("target");
  const auto rotation = step.TryGetParameterValue<Quaternion>("rotation");
  // A live value that is no object, such as a number, is a mistake in the script and raises an
  // error. An empty or destroyed target passes this test, and without a transform nothing is
  // turned.
  if (target.Alive() && target.As<Object>() == nullptr)
    throw InvalidCastException("'" + target.ToString() + "' is no object of the scene");
  if (const auto transform = GetTransform(target)) transform->SetLocalRotation(rotation);
}

/// A vector, or a number for all three directions.
Vector3 GetScale(SubTask& step) {
  const auto vector = step.TryGetParameterValue<Vector3>("scale");
  // A vector of nearly zero isn't taken as the scale. The parameter is then read again as a plain
  // value and converted to a number, so 2 becomes 2, 2, 2. Without a value the scale is one.
  if (!IsZero(vector)) return vector;
  const auto number = step.TryGetParameterValue<Value>("scale");
  return number.HasValue() ? Vector3::one * ReflectionHelper::ConvertTo<float>(number) : Vector3::one;
}

void SetLocalScale(SubTask& step) {
  if (const auto transform = GetTransform(step.GetParameterValue("target")))
    transform->SetLocalScale(GetScale(step));
}

Routine TransformLookAt(SubTask& step) {
  const Ref<Transform> source = GetTransform(step.GetParameterValue("source"));
  // The point is taken once, so a target that moves during the turn isn't followed. A target that
  // gives no vector becomes zero, and a point at zero leaves the source as it is.
  Vector3 point = TaskUtils::GetVector3(step.GetParameterValue("target")).ValueOrDefault();
  const bool animated = step.TryGetParameterValue<bool>("animated");
  // A time of zero skips the loop below, so the source turns at once.
  const float time = animated ? step.TryGetParameterValue<float>("rotationTime", 0.2F) : 0;
  const auto mask = step.TryGetParameterValue<Vector3>("mask", Vector3::one);
  if (source && !IsZero(point)) {
    const Vector3 place = source->GetPosition();
    // A zero in the mask takes the source's own coordinate, which removes that axis from the
    // direction. With mask 1, 0, 1, a source at 0, 2, 0 and a target at 3, 5, 4, the point becomes
    // 3, 2, 4 and the direction 0.6, 0, 0.8.
    if (mask.x == 0) point.x = place.x;
    if (mask.y == 0) point.y = place.y;
    if (mask.z == 0) point.z = place.z;
    const Vector3 direction = (point - place).GetNormalized();  // zero at its own place: it does not turn
    const Vector3 start = source->GetForward();
    for (float elapsed = 0; elapsed < time;) {
      if (direction != Vector3::zero) source->SetForward(Math::Slerp(start, direction, elapsed / time));
      elapsed += GetTime().GetDeltaTime();
      co_yield Frame{};
      // The source may have been destroyed during the frame.
      if (!source) co_return;
    }
    source->SetForward(direction);
  }
  co_yield Frame{};
}

void IncrementVector3(SubTask& step) {
  const auto source = step.GetParameterValue<Vector3>("source");
  step.SetParameterValue("result", source + step.GetParameterValue<Vector3>("increment"));
}

void MultiplyVector3(SubTask& step) {
  const auto source = step.GetParameterValue<Vector3>("source");
  // Multiplies each component by its partner: 1, 2, 3 and 2, 0, 1 give 2, 0, 3.
  step.SetParameterValue("result", Vector3::Scale(source, step.GetParameterValue<Vector3>("value")));
}

/// Adds the Euler angles, which is not the same as composing the rotations.
void IncrementQuaternion(SubTask& step) {
  const auto source = step.GetParameterValue<Quaternion>("source");
  const auto increment = step.TryGetParameterValue<Value>("increment");
  const auto* angles = increment.As<Vector3>();
  const auto* rotation = increment.As<Quaternion>();
  // An increment that is neither angles nor a rotation leaves `result` as it was.
  if (angles == nullptr && rotation == nullptr) return;
  // Angles are turned into a rotation first, so both kinds are added in the form that
  // GetEulerAngles returns. A source of 0, 90, 0 and an increment of 0, 45, 0 give 0, 135, 0.
  const Quaternion more = angles != nullptr ? Quaternion::Euler(*angles) : *rotation;
  step.SetParameterValue("result", Quaternion::Euler(source.GetEulerAngles() + more.GetEulerAngles()));
}

constexpr StepRow TRANSFORM_STEPS[] = {
    {"SetPositionSubTask", "target! to! local", SetPosition},
    {"AddPositionSubTask", "target! value!", AddPosition},
    {"SetLocalRotationSubTask", "target! rotation", SetLocalRotation},
    {"SetLocalScaleSubTask", "target! scale", SetLocalScale},
    {"TransformLookAtSubTask", "source! target! animated rotationTime mask", TransformLookAt},
    {"IncrementVector3SubTask", "source! increment! result!", IncrementVector3},
    {"MultiplyVector3SubTask", "source! value! result!", MultiplyVector3},
    {"IncrementQuaternionSubTask", "source! increment result!", IncrementQuaternion},
};

}  // namespace

void AddTransformSteps() { AddSteps("Solvane.Tasks.Subtasks.Gantry", TRANSFORM_STEPS); }

}  // namespace Solvane
