/*
 * Sends fingers and wheel turns to two nested scroll views, a list that moves up and down inside
 * pages that move sideways, and checks which of them moves, how far and how fast. The tests mostly
 * measure movement: GetWay compares the present offsets with those of its previous call, so a call
 * before a gesture sets the starting point. Offsets are counted between centres, and a normalized
 * position of 1 is the upper or right end.
 */
#include "engine/ui/input/EventTrigger.h"
#include "engine/ui/widgets/ScrollView.h"
#include "tests/engine/ui/input/TouchStage.h"

using namespace GantryEngine;

namespace {

/// Three pages side by side; on the first one stands a list that is longer than the display.
class ScrollViewTest : public testing::Test {
protected:
  ScrollViewTest() {
    RectTransform& pagesView = stage.Add("Pages", {0, 0, 1080, 1920});
    RectTransform& row = stage.Add("Row of pages", {0, 0, 3240, 1920}, &pagesView);
    RectTransform& listView = stage.Add("List", {0, 0, 1080, 1920}, &row);
    pages = pagesView.GetNode().AddComponent<ScrollView>();
    pages->content = &row;
    pages->horizontal = true;
    pages->vertical = false;
    list = listView.GetNode().AddComponent<ScrollView>();
    // 4000 units of rows in a view of 1920 leave 2080 to scroll. Starting at -2080, their upper
    // edge meets that of the view, so the list begins at its upper end.
    list->content = &stage.Add("Rows", {0, -2080, 1080, 4000}, &listView);
    stage.Play("wait");
  }

  /// How far page and list have moved since the last call.
  Vector2 GetWay() {
    // x comes from the pages and y from the list, so a single vector tells which of the two has
    // moved.
    const Vector2 place{pages->content->GetOffset().x, list->content->GetOffset().y};
    return place - std::exchange(last, place);
  }
  void Wait(float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) stage.Play("wait");
  }

  TouchStage stage;
  Ref<ScrollView> pages, list;
  Vector2 last;
};

TEST_F(ScrollViewTest, DragsAcrossGoToTheOuterOne) {
  GetWay();
  // The first 5 units are too few for a drag. The next move makes it one, and the way counts from
  // 505: 705 - 505 = 200.
  stage.Play("press 500 500, move 500 505, move 510 605, move 700 705");
  EXPECT_NEAR(GetWay().y, 200, 0.01F) << "from where the press became a drag";
  stage.Play("wait, wait, wait, wait, release");
  EXPECT_EQ(list->GetVelocity().y, 0) << "the finger had come to rest";
  GetWay();
  // The move that starts the drag goes 100 sideways and 40 up, so the pages take it. They keep it
  // when the finger then climbs 360: the way is 295 - 495 = -200, and the list stays.
  stage.Play("press 500 500, move 495 505, move 395 545, move 295 905");
  EXPECT_EQ(GetWay(), (Vector2{-200, 0}));
}

TEST_F(ScrollViewTest, GlidesOnAndComesToRest) {
  GetWay();
  // 50 units a frame at 60 frames a second are 3000 a second. The finger itself accounts for 100
  // of the way, the rest is the first frame of gliding.
  stage.Play("press 500 500, move 500 550, move 500 600, release");
  EXPECT_NEAR(list->GetVelocity().y, 3000, 300) << "50 units a frame";
  EXPECT_GT(GetWay().y, 140) << "it goes on in the frame of the release";
  stage.Play("wait");
  EXPECT_NEAR(GetWay().y, 48, 4);
  stage.Play("press 500 500, release");
  EXPECT_EQ(list->GetVelocity().y, 0) << "a touch stops it";
  // A single move of 80 units in one frame: 80 * 60 = 4800.
  stage.Play("press 500 500, move 500 580, release");
  EXPECT_NEAR(list->GetVelocity().y, 4800, 200) << "the shortest flick";
  Wait(5);
  EXPECT_EQ(list->GetVelocity().y, 0);
}

TEST_F(ScrollViewTest, ATapThatStopsItClicksNothing) {
  int clicks = 0;
  const auto rows = list->content->GetNode().AddComponent<EventTrigger>();
  // Marks the press as used, which must not cost the rows their click.
  rows->AddListener(PointerEventKind::PointerDown, [](PointerEvent& event) { event.used = true; });
  rows->AddListener(PointerEventKind::PointerClick, [&](PointerEvent&) { ++clicks; });
  // Resets the count as it reads it, so each call tells only of its own tap.
  const auto clicksOfATap = [&] {
    stage.Play("press 500 500, release");
    return std::exchange(clicks, 0);
  };
  EXPECT_EQ(clicksOfATap(), 1) << "whatever a handler of the press says";
  stage.Play("press 500 500, move 500 550, move 500 600, release, wait");
  EXPECT_EQ(clicksOfATap(), 0);
  EXPECT_EQ(clicksOfATap(), 1);

  stage.Play("press 500 500, move 500 550, move 500 600, release");
  Wait(2.5);
  EXPECT_NE(list->GetVelocity().y, 0);
  EXPECT_EQ(clicksOfATap(), 1) << "it only creeps, and looks at rest";
}

TEST_F(ScrollViewTest, ComesBackFromBeyondItsEnds) {
  GetWay();
  stage.Play("press 500 1500, move 500 1400, move 500 500");
  const float pulled = GetWay().y;
  EXPECT_LT(pulled, -200);
  EXPECT_GT(pulled, -700) << "less far than the finger went";
  // Caught on its way back, it stays where it is.
  stage.Play("release, wait, press 500 500");
  // Read after the press has caught the list. The finger then moves 11 units, so a larger change
  // would mean that the list had jumped.
  const float caught = list->content->GetOffset().y;
  stage.Play("move 500 511");
  EXPECT_NEAR(list->content->GetOffset().y, caught, 11);
  stage.Play("release");
  Wait(1);
  EXPECT_FLOAT_EQ(list->GetNormalizedPosition(Axis::Vertical), 1);

  // Flung against the other end.
  stage.Play("press 500 100, move 500 500, move 500 900, release");
  Wait(3);
  EXPECT_FLOAT_EQ(list->GetNormalizedPosition(Axis::Vertical), 0);
}

TEST_F(ScrollViewTest, TheMouseWheelMovesItUpToItsEnds) {
  // The pointer is moved over the list first, since the wheel goes to what lies under it.
  const auto turn = [this](float notches, float sideways = 0) {
    using enum WindowEvent::Kind;
    GetWay();
    stage.window.events.push_back({.kind = PointerMove, .position = {500, 500}});
    stage.window.events.push_back({.kind = Scroll, .scroll = {sideways, notches}});
    stage.Play("wait");
    return GetWay().y;
  };
  EXPECT_NEAR(turn(1), 0, 0.01F) << "it stands at the upper end";
  EXPECT_NEAR(turn(-1), 100, 0.01F);
  EXPECT_NEAR(turn(2), -100, 0.01F);
  // A hundred notches would be 10000 units, but the list stands at its upper end and has only 2080
  // to go.
  EXPECT_NEAR(turn(-100), 2080, 0.01F);

  // A gliding list stops, but not for a wheel that is tilted.
  stage.Play("press 500 900, move 500 850, move 500 800, release");
  // The tilted wheel leaves the list gliding down by nearly 50 units in this frame. The upright
  // notch after it stops the glide and adds exactly its own 100.
  EXPECT_LT(turn(0, 1), -40);
  EXPECT_NEAR(turn(-1), 100, 0.01F);
  EXPECT_EQ(list->GetVelocity().y, 0);
  // A dragged one stays in the hand.
  stage.Play("press 500 500, move 500 480, move 500 460");
  EXPECT_EQ(turn(-1), 0);
  stage.Play("release");
  Wait(3);

  // One that springs back neither goes farther out nor jumps to its end.
  list->SetNormalizedPosition(Axis::Vertical, 1);
  stage.Play("press 500 1500, move 500 1400, move 500 500, wait, wait, wait, wait, release");
  // The content hangs below its upper end and is on its way up. A notch outwards adds nothing to
  // that small step, and a notch inwards adds its 100 to it.
  EXPECT_NEAR(turn(1), 10, 9) << "it only goes on springing back";
  EXPECT_NEAR(turn(-1), 110, 9);
  Wait(2);
  EXPECT_FLOAT_EQ(list->GetNormalizedPosition(Axis::Vertical), 1);

  // What fits stays where it is.
  list->content->SetSize(Axis::Vertical, 300);
  Wait(2);
  for (const float notches : {-1.0F, 1.0F}) EXPECT_NEAR(turn(notches), 0, 0.01F);

  list->SetEnabled(false);  // so that the wheel reaches the row below it
  const float place = pages->content->GetOffset().x;
  turn(-1);
  // The pages can't move vertically, so they turn the notch into a step sideways.
  EXPECT_NEAR(pages->content->GetOffset().x, place - 100, 0.01F);
}

TEST_F(ScrollViewTest, IsMovedByCode) {
  // The row is 3240 wide in a view of 1080, so 2160 can be scrolled: position 0.1 gives 1080 - 216
  // = 864, and position 1 gives -1080. The position must come back exactly as it was set, also
  // after a frame.
  for (const float position : {0.1F, 1 / 3.0F, 0.7F, 1.0F}) {
    pages->SetNormalizedPosition(Axis::Horizontal, position);
    EXPECT_EQ(pages->GetNormalizedPosition(Axis::Horizontal), position);
    EXPECT_NEAR(pages->content->GetOffset().x, 1080 - position * 2160, 0.01F);
    stage.Play("wait");
    EXPECT_EQ(pages->GetNormalizedPosition(Axis::Horizontal), position);
  }
  pages->content->SetOffset({});
  EXPECT_FLOAT_EQ(pages->GetNormalizedPosition(Axis::Horizontal), 0.5F);

  // What fits stands at the upper end.
  list->content->SetSize(Axis::Vertical, 300);
  Wait(2);
  // The centre of the content stands half a view less half its own height above the middle: 960 -
  // 150 = 810.
  EXPECT_NEAR(list->content->GetOffset().y, 810, 0.1F);
  EXPECT_EQ(list->GetNormalizedPosition(Axis::Vertical), 1);
}

}  // namespace
