#pragma once

// Moves a value to a target over scaled time:
//
//   press = Tween::LocalScale(GetTransform(), Vector3::one * 0.95F, 0.1F).SetEase(EaseType::BackOut);
//   press.SetOnComplete(Bound(this, [this] { … })).Start();
//   press.Stop();
//
// It sets out from the value that it finds when it begins to move, which is in the frame after its start.
// Once its target is gone it ends in silence: without completion. What a completion handler throws is logged.

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "engine/animation/Ease.h"
#include "engine/math/Curve.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

class CanvasGroup;
class Graphic;
class RectTransform;

/// A handle to a tween: copies refer to the same one, and an empty handle is never running.
class Tween {
public:
  Tween() = default;

  // Tweens of a transform, in world or local space.
  static Tween Position(Transform& target, Vector3 end, float seconds);
  static Tween LocalPosition(Transform& target, Vector3 end, float seconds);
  static Tween LocalRotation(Transform& target, Quaternion end, float seconds);
  static Tween LocalScale(Transform& target, Vector3 end, float seconds);

  static Tween Offset(RectTransform& target, Vector2 end, float seconds);
  static Tween Alpha(CanvasGroup& target, float end, float seconds);
  static Tween Tint(Graphic& target, Color end, float seconds);

  /// Tweens any value that has a getter and a setter.
  template <class T, class Getter, class Setter,
            class V = std::remove_cvref_t<std::invoke_result_t<Getter, T&>>>
  static Tween To(T& target, Getter get, Setter set, std::type_identity_t<V> end, float seconds);

  // Set up before the start. Each returns the same tween.
  Tween& SetEase(EaseType value);
  /// Uses a curve of progress over normalised time instead of an ease.
  Tween& SetCurve(Curve value);
  Tween& SetDelay(float seconds);
  Tween& SetOnComplete(std::function<void()> handler);

  /// Starts the tween from its beginning, also when it has run before.
  Tween& Start();
  bool Running() const;
  /// Stops the tween at its current value, without calling the completion handler.
  void Stop();
  /// Jumps to the end of a running tween and calls the completion handler.
  void Finish();
  /// Seeks to a normalised time of 0…1 and applies the value; a running tween continues from there. An empty
  /// handle does nothing.
  void Seek(float part);

private:
  friend class Animation;
  struct State;
  using Apply = std::function<void(float part)>;

  Tween(Ref<const Object> target, float seconds, Apply apply);

  static float Blend(float from, float to, float part) { return from + (to - from) * part; }
  static Vector2 Blend(Vector2 from, Vector2 to, float part) { return from + (to - from) * part; }
  static Vector3 Blend(Vector3 from, Vector3 to, float part) { return from + (to - from) * part; }
  static Quaternion Blend(Quaternion from, Quaternion to, float part) {
    return Quaternion::Slerp(from, to, part);
  }
  static Color Blend(Color from, Color to, float part) { return Color::Lerp(from, to, part); }

  std::shared_ptr<State> state;
};

template <class T, class Getter, class Setter, class V>
Tween Tween::To(T& target, Getter get, Setter set, std::type_identity_t<V> end, float seconds) {
  const Ref<T> object = &target;
  return Tween(object, seconds, [object, get, set, end, start = std::optional<V>()](float part) mutable {
    if (!start) start = std::invoke(get, *object);
    std::invoke(set, *object, Blend(*start, end, part));
  });
}

}  // namespace GantryEngine
