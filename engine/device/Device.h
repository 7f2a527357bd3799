#pragma once

// What the client knows and asks of the phone or desktop it runs on, apart from its display, which the window
// knows. sdl/ is the real one; null/ is for tests, which write the facts and read what was asked for.

#include <string>

#include "engine/scene/Service.h"

namespace GantryEngine {

enum class Platform { Linux, Windows, Mac, Android, IPhone };

/// Facts about the device that are constant while the program runs. Unknown numbers are 0.
struct DeviceFacts {
  std::string applicationVersion = "1.0";                    // of this game, as shops and players see it
  std::string applicationIdentifier = "com.solvane.client";  // its package's name
  Platform platform = Platform::Linux;
  std::string language = "en";  // the system's, as a tag: "en", "pt-BR", "zh-TW"
  int systemMemory = 0;         // megabytes
  int graphicsMemory = 0;       // megabytes
  int maxTextureSize = 0;       // pixels
  int processorCount = 0;
  int processorFrequency = 0;  // megahertz
  bool developmentBuild = false;
  bool realShadows = true;    // whether meshes can cast shadows; all present devices can
  bool insideEditor = false;  // there is none; tests may say so all the same

  bool Mobile() const { return platform == Platform::Android || platform == Platform::IPhone; }
};

class Device {
public:
  virtual ~Device() = default;

  DeviceFacts facts;

  virtual std::string GetClipboard() const = 0;
  virtual void SetClipboard(const std::string& text) = 0;
  /// Opens an address in the system's browser or shop.
  virtual void OpenWebPage(const std::string& address) = 0;
  /// Vibrates briefly, where the device can.
  virtual void Vibrate() = 0;
  /// Whether the screen may go dark while nobody touches it.
  virtual void SetScreenSleep(bool allowed) = 0;
  /// The height in pixels that the on-screen keyboard covers; 0 while there is none.
  virtual int GetKeyboardHeight() const = 0;
};

inline Device& GetDevice() { return GetService<Device>(); }

}  // namespace GantryEngine
