#pragma once

// All canvases, and what has to happen before they are drawn. main and tests add it after the drawing
// service:
//
//   AddUI(host);

#include <vector>

#include "engine/math/Vector.h"
#include "engine/scene/Object.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

class Canvas;
class Font;
class Graphic;
class Host;
class RectTransform;
enum class Axis;

class Canvases {
public:
  /// The topmost graphic at a pixel of the window that takes the pointer, or none. Cameras of higher depth
  /// come first, then later siblings. Clipped parts and what a canvas group lets through take none.
  Ref<Graphic> GetGraphicAt(Vector2 pixel) const;

  /// Recomputes the layout of a rectangle and its descendants now, instead of at the end of the frame.
  void RebuildLayout(RectTransform& top);

  /// Screen pixels per canvas unit.
  float GetPixelsPerUnit() const;
  /// The default font, "Fonts/Text"; null when it is missing, which is logged.
  Font* GetDefaultFont();

private:
  friend class Canvas;
  friend class Graphic;
  friend class RectTransform;
  friend void AddUI(Host& host);

  /// Adapts everything to a display that has changed its size.
  void FitToDisplay();
  void UpdateLayouts();
  void BuildGraphics();

  std::vector<Ref<Canvas>> canvases;
  std::vector<Ref<Graphic>> outdatedGraphics;
  std::vector<Ref<RectTransform>> outdatedLayouts;
  bool arranging = false;  // a layout pass is running: its own changes invalidate nothing
  int displayWidth = 0, displayHeight = 0;
  Ref<Font> defaultFont;
  bool fontMissing = false;
};

inline Canvases& GetCanvases() { return GetService<Canvases>(); }

void AddUI(Host& host);

}  // namespace GantryEngine
