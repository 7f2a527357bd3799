/*
 * Computes the sizes and places of children in rows, columns and grids. Components enter
 * themselves in the parts of their rectangle while enabled, and that is where groups look them up.
 * Arrange works on one axis at a time: it gets the children that take part, compares the room
 * inside the padding with what GetContentSize asks for, sets sizes where needed and hands each
 * child to PlaceChild. Widths have to be settled before heights, since a grid derives its rows
 * from its width.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

// --- Where the layout finds them ---

namespace {

using Parts = RectTransform::Parts;

// InvalidateLayout ignores a rectangle that has no group or content size and no group above it.
// When a part is added the second call may be the one that counts, when it is removed the first.
template <class P>
void Enter(RectTransform& rect, P Parts::*part, P value) {
  // Both before and after, so that the group above hears of it either way.
  rect.InvalidateLayout();
  rect.parts.*part = value;
  rect.InvalidateLayout();
}

}  // namespace

void ContentSize::OnEnable() { Enter(GetRectTransform(), &Parts::contentSize, {this}); }
void ContentSize::OnDisable() { Enter(GetRectTransform(), &Parts::contentSize, {}); }
void LayoutSize::OnEnable() { Enter(GetRectTransform(), &Parts::layoutSize, {this}); }
void LayoutSize::OnDisable() { Enter(GetRectTransform(), &Parts::layoutSize, {}); }
void LayoutGroup::OnEnable() { Enter(GetRectTransform(), &Parts::layout, {this}); }
void LayoutGroup::OnDisable() { Enter(GetRectTransform(), &Parts::layout, {}); }

// --- What all groups share ---

std::vector<RectTransform*> LayoutGroup::GetPlacedChildren() const {
  std::vector<RectTransform*> placed;
  for (Transform* child : GetTransform().GetChildren()) {
    RectTransform* rect = RectTransform::From(child);
    // What will be gone when the frame is drawn takes no room any more.
    if (rect == nullptr || !child->GetNode().Active() || child->GetNode().MarkedForDestruction()) continue;
    if (const LayoutSize* layoutSize = rect->parts.layoutSize.Get();
        layoutSize != nullptr && layoutSize->ignored)
      continue;
    placed.push_back(rect);
  }
  return placed;
}

float LayoutGroup::GetPadding(Axis axis) const {
  return axis == Axis::Horizontal ? padding.x + padding.z : padding.y + padding.w;
}

float LayoutGroup::GetRoom(Axis axis) const {
  // Negative when the padding is larger than the rectangle.
  return Along(axis, GetRectTransform().GetSize()) - GetPadding(axis);
}

float LayoutGroup::GetPart(Axis axis) const {
  return axis == Axis::Horizontal ? HorizontalPart(alignment) : VerticalPart(alignment);
}

// Reads the child's size, so that has to be set first. Distances run right from the left padding,
// but down from the top one, as y grows upwards. With the top at 50, a padding of 10 and a child
// 40 high with its pivot in the middle, y is 50 - 10 - 20 = 20, and the child reaches from 0 to
// 40.
void LayoutGroup::PlaceChild(RectTransform& child, Axis axis, float distance) const {
  const Rect room = GetRectTransform().GetRect();
  Vector3 position = child.GetLocalPosition();
  if (axis == Axis::Horizontal)
    position.x = room.x + padding.x + distance + child.GetPivot().x * child.GetSize().x;
  else
    position.y = room.GetYMax() - padding.w - distance - (1 - child.GetPivot().y) * child.GetSize().y;
  child.SetLocalPosition(position);
}

// --- Rows and columns ---

namespace {

float GetWeight(const RectTransform& child) {
  const LayoutSize* layoutSize = child.parts.layoutSize.Get();
  return layoutSize == nullptr ? 0 : layoutSize->weight;
}

}  // namespace

// Weighted children count only with their spacing, since they take what is left over. Children of
// 50 and 30 and a weighted one, 10 apart, ask for 2 * 10 + 80 = 100. Across the direction,
// stretched children count nothing, because their size comes from the group.
float LinearLayout::GetContentSize(Axis axis) {
  const auto children = GetPlacedChildren();
  float size = 0;
  if (axis == direction) {
    // The maximum keeps the unsigned count from wrapping below zero when there are no children.
    size = spacing * float(std::max<std::size_t>(children.size(), 1) - 1);
    for (const RectTransform* child : children)
      if (GetWeight(*child) == 0) size += Along(axis, child->GetSize());
  } else if (!stretches) {
    for (const RectTransform* child : children) size = std::max(size, Along(axis, child->GetSize()));
  }
  return size + GetPadding(axis);
}

void LinearLayout::Arrange(Axis axis) {
  const auto children = GetPlacedChildren();
  const float room = GetRoom(axis);
  if (axis != direction) {
    for (RectTransform* child : children) {
      if (stretches) child->SetSize(axis, room);
      PlaceChild(*child, axis, (room - Along(axis, child->GetSize())) * GetPart(axis));
    }
    return;
  }

  float weights = 0;
  for (const RectTransform* child : children) weights += GetWeight(*child);
  // Below zero when the children do not fit. Without weights it stays so, and an alignment part of
  // 0.5 lets them stick out equally on both sides.
  float left = room - (GetContentSize(axis) - GetPadding(axis));
  if (weights > 0) {
    // In an overfull row weighted children shrink to nothing instead of getting a negative size.
    // Of 100 left over, weights 1 and 3 get 25 and 75.
    left = std::max(left, 0.0F);
    for (RectTransform* child : children)
      if (const float weight = GetWeight(*child); weight > 0) child->SetSize(axis, left * weight / weights);
    // The weighted children have used up the space, so alignment has nothing to shift.
    left = 0;
  }
  float distance = left * GetPart(axis);
  for (RectTransform* child : children) {
    PlaceChild(*child, axis, distance);
    distance += Along(axis, child->GetSize()) + spacing;
  }
}

// --- Grids ---

int GridLayout::GetColumns() const {
  if (columns > 0) return columns;
  // The last column needs no spacing after it, so one spacing is added to the room: 320 wide with
  // cells of 100 and gaps of 10 gives 330 / 110 = 3 columns. The small addition keeps a quotient
  // just under a whole number from losing a column.
  const float step = cellSize.x + spacing.x;
  return step <= 0 ? 1
                   : std::max(1, int(std::floor((GetRoom(Axis::Horizontal) + spacing.x) / step + 0.001F)));
}

float GridLayout::GetContentSize(Axis axis) {
  const int count = int(GetPlacedChildren().size());
  const int inRow = std::min(GetColumns(), count);
  // Rows are rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3. An empty grid has no cells,
  // which also avoids dividing by zero.
  const int cells = axis == Axis::Horizontal ? inRow : inRow == 0 ? 0 : (count + inRow - 1) / inRow;
  return float(cells) * Along(axis, cellSize) + float(std::max(cells - 1, 0)) * Along(axis, spacing) +
         GetPadding(axis);
}

void GridLayout::Arrange(Axis axis) {
  const int inRow = GetColumns();
  // The grid is aligned as one block, so a last row that is not full starts at the same left edge
  // as the others.
  const float left = GetRoom(axis) - (GetContentSize(axis) - GetPadding(axis));
  int index = 0;
  for (RectTransform* child : GetPlacedChildren()) {
    const int cell = axis == Axis::Horizontal ? index % inRow : index / inRow;
    child->SetSize(axis, Along(axis, cellSize));
    PlaceChild(*child, axis,
               left * GetPart(axis) + float(cell) * (Along(axis, cellSize) + Along(axis, spacing)));
    ++index;
  }
}

// --- In templates ---

void ContentSize::Describe(Class<ContentSize>& c) {
  c.Name("GantryEngine.ContentSize").Extends<Component>();
  c.Field<&ContentSize::horizontal>("horizontal").Field<&ContentSize::vertical>("vertical");
  c.Field<&ContentSize::maxWidth>("maxWidth");
}

void LayoutSize::Describe(Class<LayoutSize>& c) {
  c.Name("GantryEngine.LayoutSize").Extends<Component>();
  c.Field<&LayoutSize::ignored>("ignored").Field<&LayoutSize::weight>("weight");
}

void LayoutGroup::Describe(Class<LayoutGroup>& c) {
  c.Name("GantryEngine.LayoutGroup").Extends<Component>();
  c.Field<&LayoutGroup::padding>("padding").Field<&LayoutGroup::alignment>("alignment");
}

// The direction is not offered to templates; the constructors of the two subclasses fix it.
void LinearLayout::Describe(Class<LinearLayout>& c) {
  c.Name("GantryEngine.LinearLayout").Extends<LayoutGroup>();
  c.Field<&LinearLayout::spacing>("spacing").Field<&LinearLayout::stretches>("stretches");
}

void HorizontalLayout::Describe(Class<HorizontalLayout>& c) {
  c.Name("GantryEngine.HorizontalLayout").Extends<LinearLayout>();
}

void VerticalLayout::Describe(Class<VerticalLayout>& c) {
  c.Name("GantryEngine.VerticalLayout").Extends<LinearLayout>();
}

void GridLayout::Describe(Class<GridLayout>& c) {
  c.Name("GantryEngine.GridLayout").Extends<LayoutGroup>();
  c.Field<&GridLayout::cellSize>("cellSize").Field<&GridLayout::spacing>("spacing");
  c.Field<&GridLayout::columns>("columns");
}

}  // namespace GantryEngine
