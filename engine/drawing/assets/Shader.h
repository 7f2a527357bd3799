#pragma once

#include <string_view>

namespace GantryEngine {

/// A way to draw surfaces, known by its name: "Solid", "Transparent", "Light" (added to what is behind),
/// "Shadow", "Graphic", "GreyGraphic". All show texture × vertex colour × the material's "_Color".
struct Shader {
  enum class Blend { None, Alpha, Add };

  std::string_view name;
  int renderQueue = 0;  // of materials that don't set their own
  Blend blend = Blend::None;
  bool lit = false;        // multiplied by the ambient light
  bool flattened = false;  // to the y of "_ShadowOffset", moved by its x and z; where two overlap, once
  bool graphic = false;    // on a canvas, where only the order counts and no depth
  bool grey = false;       // without the texture's colours

  bool HasProperty(std::string_view property) const;

  /// Finds a shader by name, or gives null.
  static const Shader* Find(std::string_view name);
};

}  // namespace GantryEngine
