#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/math/Vector.h"

namespace GantryEngine {

/// Pixels in memory: the lowest row first, each as the bytes red, green, blue, alpha, the colours already
/// multiplied by alpha.
struct Picture {
  int width = 0, height = 0;
  std::span<std::uint32_t> pixels;  // owned

  Picture() = default;
  /// Creates a transparent picture. Its memory is not touched before it is written: clearing a page of an
  /// atlas took most of a frame.
  Picture(int width, int height);
  Picture(const Picture& other);
  Picture(Picture&& other) noexcept;
  Picture& operator=(Picture other) noexcept;
  ~Picture();

  /// Loads a PNG, or rasterises an SVG at `density` pixels per unit. Throws a Solvane::Exception for a bad
  /// file.
  static Picture Load(const std::string& file, float density = 1);
  void SavePng(const std::string& file) const;

  std::uint32_t& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
  const std::uint32_t& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  Color GetColor(int x, int y) const;
};

}  // namespace GantryEngine
