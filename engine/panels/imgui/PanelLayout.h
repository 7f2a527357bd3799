#pragma once

#include <optional>
#include <vector>

#include "engine/panels/Panels.h"

namespace GantryEngine {

/// Finds places for the controls of an immediate-mode pass. How much a control gets depends on what follows
/// it, so each one takes the place that was worked out for it at the end of the pass before; a new one has
/// none yet and shows up one frame later.
class PanelLayout {
public:
  enum class Kind { Area, Row, Column, Scroll, Control, Space, Flexible };

  /// Places count from the upper left of the area or scroll view around them.
  std::optional<Rect> Add(Kind kind, PanelSize fixed, Vector2 natural = {});
  /// Opens a container for all that is added until Close.
  std::optional<Rect> Open(Kind kind, PanelSize fixed = {});
  void Close();
  /// Sets the natural size of the control that was added last.
  void SetNatural(Vector2 size) { items.back().natural = size; }
  /// The number of controls added in this pass.
  std::size_t GetCount() const { return items.size(); }
  /// The number of open containers.
  int GetDepth() const { return int(open.size()); }
  Kind GetInnermost() const { return items[open.back()].kind; }

  /// Ends a pass.
  void Finish();

  /// The width that scroll views reserve for their scrollbar.
  float scrollbarWidth = 0;

private:
  struct Item {
    Kind kind;
    PanelSize fixed;
    Vector2 natural;
    Rect place;
    std::vector<std::size_t> children;
  };

  void Measure(Item& item) const;
  void PlaceChildren(const Item& parent);

  std::vector<Item> items;     // of this pass, in its order
  std::vector<Item> previous;  // of the last one
  std::vector<std::size_t> open;
};

}  // namespace GantryEngine
