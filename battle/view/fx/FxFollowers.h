#pragma once

// The components that tie an effect to other nodes. They work in the late update, after the views have moved.

#include "battle/view/Namespaces.h"
#include "engine/scene/Transform.h"

namespace Game {

/// Copies the position of a transform for as long as that exists.
class SceneNodeFollower : public Component {
public:
  static void Describe(Class<SceneNodeFollower>& c);

  void Follow(Ref<Transform> followed) { transformToFollow = followed; }

  void OnLateUpdate() override;

private:
  Ref<Transform> transformToFollow;
};

/// The follower that FxFactory adds to an effect.
class FxSceneNodeFollower final : public SceneNodeFollower {
public:
  static void Describe(Class<FxSceneNodeFollower>& c);
};

/// Stretches its node along z from a source to a target.
class FxSourceTarget : public Component {
public:
  static void Describe(Class<FxSourceTarget>& c);

  // These set both ends and place the node at once.
  void SetSourceTarget(Ref<Transform> source, Vector3 target);
  void SetSourceTarget(Ref<Transform> source, Ref<Transform> target);

  void OnLateUpdate() override { UpdatePosition(); }

protected:
  virtual void UpdatePosition();
  virtual Vector3 GetSourcePosition() const { return sourceToFollow->GetPosition(); }
  virtual Vector3 GetTargetPosition() const;

  float scaleMultiplier = 1;
  Ref<Transform> sourceToFollow;

private:
  float scaleDelta = 0;
  Ref<Transform> targetToFollow;
  Vector3 targetPosition;
};

/// A beam that grows out of its source, and at its end collapses onto its target.
class FxLaser final : public FxSourceTarget {
public:
  static void Describe(Class<FxLaser>& c);

  /// Starts the beam; growing and collapsing each take `seconds`.
  void SetSourceTarget(Ref<Transform> source, Vector3 target, float seconds);
  /// Lets the beam's start slide onto the target.
  void EndShooting();

protected:
  void UpdatePosition() override;
  Vector3 GetSourcePosition() const override;

private:
  float GetProgress() const;

  float scaleTime = 0;
  float elapsedTime = 0;
  bool ending = false;
  Vector3 endingSourcePosition;
};

class FxLookAtTarget final : public Component {
public:
  static void Describe(Class<FxLookAtTarget>& c);

  /// Looks at a transform, which overrides a position while it exists.
  void LookAt(Ref<Transform> value) { target = value; }
  /// Looks at a position; zero stands for none.
  void LookAt(Vector3 position) { targetPosition = position; }

  void OnLateUpdate() override;

private:
  Ref<Transform> target;
  Vector3 targetPosition;
};

}  // namespace Game
