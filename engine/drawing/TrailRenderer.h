#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/assets/Vertex.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

namespace GantryEngine {

/// A ribbon where the node has been, turned towards the camera. Across it lies the middle row of its picture,
/// so that a soft dot serves both sparks and trails.
class TrailRenderer : public Renderer {
public:
  /// Clears the trail, as is needed when the node jumps.
  void Clear() { points.clear(); }

  void OnDisable() override;
  void Advance(float seconds) override;
  void Draw(DrawList& list) override;
  static void Describe(Class<TrailRenderer>& c);

  float time = 0.5F;  // seconds until a point of it is gone
  float width = 0.2F;
  Curve widthOverTrail{{{0, 1, 0, -1}, {1, 0, -1, 0}}};  // from the node to the end
  Gradient colorGradient;                                // the same way
  float pointSpacing = 0.1F;
  bool emitting = true;

private:
  struct Point {
    Vector3 position;
    float age = 0;
  };

  std::vector<Point> points;  // the oldest first
  std::vector<Vertex> vertices;
};

}  // namespace GantryEngine
