#pragma once

#include <string>

#include "engine/math/Vector.h"

namespace Game::ColorUtils {

using GantryEngine::Color;

/// Converts a channel from 0…255 to 0…1.
constexpr float CreateSingle(int value) { return static_cast<float>(value) / 255; }
constexpr Color Create(int red, int green, int blue, int alpha = 255) {
  return {CreateSingle(red), CreateSingle(green), CreateSingle(blue), CreateSingle(alpha)};
}
/// A colour from channels in 0…1.
constexpr Color Create(float red, float green, float blue, float alpha = 1) {
  return {red, green, blue, alpha};
}

/// A colour as "FF8000", without alpha.
std::string ColorToHex(GantryEngine::Color32 color);
/// Parses a hex colour with or without "#"; see ReadColor. Throws a FormatException.
Color HexToColor(const std::string& text);

}  // namespace Game::ColorUtils
