#pragma once

// Rectangles that arrange their children or follow their content.
//
// A group takes its active children in their order, with the sizes that they have, and places them; it
// changes sizes only where it is told to. A node with ContentSize takes on the size of what it holds: a text,
// a sprite, or a group with its children. Widths are settled first, for all nodes, then heights, which may
// depend on them.

#include "engine/scene/Component.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// What a rectangle can be sized after.
class LayoutContent {
public:
  virtual ~LayoutContent() = default;
  virtual float GetContentSize(Axis axis) = 0;
};

/// Gives its node the size of its content.
class ContentSize final : public Component {
public:
  bool horizontal = true;
  bool vertical = true;

  static void Describe(Class<ContentSize>& c);
};

/// How a child takes part in the group above it.
class LayoutElement final : public Component {
public:
  /// The group leaves it alone.
  bool ignored = false;
  /// Its share of the room that the children of a row or column leave.
  float weight = 0;

  static void Describe(Class<LayoutElement>& c);
};

class LayoutGroup : public Component, public LayoutContent {
public:
  /// Left, bottom, right, top.
  Vector4 padding;
  Alignment alignment = Alignment::UpperLeft;

  static void Describe(Class<LayoutGroup>& c);
};

/// The base of rows and columns.
class LinearLayout : public LayoutGroup {
public:
  float spacing = 0;
  /// Makes the children as high as a row, or as wide as a column.
  bool stretches = false;

  float GetContentSize(Axis axis) override;
  static void Describe(Class<LinearLayout>& c);
};

class HorizontalLayout final : public LinearLayout {
public:
  static void Describe(Class<HorizontalLayout>& c);
};

class VerticalLayout final : public LinearLayout {
public:
  static void Describe(Class<VerticalLayout>& c);
};

/// Cells of one size, row by row from the top left. It has as many columns as it is told to, or as fit.
class GridLayout final : public LayoutGroup {
public:
  Vector2 cellSize{100, 100};
  Vector2 spacing;
  int columns = 0;

  float GetContentSize(Axis axis) override;
  static void Describe(Class<GridLayout>& c);
};

}  // namespace GantryEngine
