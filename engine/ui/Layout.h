#pragma once

// Rectangles that arrange their children or follow their content.
//
// A group takes its active children in their order, with the sizes that they have, and places them; it
// changes sizes only where it is told to. A node with ContentSize takes on the size of what it holds: a text,
// or a group with its children. Widths are settled first, for all nodes, then heights, which may depend on
// them.
//
// What changed is brought up to date before the frame is drawn, or at once by Canvases::RebuildLayout. That
// is also called by code which changes the fields below.

#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// Implemented by components with a preferred size, which ContentSize follows.
class LayoutContent {
public:
  virtual ~LayoutContent() = default;
  virtual float GetContentSize(Axis axis) = 0;
};

/// Gives its node the size of its content.
class ContentSize final : public RectComponent {
public:
  bool horizontal = true;
  bool vertical = true;
  /// The largest width, or 0 for no limit. A text with a smallest size shrinks to fit it.
  float maxWidth = 0;

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<ContentSize>& c);
};

/// How a child takes part in the group above it.
class LayoutSize final : public RectComponent {
public:
  /// Whether the layout group skips this child.
  bool ignored = false;
  /// The child's share of the space that the other children of a row or column leave.
  float weight = 0;

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<LayoutSize>& c);
};

class LayoutGroup : public RectComponent, public LayoutContent {
public:
  /// The padding: left, bottom, right, top.
  Vector4 padding;
  Alignment alignment = Alignment::UpperLeft;

  /// Places the children along one axis.
  virtual void Arrange(Axis axis) = 0;

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<LayoutGroup>& c);

protected:
  std::vector<RectTransform*> GetPlacedChildren() const;
  /// The size of the rectangle minus its padding.
  float GetRoom(Axis axis) const;
  float GetPadding(Axis axis) const;
  /// The alignment along an axis: the fraction of the spare space that lies before the children.
  float GetPart(Axis axis) const;
  /// Places a child at a distance from the left or top padding.
  void PlaceChild(RectTransform& child, Axis axis, float distance) const;
};

/// The base of rows and columns.
class LinearLayout : public LayoutGroup {
public:
  float spacing = 0;
  /// Makes the children as high as the row, or as wide as the column.
  bool stretches = false;

  float GetContentSize(Axis axis) override;
  void Arrange(Axis axis) override;
  static void Describe(Class<LinearLayout>& c);

protected:
  explicit LinearLayout(Axis direction) : direction(direction) {}

private:
  Axis direction;
};

class HorizontalLayout final : public LinearLayout {
public:
  HorizontalLayout() : LinearLayout(Axis::Horizontal) {}
  static void Describe(Class<HorizontalLayout>& c);
};

class VerticalLayout final : public LinearLayout {
public:
  VerticalLayout() : LinearLayout(Axis::Vertical) {}
  static void Describe(Class<VerticalLayout>& c);
};

/// Cells of one size, row by row from the top left.
class GridLayout final : public LayoutGroup {
public:
  Vector2 cellSize{100, 100};
  Vector2 spacing;
  /// The number of columns; 0 for as many as fit.
  int columns = 0;

  float GetContentSize(Axis axis) override;
  void Arrange(Axis axis) override;
  static void Describe(Class<GridLayout>& c);

private:
  int GetColumns() const;
};

}  // namespace GantryEngine
