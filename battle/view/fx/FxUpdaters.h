#pragma once

// The components through which an effect takes a duration, a radius or a scale from the battle.

#include "battle/view/Namespaces.h"
#include "engine/drawing/ParticleSystem.h"

namespace Game {

/// Sets the duration of the particle system on its node.
class FxDurationUpdater final : public Component {
public:
  static void Describe(Class<FxDurationUpdater>& c);

  /// Plays the particle system for so many seconds, plus the authored delta.
  void SetDuration(float duration);

  void OnCreate() override;

private:
  float durationDelta = 0;
  Ref<ParticleSystem> ps;
};

/// Fits its node's footprint, and an emitter, to a circle on the floor.
class FxRadiusUpdater final : public Component {
public:
  static void Describe(Class<FxRadiusUpdater>& c);

  /// Scales the node along x and z; by default a node of unit size then covers the circle.
  void SetRadius(float radius);

private:
  float scaleDelta = 0;
  float scaleMultiplier = 2;
  Ref<ParticleSystem> psShape;  // optional
  float psShapeRadiusDelta = 0;
};

/// Scales its node uniformly.
class FxScaleUpdater final : public Component {
public:
  static void Describe(Class<FxScaleUpdater>& c);

  /// Sets the node's scale to (delta + scale) × multiplier.
  void SetScale(float scale);

private:
  float scaleDelta = 0;
  float scaleMultiplier = 2;
};

}  // namespace Game
