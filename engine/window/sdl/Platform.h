/*
 * Compares SDL's platform name at run time, so that callers can branch without preprocessor
 * conditions.
 */
#pragma once

#include <SDL_platform.h>
#include <string_view>

namespace GantryEngine {

inline bool OnLinux() { return std::string_view(SDL_GetPlatform()) == "Linux"; }

inline bool Mobile() {
  const std::string_view platform = SDL_GetPlatform();
  return platform == "Android" || platform == "iOS";
}

}  // namespace GantryEngine
