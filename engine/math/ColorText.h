#pragma once

#include <string_view>

#include "base/Optional.h"
#include "engine/math/Vector.h"

namespace GantryEngine {

/// Parses "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", in any letter case; opaque without the A.
Solvane::Optional<Color> ReadColor(std::string_view text);

}  // namespace GantryEngine
