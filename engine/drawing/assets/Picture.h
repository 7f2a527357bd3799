#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Vector.h"

namespace GantryEngine {

/// Pixels in memory: the lowest row first, each as the bytes red, green, blue, alpha, the colours already
/// multiplied by alpha.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels = {};

  Picture() = default;
  /// All transparent.
  Picture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height) {}

  /// PNG, or SVG drawn with `density` pixels for each of its units. Throws a Solvane::Exception that says
  /// what is wrong.
  static Picture Load(const std::string& file, float density = 1);
  void SavePng(const std::string& file) const;

  std::uint32_t& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
  std::uint32_t At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  Color GetColor(int x, int y) const;
};

}  // namespace GantryEngine
