#pragma once

#include <unordered_map>
#include <vector>

#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

class Window;

/// Draws with OpenGL ES 3.0, in the context that the window has made current.
class GlesGraphicsDevice final : public GraphicsDevice {
public:
  explicit GlesGraphicsDevice(const Window& window);
  ~GlesGraphicsDevice() override;

  int GetWidth() const override;
  int GetHeight() const override;

  unsigned CreateTexture(int width, int height, int mipLevels) override;
  unsigned CreateTarget(int width, int height) override;
  void WriteTexture(unsigned texture, const Picture& picture, int firstRow, int rows) override;
  void DeleteTexture(unsigned texture) override;
  unsigned CreateMesh() override;
  void WriteMesh(unsigned mesh, std::span<const Vertex> vertices,
                 std::span<const std::uint32_t> indices) override;
  void DeleteMesh(unsigned mesh) override;

  void Begin(const Pass& pass) override;
  void Draw(std::span<const DrawCall> calls, std::span<const Instance> instances) override;
  void ClearDepth(const std::optional<Rect>& clip) override;
  void End() override;
  Picture Read(unsigned target, int width, int height) override;

private:
  /// The buffers of a mesh, whose id is that of its vertex array.
  struct Mesh {
    unsigned vertices = 0, indices = 0;
  };
  /// A render target: a texture, and the multisampled buffer that is resolved into it.
  struct Target {
    unsigned texture = 0, width = 0, height = 0;
    unsigned textureFrame = 0, smoothFrame = 0, color = 0, depth = 0;
  };

  Target* FindTarget(unsigned texture);
  void Bind(unsigned mesh) const;
  void Use(const Shader& shader);
  void Clip(const Rect& area) const;

  const Window& window;
  unsigned windowFrame = 0;  // phones may give the window another framebuffer than 0
  unsigned program = 0;
  int viewProjection = 0, light = 0, cover = 0, leastAlpha = 0, flattened = 0, grey = 0;
  unsigned instanceBuffer = 0, white = 0;
  unsigned repeating = 0, clamped = 0;  // ways to read a texture beyond its edges

  std::unordered_map<unsigned, Mesh> meshes;
  std::vector<Target> targets;
  Pass pass;
  const Shader* shader = nullptr;
};

}  // namespace GantryEngine
