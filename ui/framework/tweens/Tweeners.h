#pragma once

// The five tween components. Each `Begin` moves a node's property from its current value to a target.

#include "ui/framework/tweens/Tweener.h"

namespace Solvane {

/// A tween of a property whose two ends are values of the property's own type.
template <class V>
class ValueTweener : public Tweener {
public:
  /// The property as it is now.
  virtual V GetValue() const = 0;
  virtual void SetValue(V value) = 0;

  void SetStartToCurrentValue() override { from = GetValue(); }
  void SetEndToCurrentValue() override { to = GetValue(); }
  /// Puts the property at one of the tween's ends.
  void SetCurrentValueToStart() { SetValue(from); }
  void SetCurrentValueToEnd() { SetValue(to); }

  V from, to;

protected:
  explicit ValueTweener(V ends) : from(ends), to(ends) {}
  void Apply(float eased, bool /*isFinished*/) override { SetValue(from * (1 - eased) + to * eased); }
};

/// A tween of an opacity, which stops at its ends even when the curve overshoots.
class AlphaTweener : public ValueTweener<float> {
protected:
  AlphaTweener() : ValueTweener(1) {}
  void Apply(float eased, bool isFinished) override;
};

/// Fades the graphic of its node.
class TweenAlpha final : public AlphaTweener {
public:
  static void Describe(Class<TweenAlpha>& c);
  static Ref<TweenAlpha> Begin(SceneNode& node, float seconds, float alpha);

  float GetValue() const override;
  void SetValue(float value) override;
};

/// Fades the canvas group of its node.
class TweenCanvasGroupAlpha final : public AlphaTweener {
public:
  static void Describe(Class<TweenCanvasGroupAlpha>& c);
  static Ref<TweenCanvasGroupAlpha> Begin(SceneNode& node, float seconds, float alpha);

  float GetValue() const override;
  void SetValue(float value) override;
};

/// Moves its node, relative to the parent's pivot or in the world.
class TweenPosition final : public ValueTweener<Vector3> {
public:
  TweenPosition() : ValueTweener(Vector3::zero) {}
  static void Describe(Class<TweenPosition>& c);
  static Ref<TweenPosition> Begin(SceneNode& node, float seconds, Vector3 position);
  static Ref<TweenPosition> Begin(SceneNode& node, float seconds, Vector3 position, bool inWorldSpace);

  Vector3 GetValue() const override;
  void SetValue(Vector3 value) override;

  bool worldSpace = false;
};

class TweenScale final : public ValueTweener<Vector3> {
public:
  TweenScale() : ValueTweener(Vector3::one) {}
  static void Describe(Class<TweenScale>& c);
  static Ref<TweenScale> Begin(SceneNode& node, float seconds, Vector3 scale);

  Vector3 GetValue() const override { return GetTransform().GetLocalScale(); }
  void SetValue(Vector3 value) override { GetTransform().SetLocalScale(value); }
};

/// Turns its node between two sets of Euler angles, in degrees.
class TweenRotation final : public Tweener {
public:
  static void Describe(Class<TweenRotation>& c);
  static Ref<TweenRotation> Begin(SceneNode& node, float seconds, Quaternion rotation);

  /// The node's local rotation.
  Quaternion GetValue() const { return GetTransform().GetLocalRotation(); }
  void SetValue(Quaternion value) { GetTransform().SetLocalRotation(value); }

  void SetStartToCurrentValue() override { from = GetValue().GetEulerAngles(); }
  void SetEndToCurrentValue() override { to = GetValue().GetEulerAngles(); }
  /// Puts the rotation at one of the tween's ends.
  void SetCurrentValueToStart() { SetValue(Quaternion::Euler(from)); }
  void SetCurrentValueToEnd() { SetValue(Quaternion::Euler(to)); }

  Vector3 from, to;
  bool quaternionLerp = false;  // takes the shortest way instead of blending each angle

protected:
  void Apply(float eased, bool isFinished) override;
};

}  // namespace Solvane
