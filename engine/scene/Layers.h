#pragma once

// The layers of the game. Templates and scripts use their names; cameras and ray casts take a mask with one
// bit per layer.

#include <string_view>

namespace GantryEngine::Layers {

inline constexpr int DEFAULT = 0;
inline constexpr int UI = 5;
/// The battlefield's floor, which rays from the pointer hit.
inline constexpr int FLOOR = 8;

struct Named {
  int layer;
  std::string_view name;
};
inline constexpr Named NAMES[] = {{DEFAULT, "Default"}, {UI, "UI"}, {FLOOR, "Floor"}};

}  // namespace GantryEngine::Layers
