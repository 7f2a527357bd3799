#pragma once

#include <string>

#include "engine/math/Vector.h"

namespace Game::ColorUtils {

using GantryEngine::Color;

/// From 0…255.
constexpr float CreateSingle(int value) { return static_cast<float>(value) / 255; }
constexpr Color Create(int red, int green, int blue, int alpha = 255) {
  return {CreateSingle(red), CreateSingle(green), CreateSingle(blue), CreateSingle(alpha)};
}
/// From 0…1.
constexpr Color Create(float red, float green, float blue, float alpha = 1) {
  return {red, green, blue, alpha};
}

/// "FF8000", without the opacity.
std::string ColorToHex(GantryEngine::Color32 color);
/// With or without "#"; see ReadColor. Raises a FormatException.
Color HexToColor(const std::string& text);

}  // namespace Game::ColorUtils
