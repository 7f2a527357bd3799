#pragma once

// Sizes and styles that scale the developer panels to the screen. All sizes are pixels. Call these from a
// panel owner's OnPanel.

#include <string>

#include "engine/panels/Panels.h"

namespace Game::OnGUIUtils {

using GantryEngine::Alignment;
using GantryEngine::Color;
using GantryEngine::PanelStyle;
using GantryEngine::Rect;

/// The whole screen, as panels measure it.
Rect GetScreenRect();
/// The height of a row of controls.
int GetButtonHeight();
/// The gap between rows.
int GetVerticalSpaceHeight();
int GetFontSize();

/// The skin's label style, in bold.
PanelStyle GetLabelStyle(Color color, Alignment anchor);
PanelStyle GetTextFieldStyle(Color color, Alignment anchor);
PanelStyle GetButtonStyle();
/// A horizontal slider's track, one row high.
PanelStyle GetHorizontalSliderStyle();
/// A horizontal slider's thumb, large enough for a finger.
PanelStyle GetHorizontalSliderThumbStyle();
PanelStyle GetBoxStyle(Color color);

/// Widens the skin's scroll bar for a finger, until ResetVerticalScrollbarStyle in the same pass.
void OverrideVerticalScrollbarStyle();
/// Gives the skin its own scroll bar back.
void ResetVerticalScrollbarStyle();

/// Draws a line, one pixel high, over the full width of the layout.
void DrawSplitter();
/// Fills a rectangle with a colour.
void DrawBox(Rect rect, Color color);
/// Draws a text with a black outline, placed within the whole screen by its anchor.
void DrawLabel(const std::string& text, Color color = GantryEngine::WHITE,
               Alignment anchor = Alignment::UpperLeft);
inline void DrawLabel(const std::string& text, Alignment anchor) {
  DrawLabel(text, GantryEngine::WHITE, anchor);
}

}  // namespace Game::OnGUIUtils
