#include "devtools/ErrorsConsole.h"

#include "devtools/cheats/CheatControls.h"
#include "engine/device/Device.h"
#include "engine/registry/Class.h"
#include "foundation/startup/VersionName.h"
#include "server/ServerUtils.h"

namespace Game {

void ErrorsConsole::Describe(Class<ErrorsConsole>& c) {
  c.Name("Game.Utils.ErrorsConsole").Extends<Component>();
}

void ErrorsConsole::OnCreate() {
  listening = GetLog().onMessage.Subscribe(
      Bound(this, [this](LogLevel level, const std::string& message) { OnLog(level, message); }));
  SetEnabled(false);
}

void ErrorsConsole::OnLog(LogLevel level, const std::string& message) {
  if (level < LogLevel::Error || GetDevice().facts.insideEditor) return;
  if (!GameServer::Server::IsAvailable() || !GameServer::ServerUtils::DevToolsEnabled()) return;
  GetNode().SetActive(true);
  logText += EnumText(level) + ": " + message + "\n";
  SetEnabled(true);
}

void ErrorsConsole::OnPanel(Panels& panels) {
  const Rect screen = OnGUIUtils::GetScreenRect();
  const Rect place{4, 4, screen.width - 8, screen.height - 8};
  // Only what is drawn inside an area covers the areas of other panels.
  panels.BeginArea(place);
  OnGUIUtils::DrawBox(place, WHITE);
  CheatMenu::Label("ERROR CONSOLE");
  if (CheatMenu::Button("Clear Log")) {
    logText.clear();
    SetEnabled(false);
  }
  OnGUIUtils::OverrideVerticalScrollbarStyle();
  scrollPosition = panels.BeginScroll(scrollPosition);
  panels.TextArea(logText, OnGUIUtils::GetLabelStyle({0, 0, 0, 1}, Alignment::UpperLeft));
  panels.EndScroll();
  OnGUIUtils::ResetVerticalScrollbarStyle();
  panels.EndArea();

  // An area of its own is drawn above the console's box. It covers no more than one line, since the controls
  // below an area don't react.
  const float lineHeight = float(OnGUIUtils::GetFontSize()) + 4;
  panels.BeginArea({0, screen.height - lineHeight, screen.width, lineHeight});
  OnGUIUtils::DrawLabel("v" + GetDevice().facts.applicationVersion + "." + VersionName::GetVersionName(),
                        Alignment::LowerRight);
  panels.EndArea();
}

}  // namespace Game
