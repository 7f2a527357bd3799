#pragma once

#include <unordered_map>
#include <vector>

#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

class Mesh;
class Texture;

/// The cache of meshes and textures on the graphics device. Each is uploaded when it is first drawn, and
/// again where it has changed.
class Uploads {
public:
  explicit Uploads(GraphicsDevice& device) : device(device) {}
  ~Uploads();
  Uploads(const Uploads&) = delete;
  Uploads& operator=(const Uploads&) = delete;

  // The device's id of a mesh or texture, after uploading its changes; 0 for none.
  unsigned Get(Mesh& mesh);
  unsigned Get(Texture* texture);

  // Call when a mesh or texture is destroyed.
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
