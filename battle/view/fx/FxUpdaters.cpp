/*
 * Turns a duration, radius or scale given at play time into settings of a particle system or node,
 * corrected by offsets and factors authored in the template. Each value is computed from the
 * argument alone, so repeated calls replace one another and do not add up.
 */
#include "battle/view/fx/FxUpdaters.h"

#include "engine/registry/Value.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"

namespace Game {

void FxDurationUpdater::Describe(Class<FxDurationUpdater>& c) {
  c.Name("Game.View.FxDurationUpdater").Extends<Component>();
  c.Field<&FxDurationUpdater::durationDelta>("durationDelta");
}

void FxDurationUpdater::OnCreate() {
  ps = GetNode().GetComponent<ParticleSystem>();
  if (!ps) GetLog().Error("Missing ParticleSystem on " + ToString());
}

void FxDurationUpdater::SetDuration(float duration) {
  // The particle system is found in OnCreate, so a duration takes effect only after that has run.
  if (!ps) return;
  ps->duration = durationDelta + duration;
  ps->Play();
}

void FxRadiusUpdater::Describe(Class<FxRadiusUpdater>& c) {
  c.Name("Game.View.FxRadiusUpdater").Extends<Component>();
  c.Field<&FxRadiusUpdater::scaleDelta>("scaleDelta");
  c.Field<&FxRadiusUpdater::scaleMultiplier>("scaleMultiplier");
  c.Field<&FxRadiusUpdater::psShape>("psShape");
  c.Field<&FxRadiusUpdater::psShapeRadiusDelta>("psShapeRadiusDelta");
}

void FxRadiusUpdater::SetRadius(float radius) {
  // With delta 0.5 and multiplier 2, a radius of 2.5 gives 6 for x and z. The height is kept, and
  // the particle shape takes the radius with its own delta but without the multiplier.
  const float footprint = (scaleDelta + radius) * scaleMultiplier;
  GetTransform().SetLocalScale({footprint, GetTransform().GetLocalScale().y, footprint});
  if (psShape) psShape->shapeRadius = psShapeRadiusDelta + radius;
}

void FxScaleUpdater::Describe(Class<FxScaleUpdater>& c) {
  c.Name("Game.View.FxScaleUpdater").Extends<Component>();
  c.Field<&FxScaleUpdater::scaleDelta>("scaleDelta");
  c.Field<&FxScaleUpdater::scaleMultiplier>("scaleMultiplier");
}

void FxScaleUpdater::SetScale(float scale) {
  // All three axes get the same value, so any uneven scale the node had is lost.
  GetTransform().SetLocalScale(Vector3::one * ((scaleDelta + scale) * scaleMultiplier));
}

}  // namespace Game
