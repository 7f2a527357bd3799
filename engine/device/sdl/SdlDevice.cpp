#include "engine/device/sdl/SdlDevice.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <cstdlib>
#include <fstream>
#include <memory>

namespace GantryEngine {

namespace {

constexpr int BUZZ_MILLISECONDS = 400;

Platform GetPlatform() {
  const std::string_view name = SDL_GetPlatform();
  return name == "Android"    ? Platform::Android
         : name == "iOS"      ? Platform::IPhone
         : name == "Windows"  ? Platform::Windows
         : name == "Mac OS X" ? Platform::Mac
                              : Platform::Linux;
}

/// The first of the languages that the user prefers: "pt-BR", or "en" when the system names none.
std::string GetLanguage() {
  const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales{SDL_GetPreferredLocales(), SDL_free};
  if (!locales || locales->language == nullptr) return "en";
  const std::string language = locales->language;
  return locales->country != nullptr ? language + "-" + locales->country : language;
}

/// In megahertz: the fastest that it can go, or, where only that is told, as fast as it goes now.
int GetProcessorFrequency() {
  long kilohertz = 0;
  if (std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz)
    return int(kilohertz / 1000);
  std::ifstream facts("/proc/cpuinfo");
  for (std::string line; std::getline(facts, line);)
    if (line.starts_with("cpu MHz")) return std::atoi(line.c_str() + line.find(':') + 1);
  return 0;
}

}  // namespace

SdlDevice::SdlDevice() {
  facts.platform = GetPlatform();
  facts.language = GetLanguage();
  facts.systemMemory = SDL_GetSystemRAM();
  // OpenGL ES doesn't tell. Phones have one memory for all, of which the graphics may take about half.
  facts.graphicsMemory = facts.systemMemory / 2;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &facts.maxTextureSize);
  facts.processorCount = SDL_GetCPUCount();
  facts.processorFrequency = GetProcessorFrequency();
#ifndef NDEBUG
  facts.developmentBuild = true;
#endif
}

std::string SdlDevice::GetClipboard() const {
  const std::unique_ptr<char, decltype(&SDL_free)> text{SDL_GetClipboardText(), SDL_free};
  return text ? text.get() : "";
}

void SdlDevice::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }
void SdlDevice::OpenWebPage(const std::string& address) { SDL_OpenURL(address.c_str()); }

void SdlDevice::Vibrate() {
  static SDL_Haptic* const motor = [] {
    SDL_Haptic* first = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 ? SDL_HapticOpen(0) : nullptr;
    return first != nullptr && SDL_HapticRumbleInit(first) == 0 ? first : nullptr;
  }();
  if (motor != nullptr) SDL_HapticRumblePlay(motor, 1, BUZZ_MILLISECONDS);
}

void SdlDevice::SetScreenSleep(bool allowed) { allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver(); }

int SdlDevice::GetKeyboardHeight() const {
  SDL_Window* const window = SDL_GL_GetCurrentWindow();
  if (window == nullptr || SDL_IsScreenKeyboardShown(window) == SDL_FALSE) return 0;
  // SDL doesn't tell the height; on an upright phone a keyboard takes about two fifths.
  int height = 0;
  SDL_GL_GetDrawableSize(window, nullptr, &height);
  return height * 2 / 5;
}

}  // namespace GantryEngine
