#pragma once

#include <optional>
#include <string_view>

#include "engine/math/Vector.h"

namespace GantryEngine {

/// Parses "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", in any letter case; opaque without the A.
std::optional<Color> ReadColor(std::string_view text);

}  // namespace GantryEngine
