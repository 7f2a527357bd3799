#pragma once

#include <string>

#include "engine/panels/Panels.h"
#include "engine/scene/Log.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Covers the screen with the errors that were logged since it was last cleared, on development servers only.
/// It stands in the scene "Dev", and is disabled while it has nothing to show.
class ErrorsConsole final : public Component, public PanelOwner {
public:
  static void Describe(Class<ErrorsConsole>& c);

  void OnCreate() override;
  void OnPanel(Panels& panels) override;
  bool PanelOnTop() const override { return true; }

private:
  void OnLog(LogLevel level, const std::string& message);

  Subscription listening;
  std::string logText;
  Vector2 scrollPosition;
};

}  // namespace Game
