#pragma once

#include <GLES3/gl3.h>
#include <string_view>

namespace GantryEngine {

/// Whether the current OpenGL context draws on the CPU, where multisampling nearly doubles a frame's time.
inline bool SoftwareRenderer() {
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  const std::string_view renderer = name != nullptr ? name : "";
  for (const std::string_view known : {"llvmpipe", "softpipe", "SwiftShader"})
    if (renderer.find(known) != std::string_view::npos) return true;
  return false;
}

}  // namespace GantryEngine
