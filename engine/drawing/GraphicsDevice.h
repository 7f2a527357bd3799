#pragma once

// What draws triangles: gles/ with a window's graphics processor, null/ counting only. The drawing service
// decides what is drawn and in which order; a device knows no scene.

#include <optional>
#include <span>

#include "engine/drawing/assets/Picture.h"
#include "engine/drawing/assets/Shader.h"
#include "engine/drawing/assets/Vertex.h"
#include "engine/math/Matrix.h"

namespace GantryEngine {

/// One of several copies of a mesh that are drawn at once.
struct Instance {
  Matrix place = {};
  Color color = WHITE;
  Vector4 shadowOffset = {};
};

/// A render pass: where a camera draws, and what is cleared first.
struct Pass {
  unsigned target = 0;  // a texture, or 0 for the window
  Rect area;            // pixels
  std::optional<Color> clearColor;
  bool clearDepth = true;
  Matrix viewProjection;
  Color ambientLight = WHITE;
};

/// A range of a mesh's indices, once for each of a range of instances.
struct DrawCall {
  const Shader* shader = nullptr;
  unsigned texture = 0;  // 0 is plain white
  std::optional<Rect> clip;
  unsigned mesh = 0;
  int firstIndex = 0, indexCount = 0;
  int firstInstance = 0, instanceCount = 1;
};

class GraphicsDevice {
public:
  struct Counts {
    int drawCalls = 0, triangles = 0;
    std::size_t uploadedBytes = 0;  // of vertices, indices and pixels
  };

  virtual ~GraphicsDevice() = default;

  // The window's size in pixels.
  virtual int GetWidth() const = 0;
  virtual int GetHeight() const = 0;

  // Textures and meshes go by numbers; 0 is none.
  /// `mipLevels` is the most that the texture gets.
  virtual unsigned CreateTexture(int width, int height, int mipLevels) = 0;
  /// Creates a render target: a texture that can be drawn into.
  virtual unsigned CreateTarget(int width, int height) = 0;
  virtual void WriteTexture(unsigned texture, const Picture& picture, int firstRow, int rows) = 0;
  virtual void DeleteTexture(unsigned texture) = 0;
  virtual unsigned CreateMesh() = 0;
  virtual void WriteMesh(unsigned mesh, std::span<const Vertex> vertices,
                         std::span<const std::uint32_t> indices) = 0;
  virtual void DeleteMesh(unsigned mesh) = 0;

  // Drawing goes on between Begin and End.
  virtual void Begin(const Pass& pass) = 0;
  virtual void Draw(std::span<const DrawCall> calls, std::span<const Instance> instances) = 0;
  /// Clears the depth and stencil buffers within a clip rectangle, or the whole area of the pass.
  virtual void ClearDepth(const std::optional<Rect>& clip) = 0;
  virtual void End() = 0;

  /// Reads back the pixels of a render target, or of the window (0).
  virtual Picture Read(unsigned target, int width, int height) = 0;

  /// Drawing statistics since the last call of StartCounting.
  const Counts& GetCounts() const { return counts; }
  void StartCounting() { counts = {}; }

protected:
  void Count(std::span<const DrawCall> calls) {
    counts.drawCalls += int(calls.size());
    for (const DrawCall& call : calls) counts.triangles += call.indexCount / 3 * call.instanceCount;
  }

  Counts counts;
};

}  // namespace GantryEngine
