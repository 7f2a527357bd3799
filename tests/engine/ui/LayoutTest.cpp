/*
 * Checks where layout groups put their children and how sizes travel up from texts and rows to the
 * groups around them. Tests build trees of rectangles with Add, let a frame or RebuildLayout
 * arrange them, and compare the result through Place, which measures from the parent's upper left
 * corner with y pointing down. Changes to a tree take effect at the next of these two steps, so
 * one of them has to come before the places are compared.
 */
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/ui/Layout.h"
#include "engine/ui/text/Text.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

// The rectangles need no canvas here: a frame arranges them as roots of their own.
class LayoutTest : public testing::Test {
protected:
  LayoutTest() {
    AddDrawing(host, std::make_unique<NullGraphicsDevice>());
    AddShippedResources(host);
  }

  static RectTransform& Add(Transform* parent, Vector2 size) {
    RectTransform& rect = RectTransform::Of(*SceneNode::Create("rect", parent));
    rect.SetOwnSize(size);
    return rect;
  }
  /// The rectangle in its parent's space, from the parent's upper left corner.
  static Rect Place(const RectTransform& rect) {
    // GetRect is relative to the rectangle's own pivot, so adding the local position moves it into
    // the parent's space. The vertical axis is turned over by measuring from the parent's upper
    // edge down to the child's, which makes the result independent of both pivots.
    const Rect shape = rect.GetRect();
    const Rect room = RectTransform::From(rect.GetParent())->GetRect();
    const Vector3 position = rect.GetLocalPosition();
    return {position.x + shape.x - room.x, room.GetYMax() - position.y - shape.GetYMax(), shape.width,
            shape.height};
  }

  Host host;
};

TEST_F(LayoutTest, RowsFollowTheirChildren) {
  RectTransform& row = Add(nullptr, {200, 50});
  const auto layout = row.GetNode().AddComponent<HorizontalLayout>();
  // In the order left, bottom, right, top. Between top 10 and bottom 0 there are 40 units, so a
  // child 20 high stands at 10 + (40 - 20) / 2 = 20 and one 10 high at 25.
  layout->padding = {5, 0, 15, 10};
  layout->spacing = 10;
  layout->alignment = Alignment::MiddleLeft;
  RectTransform& a = Add(&row, {20, 20});
  RectTransform& hidden = Add(&row, {20, 20});
  // Inactive children take neither room nor spacing: b starts at 5 + 20 + 10 = 35.
  hidden.GetNode().SetActive(false);
  RectTransform& b = Add(&row, {30, 10});
  // An unusual pivot must not shift the place that the layout gives.
  b.SetPivot({1, 0});
  host.RunFrame(0.1F);
  EXPECT_EQ(Place(a), (Rect{5, 20, 20, 20}));
  EXPECT_EQ(Place(b), (Rect{35, 25, 30, 10}));

  // Everything below counts: what is shown, added, destroyed, resized and moved among its siblings.
  hidden.GetNode().SetActive(true);
  a.SetOwnSize({40, 20});
  b.SetSiblingIndex(0);
  Destroy(&a.GetNode());
  RectTransform& weighted = Add(&row, {1, 10});
  // The order is now b, hidden, weighted. The last one starts at 45 + 20 + 10 = 75 and ends at the
  // right padding, 200 - 15 = 185, so it gets 110 instead of its own width of 1.
  weighted.GetNode().AddComponent<LayoutSize>()->weight = 1;
  host.RunFrame(0.1F);
  EXPECT_EQ(Place(b), (Rect{5, 25, 30, 10}));
  EXPECT_EQ(Place(hidden), (Rect{45, 20, 20, 20}));
  EXPECT_EQ(Place(weighted), (Rect{75, 25, 110, 10})) << "all the room that is left";

  Destroy(&b.GetNode());
  host.RunFrame(0.1F);
  EXPECT_EQ(Place(hidden).x, 5) << "the gap closes in the frame in which the node goes";
}

/// Fails, and counts how often it was asked.
class Broken final : public LayoutGroup {
public:
  float GetContentSize(Axis) override { return 0; }
  void Arrange(Axis) override {
    // Counted before the throw, so that failed calls show up as well.
    ++calls;
    throw Solvane::InvalidOperationException("broken");
  }
  int calls = 0;
};

TEST_F(LayoutTest, GroupsAreArrangedOnceAndFailAlone) {
  RectTransform& top = Add(nullptr, {200, 50});
  const auto broken = top.GetNode().AddComponent<Broken>();
  // Five groups inside the broken one need arranging, too. None of them may cause a further
  // attempt at their parent in the same frame, and the failure on the first axis ends the work on
  // it.
  for (int i = 0; i < 5; ++i) Add(&top, {20, 20}).GetNode().AddComponent<HorizontalLayout>();
  // A tree of its own, which has to be arranged although the other one fails.
  RectTransform& row = Add(nullptr, {200, 50});
  row.GetNode().AddComponent<HorizontalLayout>();
  RectTransform& child = Add(&row, {20, 20});
  host.RunFrame(0.1F);
  EXPECT_EQ(broken->calls, 1);
  EXPECT_EQ(Place(child), (Rect{0, 0, 20, 20}));
  child.SetOwnSize({40, 20});
  host.RunFrame(0.1F);
  EXPECT_EQ(Place(child), (Rect{0, 0, 40, 20})) << "later changes still count";
}

TEST_F(LayoutTest, SizesComeFromTextsThroughNestedGroups) {
  // A bubble of a given width, as high as its wrapped text and a row of two below.
  RectTransform& bubble = Add(nullptr, {300, 1});
  const auto column = bubble.GetNode().AddComponent<VerticalLayout>();
  column->stretches = true;
  column->padding = {10, 10, 10, 10};
  // The width stays at 300 and only the height follows the content. The label and the row do the
  // same, since the column stretches them to 300 - 2 * 10 = 280.
  bubble.GetNode().AddComponent<ContentSize>()->horizontal = false;
  RectTransform& label = Add(&bubble, {});
  const auto text = label.GetNode().AddComponent<Text>();
  label.GetNode().AddComponent<ContentSize>()->horizontal = false;
  RectTransform& row = Add(&bubble, {});
  row.GetNode().AddComponent<HorizontalLayout>();
  row.GetNode().AddComponent<ContentSize>()->horizontal = false;
  Add(&row, {20, 40});
  // The higher child decides the height of the row. The bubble is thus 10 + text + 60 + 10 high,
  // which is where line + 80 comes from.
  Add(&row, {20, 60});

  text->SetText("Short");
  // Arranges the tree at once, without a frame.
  GetCanvases().RebuildLayout(bubble);
  const float line = text->GetLineHeight();
  EXPECT_EQ(Place(label), (Rect{10, 10, 280, line}));
  EXPECT_FLOAT_EQ(bubble.GetSize().y, line + 80);
  text->SetText("Many words need more than one line");
  host.RunFrame(0.1F);
  EXPECT_FLOAT_EQ(label.GetSize().y, 3 * line);
  EXPECT_FLOAT_EQ(bubble.GetSize().y, 3 * line + 80);
  EXPECT_FLOAT_EQ(Place(row).y, 10 + 3 * line);

  const auto size = label.GetNode().GetComponent<ContentSize>();
  size->horizontal = true;
  size->maxWidth = 100;
  // Without this the column would go on setting the label's width. Now it comes from the text,
  // with maxWidth as the upper limit: the long text fills all 100, while a single letter stays
  // below.
  column->stretches = false;
  GetCanvases().RebuildLayout(bubble);
  EXPECT_EQ(label.GetSize().x, 100);
  text->SetText("I");
  GetCanvases().RebuildLayout(bubble);
  EXPECT_LT(label.GetSize().x, 100);
}

TEST_F(LayoutTest, GridsFillTheirRows) {
  RectTransform& grid = Add(nullptr, {230, 1});
  const auto layout = grid.GetNode().AddComponent<GridLayout>();
  // Cells are 100 by 100 whatever size the children had. Two fit into 230, as 2 * 100 + 10 = 210,
  // and the 20 left over are split by the centering, so the columns start at 10 and 120. Five
  // cells make three rows: 3 * 100 + 2 * 20 = 340.
  layout->spacing = {10, 20};
  layout->alignment = Alignment::UpperCenter;
  grid.GetNode().AddComponent<ContentSize>()->horizontal = false;
  std::vector<RectTransform*> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(&Add(&grid, {1, 1}));
  host.RunFrame(0.1F);
  EXPECT_EQ(grid.GetSize(), (Vector2{230, 340}));
  EXPECT_EQ(Place(*cells[1]), (Rect{120, 0, 100, 100}));
  // The last row holds a single cell, which stays in the first column instead of being centered by
  // itself.
  EXPECT_EQ(Place(*cells[4]), (Rect{10, 240, 100, 100}));
  // A fixed number of columns goes before what fits: three need 320 of the 230 units, and the
  // height still falls to two rows, 2 * 100 + 20.
  layout->columns = 3;
  GetCanvases().RebuildLayout(grid);
  EXPECT_EQ(grid.GetSize(), (Vector2{230, 220}));
}

}  // namespace
