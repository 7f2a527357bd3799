#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Object.h"

namespace GantryEngine {

/// Pixels in memory: the lowest row first, each as the bytes red, green, blue, alpha, the colours already
/// multiplied by alpha.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels = {};

  /// PNG, or SVG drawn at `density` pixels for each of its units. Throws a Solvane::Exception that says what
  /// is wrong.
  static Picture Load(const std::string& file, float density = 1);
  void SavePng(const std::string& file) const;

  std::uint32_t& At(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }
  std::uint32_t At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }
};

/// A picture as surfaces and graphics show it.
class Texture final : public Object {
public:
  explicit Texture(std::string name, Picture picture, float density = 1);
  /// Empty, to be drawn into by a camera.
  Texture(std::string name, int width, int height);
  ~Texture() override;

  int GetWidth() const { return picture.width; }
  int GetHeight() const { return picture.height; }
  /// Pixels for each unit in which the picture was drawn: an icon of 64 units has 128 pixels on a dense
  /// display.
  float GetDensity() const { return density; }
  std::string ToString() const override { return name; }

  /// Empty for one that a camera draws into.
  const Picture& GetPicture() const { return picture; }
  /// Replaces a part of it, from the lower left corner (x, y) on.
  void Write(int x, int y, const Picture& part);

private:
  friend class Drawing;

  std::string name;
  Picture picture;
  float density = 1;
  bool target = false;
  unsigned deviceTexture = 0;          // none until it is first drawn
  int changedFrom = 0, changedTo = 0;  // rows that the device has not seen yet
};

}  // namespace GantryEngine
