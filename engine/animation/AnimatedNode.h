#pragma once

#include <optional>

#include "engine/animation/AnimatorController.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace GantryEngine {

/// One value of a node that an animator changes. It rests at what others wrote last.
class AnimatedNode {
public:
  AnimatedNode(Transform& top, const AnimatorController::Target& target);

  /// The neutral difference, which leaves a value at its rest.
  static Vector3 Nothing(AnimatedValue value);

  void Show(Vector3 difference);
  void Rest() { Show(Nothing(value)); }

private:
  /// The property's current value; none when the node lacks it or is gone.
  std::optional<Vector4> Read() const;
  void Write(Vector4 numbers);

  // The colour of the node's graphic, or else of its renderer's own material.
  std::optional<Color> ReadColor() const;
  void WriteColor(Color color);

  AnimatedValue value;
  Ref<Transform> node;
  Ref<CanvasGroup> group;
  Ref<Graphic> graphic;
  Ref<Renderer> renderer;
  Vector4 resting;
  std::optional<Vector4> shown;
};

}  // namespace GantryEngine
