/*
 * Takes the place of a drawing device without drawing: creation calls hand out ids, uploads and
 * draws add to the inherited counts, and the remaining calls do nothing. Textures, targets and
 * meshes draw on one counter, so an id is not shared between kinds. The size is whatever the
 * constructor or the last SetSize gave.
 */
#pragma once

#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

/// Counts what it is given and keeps nothing.
class NullGraphicsDevice final : public GraphicsDevice {
public:
  explicit NullGraphicsDevice(int width = 1080, int height = 1920) : width(width), height(height) {}

  int GetWidth() const override { return width; }
  int GetHeight() const override { return height; }
  void SetSize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
  }

  // Incremented before use, so the first id is 1 and not 0.
  unsigned CreateTexture(int, int, int) override { return ++lastNumber; }
  unsigned CreateTarget(int, int) override { return ++lastNumber; }
  void WriteTexture(unsigned, const Picture& picture, int, int rows) override {
    // Four bytes a pixel, for the written rows alone: 16 rows of a picture 256 wide add 16384.
    counts.uploadedBytes += std::size_t(rows) * picture.width * 4;
  }
  void DeleteTexture(unsigned) override {}
  unsigned CreateMesh() override { return ++lastNumber; }
  void WriteMesh(unsigned, std::span<const Vertex> vertices,
                 std::span<const std::uint32_t> indices) override {
    counts.uploadedBytes += vertices.size_bytes() + indices.size_bytes();
  }
  void DeleteMesh(unsigned) override {}

  void Begin(const Pass&) override {}
  void Draw(std::span<const DrawCall> calls, std::span<const Instance> instances) override {
    Count(calls);
    counts.uploadedBytes += instances.size_bytes();
  }
  void ClearDepth(const std::optional<Rect>&) override {}
  void End() override {}
  Picture Read(unsigned, int pictureWidth, int pictureHeight) override {
    return {pictureWidth, pictureHeight};
  }

private:
  int width, height;
  unsigned lastNumber = 0;
};

}  // namespace GantryEngine
