#pragma once

// Panels for developers and testers, drawn anew in every frame by the components that have one:
//
//   class ErrorsConsole : public Component, public PanelOwner {
//     void OnPanel(Panels& panels) override {
//       panels.BeginArea({4, 4, width, height});
//       if (panels.Button("Clear Log", panels.skin.button)) log.clear();
//       panels.EndArea();
//     }
//   };
//
// Inside an area controls stand below each other over its full width, inside a row beside each other. There,
// what has no width of its own shares the space that is left, unless a flexible space takes it.
//
// imgui/ draws them, null/ writes the rows down for tests and presses buttons. Rectangles count from the
// upper left of the screen, in pixels.

#include <string>
#include <string_view>
#include <vector>

#include "engine/panels/PanelStyle.h"
#include "engine/scene/Component.h"
#include "engine/scene/Service.h"
#include "engine/window/WindowEvent.h"

namespace GantryEngine {

class Host;
class Panels;

/// Implemented by components that draw a developer panel. It is called once a frame while they are active and
/// enabled.
class PanelOwner {
public:
  PanelOwner();
  PanelOwner(const PanelOwner&) = delete;
  PanelOwner& operator=(const PanelOwner&) = delete;

  virtual void OnPanel(Panels& panels) = 0;
  /// Whether the panel covers the others; among the rest, the one made later does.
  virtual bool PanelOnTop() const { return false; }

protected:
  virtual ~PanelOwner();
};

/// A control's own size in pixels; 0 leaves it to the layout.
struct PanelSize {
  float width = 0, height = 0;
};

/// A control as the last pass has placed it.
struct PanelControl {
  enum class Kind { Label, Button, Field };

  Kind kind;
  std::string text;
  Ref<Component> owner;
  int row = 0;  // the same number for controls that stand side by side
  bool enabled = true;
  Rect place;
  Rect view;  // the area or scroll view around it, outside of which it is not seen
};

class Panels {
public:
  virtual ~Panels() = default;

  PanelSkin skin;
  /// While it is false, controls are drawn but don't react.
  bool enabled = true;

  virtual void BeginArea(Rect place) = 0;
  virtual void EndArea() = 0;
  virtual void BeginRow() = 0;
  virtual void EndRow() = 0;
  virtual void BeginColumn(PanelSize size = {}) = 0;
  virtual void EndColumn() = 0;
  /// Begins a scroll view in the remaining height, and returns its scroll position.
  virtual Vector2 BeginScroll(Vector2 position) = 0;
  virtual void EndScroll() = 0;

  virtual void Space(float pixels) = 0;
  virtual void FlexibleSpace() = 0;
  virtual void Label(const std::string& text, const PanelStyle& style, PanelSize size = {}) = 0;
  /// Draws a button; true in the pass in which it is clicked.
  virtual bool Button(const std::string& text, const PanelStyle& style, PanelSize size = {}) = 0;
  /// Draws a text field and returns the edited text. A non-empty `allowed` lists the characters that can be
  /// typed.
  virtual std::string TextField(const std::string& text, const PanelStyle& style, PanelSize size = {},
                                int maxLength = 1000, std::string_view allowed = {}) = 0;
  /// Draws a text field of several lines.
  virtual std::string TextArea(const std::string& text, const PanelStyle& style, PanelSize size = {}) = 0;
  virtual void Box(const PanelStyle& style, PanelSize size = {}) = 0;

  // Controls at a fixed place, inside or outside an area.
  virtual void Label(Rect place, const std::string& text, const PanelStyle& style) = 0;
  virtual void Box(Rect place, const PanelStyle& style) = 0;

  /// Offers an input event to the panels before the frame's pass. True when they consume it.
  virtual bool Take(const WindowEvent& /*event*/) { return false; }

  /// Draws the panels of all owners.
  void Draw();
  /// The controls of the last pass that no other area covers, for tools that operate a panel. Only a backend
  /// that lays controls out has any.
  const std::vector<PanelControl>& GetControls() const { return controls; }

protected:
  virtual void Begin() = 0;
  /// Closes what an owner left open.
  virtual void EndOwner() = 0;
  virtual void End() = 0;

  std::vector<PanelControl> controls;

private:
  bool shown = false;  // something, in the last pass
};

inline Panels& GetPanels() { return GetService<Panels>(); }

/// Adds the panel service to a host and its frames.
Panels& AddPanels(Host& host, std::unique_ptr<Panels> panels);

}  // namespace GantryEngine
