/*
 * Answers the device calls from plain public fields, so that a test can set the clipboard or
 * keyboard height beforehand and look up the requests afterwards.
 */
#pragma once

#include <vector>

#include "engine/device/Device.h"

namespace GantryEngine {

/// A device that does nothing but remember what it was asked for.
class NullDevice final : public Device {
public:
  std::string GetClipboard() const override { return clipboard; }
  void SetClipboard(const std::string& text) override { clipboard = text; }
  void OpenWebPage(const std::string& address) override { openedWebPages.push_back(address); }
  void Vibrate() override { ++vibrations; }
  void SetScreenSleep(bool allowed) override { screenSleep = allowed; }
  int GetKeyboardHeight() const override { return keyboardHeight; }

  std::string clipboard;
  // One entry for each call, in calling order, repeated addresses included.
  std::vector<std::string> openedWebPages;
  int vibrations = 0;
  bool screenSleep = true;
  int keyboardHeight = 0;
};

}  // namespace GantryEngine
