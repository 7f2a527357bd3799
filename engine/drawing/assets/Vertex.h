#pragma once

#include "engine/math/Vector.h"

namespace GantryEngine {

/// The vertex format of all meshes.
struct Vertex {
  Vector3 position;
  Vector2 uv;  // (0, 0) is the lower left of the texture
  Color32 color{255, 255, 255, 255};
};

}  // namespace GantryEngine
