#pragma once

#include <cstdint>

#include "base/Enumeration.h"
#include "engine/drawing/assets/Picture.h"
#include "engine/math/Matrix.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

template <class T>
class Class;

struct Ray {
  Vector3 origin, direction;  // the direction has length 1

  Vector3 GetPoint(float distance) const { return origin + direction * distance; }
};

/// A camera's pose and its matrix from world space to clip space.
struct View {
  Vector3 position;
  Quaternion rotation;
  Matrix viewProjection;
};

/// Draws the scene, or the canvas that names it, into the window. Cameras draw by ascending depth. Screen
/// points are pixels from the lower left of the window.
class Camera : public Component {
public:
  enum class Clear { Color, Depth, Nothing };
  friend constexpr auto EnumTable(Clear) {
    return Solvane::EnumMembers<Clear>(
        {{"Color", Clear::Color}, {"Depth", Clear::Depth}, {"Nothing", Clear::Nothing}});
  }

  /// The first enabled camera whose node has the tag "MainCamera", or none.
  static Ref<Camera> GetMain();

  /// The pixel of a point, with its distance in front of the camera as z; behind the camera that is negative.
  Vector3 WorldToScreen(Vector3 point) const;
  /// The point seen at a pixel, z in front of the camera.
  Vector3 ScreenToWorld(Vector3 pixelAndDistance) const;
  /// The ray from the near plane through a pixel.
  Ray GetRayAt(Vector2 pixel) const;

  /// The part of the window that it draws into, in pixels.
  Rect GetPixelRect() const;

  /// Renders the camera's current view into a picture of the given size.
  Picture Capture(int width, int height);

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<Camera>& c);

  Clear clear = Clear::Color;
  Color backgroundColor{0, 0, 0, 1};
  bool orthographic = false;
  float halfHeight = 5;    // half the height that it sees
  float fieldOfView = 60;  // vertical, in degrees; wider on screens taller than 9:16
  float nearClipPlane = 0.3F, farClipPlane = 1000;
  float depth = 0;
  std::uint32_t drawnLayers = ~0U;  // a bit for each layer that it draws
  Rect viewport{0, 0, 1, 1};        // as parts of the whole

private:
  friend class Drawing;

  View GetView(float aspect) const;
  /// Half the height of the perspective frustum at a distance.
  float HalfHeightAt(float distance) const;
};

}  // namespace GantryEngine
