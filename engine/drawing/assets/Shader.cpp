#include "engine/drawing/assets/Shader.h"

#include <algorithm>
#include <array>

namespace GantryEngine {

namespace {

using enum Shader::Blend;

// Shadows come after ribbons and marks on the floor (queue 2999), and before what floats above them. Light is
// added last: it needs no order, so that hundreds of trails and sparks become one draw call.
constexpr std::array SHADERS{
    Shader{.name = "Solid", .renderQueue = 2000, .blend = None, .lit = true},
    Shader{.name = "Shadow", .renderQueue = 3000, .blend = Alpha, .flattened = true},
    Shader{.name = "Transparent", .renderQueue = 3010, .blend = Alpha, .lit = true},
    Shader{.name = "Light", .renderQueue = 3020, .blend = Add},
    Shader{.name = "Graphic", .renderQueue = 3010, .blend = Alpha, .graphic = true},
    Shader{.name = "GreyGraphic", .renderQueue = 3010, .blend = Alpha, .graphic = true, .grey = true},
};

}  // namespace

bool Shader::HasProperty(std::string_view property) const {
  return property == "_Color" || property == "_MainTex" || (flattened && property == "_ShadowOffset");
}

const Shader* Shader::Find(std::string_view name) {
  const auto found = std::ranges::find(SHADERS, name, &Shader::name);
  return found == SHADERS.end() ? nullptr : &*found;
}

}  // namespace GantryEngine
