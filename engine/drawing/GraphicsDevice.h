#pragma once

// What draws triangles: gles/ on a window's graphics, null/ counting only. The drawing service decides what
// is drawn and in which order; a device knows no scene.

#include <optional>
#include <span>

#include "engine/drawing/Shader.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/Vertex.h"
#include "engine/math/Matrix.h"

namespace GantryEngine {

/// One of several copies of a mesh that are drawn at once.
struct Instance {
  Matrix place;
  Color color = WHITE;
  Vector4 shadowOffset;
};

/// Where a camera draws, and what it wipes first.
struct Pass {
  unsigned target = 0;  // a texture, or 0 for the window
  Rect area;            // pixels
  std::optional<Color> clearColor;
  bool clearDepth = true;
  Matrix viewProjection;
  Color ambientLight = WHITE;
};

/// A part of a mesh, once for each instance.
struct DrawCall {
  const Shader* shader = nullptr;
  unsigned texture = 0;  // 0 is plain white
  std::optional<Rect> clip;
  unsigned mesh = 0;
  int firstIndex = 0, indexCount = 0;
  std::span<const Instance> instances;
};

class GraphicsDevice {
public:
  struct Counts {
    int drawCalls = 0, triangles = 0;
    std::size_t uploadedBytes = 0;  // vertices, indices and pixels
  };

  virtual ~GraphicsDevice() = default;

  // The window's, in pixels.
  virtual int GetWidth() const = 0;
  virtual int GetHeight() const = 0;

  // Names of textures and meshes; 0 is none.
  virtual unsigned CreateTexture(int width, int height, bool target) = 0;
  virtual void WriteTexture(unsigned texture, const Picture& picture, int firstRow, int rows) = 0;
  virtual void DeleteTexture(unsigned texture) = 0;
  virtual unsigned CreateMesh() = 0;
  virtual void WriteMesh(unsigned mesh, std::span<const Vertex> vertices,
                         std::span<const std::uint32_t> indices) = 0;
  /// Some of its vertices, from `first` on.
  virtual void WriteVertices(unsigned mesh, int first, std::span<const Vertex> vertices) = 0;
  virtual void DeleteMesh(unsigned mesh) = 0;

  virtual void Begin(const Pass& pass) = 0;
  virtual void ClearDepth() = 0;
  virtual void Draw(const DrawCall& call) = 0;
  /// What stands in a texture that was drawn into, or in the window (0).
  virtual Picture Read(unsigned target, int x, int y, int width, int height) = 0;

  /// Since the last call of StartCounting.
  const Counts& GetCounts() const { return counts; }
  void StartCounting() { counts = {}; }

protected:
  Counts counts;
};

}  // namespace GantryEngine
