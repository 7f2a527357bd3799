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
class Graphic;
class Host;
class RectTransform;

class Canvases {
public:
  /// The topmost graphic at a pixel of the window that takes the pointer, or none. Cameras of higher depth
  /// come first, then later siblings. Clipped parts and what a canvas group lets through take none.
  Ref<Graphic> GetGraphicAt(Vector2 pixel) const;

  /// Brings a rectangle that arranges its children or follows its content, and all below it, up to date now
  /// instead of at the end of the frame.
  void RebuildLayout(RectTransform& top);

private:
  friend class Canvas;
  friend class Graphic;
  friend class RectTransform;

  std::vector<Canvas*> canvases;
  std::vector<Ref<Graphic>> changed;  // whose meshes have to be built
};

inline Canvases& GetCanvases() { return GetService<Canvases>(); }

void AddUI(Host& host);

}  // namespace GantryEngine
