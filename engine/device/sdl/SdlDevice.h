#pragma once

#include "engine/device/Device.h"

namespace GantryEngine {

/// The device that the program runs on. It is made after the window, whose graphics it asks, too.
class SdlDevice final : public Device {
public:
  SdlDevice();

  std::string GetClipboard() const override;
  void SetClipboard(const std::string& text) override;
  void OpenWebPage(const std::string& address) override;
  void Vibrate() override;
  void SetScreenSleep(bool allowed) override;
  int GetKeyboardHeight() const override;
};

}  // namespace GantryEngine
