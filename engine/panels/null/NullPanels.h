#pragma once

#include <vector>

#include "engine/panels/Panels.h"

namespace GantryEngine {

/// Writes down what the panels show, and does what a test wants the player to do.
class NullPanels final : public Panels {
public:
  /// The texts of the last pass: a row's controls together, all others one by one.
  std::vector<std::vector<std::string>> rows;

  /// Presses the button with this text in the next pass, or a later one of them.
  void Press(std::string text, int which = 0) { pressed = {std::move(text), which}; }
  /// Replaces the text of the field that shows it, in the next pass.
  void Enter(std::string shown, std::string replacement) {
    entered = {std::move(shown), std::move(replacement)};
  }

  void BeginArea(Rect) override {}
  void EndArea() override {}
  void BeginRow() override {
    if (depth++ == 0) rows.emplace_back();
  }
  void EndRow() override { --depth; }
  void BeginColumn(PanelSize) override {}
  void EndColumn() override {}
  Vector2 BeginScroll(Vector2 position) override { return position; }
  void EndScroll() override {}

  void Space(float) override {}
  void FlexibleSpace() override {}
  void Label(const std::string& text, const PanelStyle&, PanelSize) override { Write(text); }
  bool Button(const std::string& text, const PanelStyle&, PanelSize) override {
    Write(text);
    return text == pressed.text && pressed.which-- == 0 && enabled;
  }
  std::string TextField(const std::string& text, const PanelStyle&, PanelSize, int,
                        std::string_view) override {
    Write(text);
    return text == entered.shown && enabled ? entered.replacement : text;
  }
  std::string TextArea(const std::string& text, const PanelStyle& style, PanelSize size) override {
    return TextField(text, style, size, 0, {});
  }
  void Box(const PanelStyle&, PanelSize) override {}
  void Label(Rect, const std::string& text, const PanelStyle&) override { Write(text); }
  void Box(Rect, const PanelStyle&) override {}

private:
  void Write(const std::string& text) {
    if (depth == 0) rows.emplace_back();
    rows.back().push_back(text);
  }

  void Begin() override { rows.clear(); }
  void EndOwner() override { depth = 0; }
  void End() override {
    pressed = {};
    entered = {};
  }

  struct {
    std::string text;
    int which = -1;
  } pressed;
  struct {
    std::string shown, replacement;
  } entered;
  int depth = 0;
};

}  // namespace GantryEngine
