#pragma once

#include <span>
#include <string_view>

namespace GantryEngine {

/// A way to draw surfaces. All of them show texture × vertex colour × the material's "_Color".
struct Shader {
  enum class Blend { None, Alpha, Add };

  std::string_view name;
  int renderQueue;  // of materials that don't set their own
  Blend blend;
  bool lit;        // multiplied by the ambient light
  bool flattened;  // onto the height "_ShadowOffset" y, moved by its x and z; overlaps darken once
  bool grey;       // without its colours

  bool HasProperty(std::string_view property) const;

  /// None when there is no shader of that name.
  static const Shader* Find(std::string_view name);
  static std::span<const Shader> All();
};

}  // namespace GantryEngine
