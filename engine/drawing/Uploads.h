#pragma once

#include <unordered_map>

#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

class Mesh;
class Texture;

/// What the graphics device holds of the meshes and textures. Each comes there when it is first drawn, and
/// again what has changed of it.
class Uploads {
public:
  explicit Uploads(GraphicsDevice& device) : device(device) {}
  ~Uploads();
  Uploads(const Uploads&) = delete;
  Uploads& operator=(const Uploads&) = delete;

  // Their numbers on the device, up to date; 0 for none.
  unsigned Get(Mesh& mesh);
  unsigned Get(Texture* texture);

  // When they end.
  void Forget(const Mesh& mesh);
  void Forget(const Texture& texture);

private:
  GraphicsDevice& device;
  std::unordered_map<const Mesh*, unsigned> meshes;
  std::unordered_map<const Texture*, unsigned> textures;
  std::vector<Vertex> vertices;  // used again and again
  std::vector<std::uint32_t> indices;
};

}  // namespace GantryEngine
