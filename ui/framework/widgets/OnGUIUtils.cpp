/*
 * Derives the sizes and styles of the developer panels from the current screen and draws
 * splitters, boxes and outlined labels with them. The style getters change copies of the skin's
 * styles, so the shared skin stays as it is. The exception is the scroll bar: its override writes
 * into the skin and keeps a saved copy, from which the reset restores it.
 */
#include "ui/framework/widgets/OnGUIUtils.h"

#include <optional>

#include "engine/drawing/Drawing.h"
#include "engine/scene/Statics.h"

namespace Game::OnGUIUtils {

using GantryEngine::GetPanels;

namespace {

/// The skin as it was before its scroll bar was widened.
std::optional<GantryEngine::PanelSkin> originalSkin;

int GetScreenWidth() { return GantryEngine::GetDrawing().GetDevice().GetWidth(); }
int GetScreenHeight() { return GantryEngine::GetDrawing().GetDevice().GetHeight(); }
// The division is between integers, so a width of 1000 gives 66.
float GetThumbWidth() { return float(GetScreenWidth() / 15); }

// The style is taken by value, so these changes do not reach the skin it came from.
PanelStyle WithText(PanelStyle style, Color color, Alignment anchor) {
  style.textColor = color;
  style.anchor = anchor;
  style.fontSize = GetFontSize();
  return style;
}

}  // namespace

Rect GetScreenRect() { return {0, 0, float(GetScreenWidth()), float(GetScreenHeight())}; }
int GetButtonHeight() { return GetScreenHeight() / 15; }
int GetVerticalSpaceHeight() { return GetScreenHeight() / 35; }
// Integer arithmetic rounds down: a height of 1080 gives 2152 / 100 = 21.
int GetFontSize() { return (2 * GetScreenHeight() - 8) / 100; }

PanelStyle GetLabelStyle(Color color, Alignment anchor) {
  PanelStyle style = WithText(GetPanels().skin.label, color, anchor);
  style.bold = true;
  return style;
}

PanelStyle GetTextFieldStyle(Color color, Alignment anchor) {
  return WithText(GetPanels().skin.textField, color, anchor);
}

PanelStyle GetButtonStyle() {
  PanelStyle style = GetPanels().skin.button;
  style.fontSize = GetFontSize();
  return style;
}

PanelStyle GetHorizontalSliderStyle() {
  // The slider borrows the look of the vertical scroll bar, as does its thumb below.
  return {.background = GetPanels().skin.verticalScrollbar.background,
          .fixedHeight = float(GetButtonHeight())};
}

PanelStyle GetHorizontalSliderThumbStyle() {
  return {.background = GetPanels().skin.verticalScrollbarThumb.background,
          .fixedWidth = GetThumbWidth(),
          .fixedHeight = float(GetButtonHeight())};
}

PanelStyle GetBoxStyle(Color color) {
  PanelStyle style = GetPanels().skin.box;
  style.background = color;
  return style;
}

void OverrideVerticalScrollbarStyle() {
  auto& skin = GetPanels().skin;
  GantryEngine::ResetWhenHostEnds([] { originalSkin.reset(); });
  // Saved only once, because a repeated override would otherwise store the widened bar as the
  // original.
  if (!originalSkin) originalSkin = skin;
  skin.verticalScrollbar.fixedWidth = skin.verticalScrollbarThumb.fixedWidth = GetThumbWidth();
}

void ResetVerticalScrollbarStyle() {
  if (!originalSkin) return;
  // Only the two scroll bar styles are put back, so other changes to the skin survive.
  GetPanels().skin.verticalScrollbar = originalSkin->verticalScrollbar;
  GetPanels().skin.verticalScrollbarThumb = originalSkin->verticalScrollbarThumb;
}

void DrawSplitter() { GetPanels().Box(GetPanels().skin.box, {.height = 1}); }

void DrawBox(Rect rect, Color color) { GetPanels().Box(rect, GetBoxStyle(color)); }

void DrawLabel(const std::string& text, Color color, Alignment anchor) {
  const Rect screen = GetScreenRect();
  const auto draw = [&](float x, float y, Color ink) {
    // The inset of 2 leaves room for the outline: on a screen 1920 wide, the copy at x = 2 spans 4
    // to 1920.
    GetPanels().Label({2 + x, 2 + y, screen.width - 4, screen.height - 4}, text, GetLabelStyle(ink, anchor));
  };
  // Eight black copies around the centre form the outline; the coloured text must come last to lie
  // on top of them.
  for (const float x : {-2.0F, 0.0F, 2.0F})
    for (const float y : {-2.0F, 0.0F, 2.0F})
      if (x != 0 || y != 0) draw(x, y, {0, 0, 0, 1});
  draw(0, 0, color);
}

}  // namespace Game::OnGUIUtils
