// The rules of the pointer, on recorded movements of fingers.

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/input/EventTrigger.h"
#include "tests/engine/ui/input/TouchStage.h"

using namespace GantryEngine;

namespace {

using enum PointerEventKind;

class PointerTest : public testing::Test {
protected:
  /// Writes down what a node hears.
  void Listen(const RectTransform& rect, std::initializer_list<PointerEventKind> kinds) {
    const auto trigger = rect.GetNode().AddComponent<EventTrigger>();
    for (const PointerEventKind kind : kinds)
      trigger->AddListener(kind, [this, kind, name = rect.GetNode().GetName()](PointerEvent&) {
        heard += (heard.empty() ? "" : ", ") + name + " " + Solvane::EnumText(kind);
      });
  }
  void ExpectHears(const std::string& recording, const std::string& expected) {
    heard.clear();
    stage.Play(recording);
    EXPECT_EQ(heard, expected) << recording;
  }

  std::string heard;  // also what ends with the stage
  TouchStage stage;
};

TEST_F(PointerTest, PressesAndClicks) {
  Listen(stage.Add("Floor", {0, 0, 1080, 1920}), {PointerClick});
  RectTransform& button = stage.Add("Button", {100, 100, 200, 100});
  Listen(button, {PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick});
  stage.Add("Label", {150, 120, 100, 60}, &button);

  const struct {
    const char* recording;
    const char* expected;
  } cases[] = {
      {"press 200 150, wait, release, wait",
       "Button PointerEnter, Button PointerDown, Button PointerUp, Button PointerClick, Button PointerExit"},
      {"press 110 110, move 200 150, release, wait",  // from the edge onto the label: all one button
       "Button PointerEnter, Button PointerDown, Button PointerUp, Button PointerClick, Button PointerExit"},
      {"press 200 150, move 200 400, move 200 150, release, wait",  // out and back
       "Button PointerEnter, Button PointerDown, Button PointerExit, Button PointerEnter, Button PointerUp, "
       "Button PointerClick, Button PointerExit"},
      {"press 200 150, move 200 400, release, wait",  // released outside
       "Button PointerEnter, Button PointerDown, Button PointerExit, Button PointerUp"},
      {"press 200 400, move 200 150, release, wait", "Button PointerEnter, Button PointerExit"},
      {"press 200 400, release, wait", "Floor PointerClick"},
  };
  for (const auto& [recording, expected] : cases) ExpectHears(recording, expected);
}

TEST_F(PointerTest, DragsGoToTheNearestHandler) {
  RectTransform& list = stage.Add("List", {0, 0, 1080, 1920});
  Listen(list, {InitializePotentialDrag, BeginDrag, Drag, EndDrag});
  Listen(stage.Add("Row", {100, 100, 200, 100}, &list), {PointerDown, PointerUp, PointerClick});
  Listen(stage.Add("Knob", {500, 100, 50, 50}, &list),
         {PointerDown, PointerUp, PointerClick, BeginDrag, EndDrag});
  stage.events->pixelDragThreshold = 20;

  // Up to the threshold it stays a press.
  ExpectHears("press 200 150, move 200 170, release",
              "Row PointerDown, List InitializePotentialDrag, Row PointerUp, Row PointerClick");
  // Beyond, the row is let go of, and gets no click though the finger comes back.
  ExpectHears("press 200 150, move 200 171, wait, move 200 150, release",
              "Row PointerDown, List InitializePotentialDrag, Row PointerUp, List BeginDrag, List Drag, List "
              "Drag, List EndDrag");
  // What is dragged itself stays pressed, and clicked when the finger is over it in the end.
  ExpectHears("press 520 120, move 520 400, move 520 130, release",
              "Knob PointerDown, Knob BeginDrag, Knob PointerUp, Knob PointerClick, Knob EndDrag");
}

// A card follows the finger, shrinks to nothing on its way to the battlefield, and jumps back into the hand
// as soon as it hears of the release.
TEST_F(PointerTest, CardsAreDroppedOrPutBack) {
  constexpr Vector2 rest{500, 100};
  Listen(stage.Add("Battlefield", {0, 400, 1080, 1500}), {PointerUp, PointerClick});
  RectTransform& card = stage.Add("Card", {rest.x - 50, rest.y - 50, 100, 100});
  Listen(card, {PointerExit, PointerDown, PointerUp, PointerClick, BeginDrag, EndDrag});
  const auto moves = card.GetNode().GetComponent<EventTrigger>();
  moves->AddListener(Drag, [&](PointerEvent& event) {
    card.SetPosition(stage.GetWorldPoint(event.position));
    card.SetLocalScale(Vector3::one * (event.position.y < 400 ? 1 : 0));
  });
  moves->AddListener(PointerUp, [&](PointerEvent& event) {
    card.SetPosition(stage.GetWorldPoint(event.position));
    card.SetLocalScale(Vector3::one);
  });

  ExpectHears("press 500 100, move 500 300, move 500 900, release",
              "Card PointerDown, Card BeginDrag, Card PointerUp, Card EndDrag");
  stage.Play("wait");
  card.SetPosition(stage.GetWorldPoint(rest));
  // A card that passes below another finger is not that one's, too, however long that has rested.
  ExpectHears("press 500 100, press2 500 300, move 500 300, wait, move 500 900, release",
              "Card PointerDown, Card BeginDrag, Card PointerUp, Card EndDrag");
  stage.Play("release2, wait, wait, wait");
  card.SetPosition(stage.GetWorldPoint(rest));
  stage.Play("press2 500 300, rest");
  ExpectHears("press 500 100, wait, move 500 300, rest, move2 500 350, release2, wait",
              "Card PointerDown, Card BeginDrag");
  stage.Play("release, wait");
  card.SetPosition(stage.GetWorldPoint(rest));
  ExpectHears(
      "press 500 100, move 500 900, move 520 130, release, wait",
      "Card PointerDown, Card BeginDrag, Card PointerUp, Card PointerClick, Card EndDrag, Card PointerExit");
}

TEST_F(PointerTest, NoTapIsLost) {
  Listen(stage.Add("Left", {100, 100, 200, 100}), {PointerDown, PointerClick});
  Listen(stage.Add("Right", {500, 100, 200, 100}), {PointerDown, PointerClick});
  Listen(stage.Add("Card", {800, 100, 200, 100}), {PointerDown, EndDrag});

  // Two taps within one slow frame.
  for (const float x : {200.0F, 600.0F})
    for (const auto kind : {WindowEvent::Kind::PointerDown, WindowEvent::Kind::PointerUp})
      stage.window.events.push_back({.kind = kind, .touch = true, .position = {x, 150}});
  ExpectHears("wait, wait, wait, wait",
              "Left PointerDown, Left PointerClick, Right PointerDown, Right PointerClick");

  // Two thumbs, the second of which is down before the first is up.
  ExpectHears("press 200 150, press2 600 150, wait, release, release2, wait",
              "Left PointerDown, Left PointerClick, Right PointerDown, Right PointerClick");
  // Nor is one while the other thumb creeps over a card.
  stage.Play("press2 900 150, rest, press 200 150, release, wait");
  ExpectHears(
      "move2 900 156, rest 0.1, move2 900 162, rest 0.1, move2 900 168, rest 0.1, move2 900 174, rest 0.1, "
      "move2 900 180, rest 0.1, press 200 150, move2 900 186, release, release2, wait",
      "Left PointerDown, Left PointerClick");
  // A thumb that has rested clicks nothing.
  stage.Play("press 200 150, rest");
  ExpectHears("press2 600 150, wait, release2, release", "Right PointerDown, Right PointerClick");
  // Nor do presses that the background ends.
  stage.Play("press 200 150, press2 600 150");
  for (const auto kind : {WindowEvent::Kind::Pause, WindowEvent::Kind::Resume})
    stage.window.events.push_back({.kind = kind});
  ExpectHears("wait", "");
  EXPECT_FALSE(GetInput().GetPointer().held);
  ExpectHears("release", "");
  // Nothing disturbs a drag.
  ExpectHears("press 900 150, move 900 400, press2 600 150, release2, move 900 500, release",
              "Card PointerDown, Card EndDrag");
}

TEST_F(PointerTest, FingersTakeTurns) {
  RectTransform& list = stage.Add("List", {0, 0, 1080, 1920});
  Listen(list, {BeginDrag, EndDrag});
  Listen(stage.Add("Row", {800, 100, 200, 100}, &list), {PointerClick});
  RectTransform& floor = stage.Add("Floor", {0, 1000, 1080, 920});  // takes no drag
  Listen(floor, {PointerClick});
  for (const auto& [name, x] : {std::pair("Left", 100.0F), std::pair("Right", 500.0F)})
    Listen(stage.Add(name, {x, 100, 200, 100}), {PointerClick, BeginDrag, EndDrag});

  const struct {
    const char* recording;
    const char* expected;
  } cases[] = {
      // Each comes down before the other has let go. What it drags is where it came down.
      {"press 200 150, move 200 900, press2 600 150, move2 600 400, release, wait, move2 600 900, wait, "
       "press 200 150, release2, move 200 900, release, wait",
       "Left BeginDrag, Left EndDrag, Right BeginDrag, Right EndDrag, Left BeginDrag, Left EndDrag"},
      // A whole drag is made up for.
      {"press 200 150, move 200 900, press2 600 150, move2 600 900, release2, rest 0.5, release, wait, wait",
       "Left BeginDrag, Left EndDrag, Right BeginDrag, Right EndDrag"},
      // The second is the first to drag; the first then still can, but not click.
      {"press 200 150, press2 600 150, move2 600 900, wait, wait, release2, move 200 900, wait, release",
       "Right BeginDrag, Right EndDrag, Left BeginDrag, Left EndDrag"},
      {"press 200 150, press2 600 150, move2 600 900, wait, wait, release2, release, wait",
       "Right BeginDrag, Right EndDrag"},
      // A thumb that only rests does nothing, though it trembles, or slides where there is nothing to drag.
      {"press 200 150, move 200 900, press2 600 150, rest, release, move2 600 155, wait, release2, wait",
       "Left BeginDrag, Left EndDrag"},
      {"press2 900 1500, move2 900 1550, rest, press 200 150, wait, move 200 900, move2 900 1600, release, "
       "press 200 150, release, release2, wait",
       "Left BeginDrag, Left EndDrag, Left PointerClick"},
      {"press2 900 1500, rest, press 200 150, wait, release, move2 600 150, wait, move2 600 400, release2",
       "Left PointerClick"},
      {"press2 600 150, rest, press 200 150, release, rest 0.1, move2 600 156, rest 0.1, move2 600 162, "
       "rest 0.1, move2 600 168, wait, release2",
       "Left PointerClick"},
      // Two on one list are like one.
      {"press 900 500, press2 900 600, move 900 700, move2 900 800, wait, release, move2 900 900, release2, "
       "wait",
       "List BeginDrag, List EndDrag"},
      // One may tap what is in it, once it has lain still for a while.
      {"press 900 500, move 900 700, rest, press2 900 150, release2, wait, release, wait",
       "List BeginDrag, List EndDrag, Row PointerClick"},
      {"press 900 500, move 900 700, rest 0.1, press2 900 150, release2, wait, release, wait",
       "List BeginDrag, List EndDrag"},
      {"press 900 500, move 900 700, press2 900 150, release2, wait, release, wait",
       "List BeginDrag, List EndDrag"},
      // The one that rests there neither holds the list when the other lets go,
      {"press2 900 500, rest, press 900 600, move 900 700, rest, rest, release, wait, "
       "press 200 150, release, release2",
       "List BeginDrag, List EndDrag, Left PointerClick"},
      {"press 900 500, move 900 700, press2 900 600, release, rest, press 200 150, release, release2",
       "List BeginDrag, List EndDrag, Left PointerClick"},
      // nor ends the drag when it lifts first.
      {"press 900 500, move 900 700, rest, press2 900 600, wait, release2, wait, move 900 800, release",
       "List BeginDrag, List EndDrag"},
      // nor when it slips. Whoever began the drag may hold it, though the other one drags for a while.
      {"press2 900 500, rest, press 900 600, move 900 700, move2 900 508, release, press 200 150, release, "
       "release2",
       "List BeginDrag, List EndDrag, Left PointerClick"},
      {"press 900 500, move 900 700, press2 900 600, rest, move2 900 650, rest, rest, move 900 800, release, "
       "release2",
       "List BeginDrag, List EndDrag"},
      // It ends when the one that moves it lifts, or rests after the other has lifted.
      {"press 900 500, move 900 700, rest, press2 900 600, move2 900 800, wait, release2, wait, "
       "move 900 900, wait, release",
       "List BeginDrag, List EndDrag, List BeginDrag, List EndDrag"},
      {"press 900 500, move 900 700, press2 900 600, move2 900 800, release, rest, wait, "
       "move2 900 900, wait, release2",
       "List BeginDrag, List EndDrag, List BeginDrag, List EndDrag"},
      // However slow, a finger takes it up again after the other has tapped something.
      {"press 900 500, move 900 520, rest 0.1, move 900 525, press2 200 150, release2, rest 0.1, "
       "move 900 530, rest 0.1, move 900 535, rest 0.1, move 900 540, wait, release",
       "List BeginDrag, List EndDrag, Left PointerClick, List BeginDrag, List EndDrag"},
      // One that rests there doesn't make up for its way once more when the other lifts.
      {"press 900 500, move 900 700, rest 0.2, press2 900 600, move2 900 700, release2, wait, wait, release",
       "List BeginDrag, List EndDrag"},
      {"press 900 500, press2 900 600, move 900 700, move2 900 800, rest 0.2, move 900 900, release, wait, "
       "wait, release2",
       "List BeginDrag, List EndDrag"},
      // A press whose release is lost clicks nothing.
      {"press 200 150, rest, press 600 150, release", "Right PointerClick"},
      {"press 200 150, press2 600 150, press2 900 500, release2, release", "Left PointerClick"},
  };
  for (const auto& [recording, expected] : cases)
    ExpectHears(std::string(recording) + ", wait, wait, wait, wait", expected);

  // A thumb that has slid over a popup doesn't drag what appears when that closes.
  stage.Play("press2 900 1500, rest, press 200 150, release, move2 900 1550, wait, wait");
  floor.GetNode().SetActive(false);
  ExpectHears("wait, press 200 150, release, release2, wait", "Left PointerClick");
}

// How long, and how far.
TEST_F(PointerTest, FingersMakeRoomInTime) {
  for (const auto& [name, x] : {std::pair("Left", 100.0F), std::pair("Right", 500.0F)})
    Listen(stage.Add(name, {x, 100, 200, 100}), {PointerClick, BeginDrag, EndDrag});
  RectTransform& card = stage.Add("Card", {800, 100, 200, 100});
  Listen(card, {EndDrag});
  card.GetNode().GetComponent<EventTrigger>()->AddListener(
      Drag, [](PointerEvent& event) { event.used = event.position.y > 500; });  // it would be dropped there

  const struct {
    const char* recording;
    const char* expected;
  } cases[] = {
      // One that presses makes room for a tap after 0.3 s,
      {"press 200 150, rest 0.26, press2 600 150, release2, release",
       "Left PointerClick, Right PointerClick"},
      {"press 200 150, rest 0.28, press2 600 150, release2, release", "Right PointerClick"},
      // and for a press after 0.6 s.
      {"press 200 150, rest 0.54, press2 600 150, wait, release, release2",
       "Left PointerClick, Right PointerClick"},
      {"press 200 150, rest 0.58, press2 600 150, wait, release, release2", "Right PointerClick"},
      {"press 200 150, press2 600 150, rest, wait, release2, release", "Right PointerClick"},
      // One that drags does once it has gone less than 10 pixels in 0.1 s,
      {"press 200 150, move 200 300, rest 0.05, press2 600 150, release2, wait, release",
       "Left BeginDrag, Left EndDrag"},
      {"press 200 150, move 200 300, rest 0.08, press2 600 150, release2, wait, release",
       "Left BeginDrag, Left EndDrag, Right PointerClick"},
      {"press 200 150, move 200 300, rest, move 200 310, press2 600 150, release2, wait, release",
       "Left BeginDrag, Left EndDrag"},
      {"press 200 150, move 200 300, rest, move 200 309, press2 600 150, release2, wait, release",
       "Left BeginDrag, Left EndDrag, Right PointerClick"},
      {"press 200 150, move 200 300, rest, press2 600 150, move2 600 300, wait, release2, release",
       "Left BeginDrag, Left EndDrag, Right BeginDrag, Right EndDrag"},
      // unless it would drop something.
      {"press 900 150, move 900 300, rest, press2 600 150, release2, wait, release",
       "Card EndDrag, Right PointerClick"},
      {"press 900 150, move 900 900, rest, press2 600 150, release2, wait, release", "Card EndDrag"},
      // A tap that outlasts the drag is shorter than 0.3 s.
      {"press 900 150, move 900 900, press2 600 150, rest 0.25, release, release2",
       "Card EndDrag, Right PointerClick"},
      {"press 900 150, move 900 900, press2 600 150, rest 0.28, release, release2", "Card EndDrag"},
      {"press 900 150, move 900 900, press2 600 150, release, rest 0.3, release2", "Card EndDrag"},
      {"press 900 150, move 900 900, press2 600 150, release, press 200 150, release2, rest 0.25, release",
       "Card EndDrag, Left PointerClick, Right PointerClick"},
      // A drag is made up for within 0.6 s, or as long as it lasts.
      {"press 900 150, move 900 900, press2 600 150, move2 600 900, release2, rest 0.55, release",
       "Card EndDrag, Right BeginDrag, Right EndDrag"},
      {"press 900 150, move 900 900, press2 600 150, move2 600 900, release2, rest 0.6, release",
       "Card EndDrag"},
      {"press 900 150, move 900 900, press2 600 150, move2 600 900, rest 3, release, wait, release2",
       "Card EndDrag, Right BeginDrag, Right EndDrag"},
      // One that has come back is no tap.
      {"press 900 150, move 900 900, press2 600 150, move2 600 900, rest 0.3, move2 600 150, release, "
       "release2",
       "Card EndDrag"},
  };
  for (const auto& [recording, expected] : cases)
    ExpectHears(std::string(recording) + ", wait, wait, wait, wait", expected);

  const auto lift = [this](int finger, Vector2 place) {
    stage.window.events.push_back(
        {.kind = WindowEvent::Kind::PointerUp, .pointer = finger, .touch = true, .position = place});
  };
  stage.Play("press 900 150, move 900 900, press2 600 150");
  lift(1, {600, 150}), lift(0, {900, 900});  // in one frame
  ExpectHears("wait, wait, wait", "Card EndDrag, Right PointerClick");
  // A tap that ends in a slow frame is as short as any other.
  stage.Play("press 200 150, press2 600 150, release2");
  lift(0, {200, 150});
  ExpectHears("rest 0.4, wait, wait", "Left PointerClick, Right PointerClick");
  // Nor is a drag older for that.
  stage.Play("press 900 150, move 900 900, press2 600 150, move2 600 900, release2, rest 0.3");
  lift(0, {900, 900});
  ExpectHears("rest 0.2, rest 0.2, wait, wait", "Card EndDrag, Right BeginDrag, Right EndDrag");
}

TEST_F(PointerTest, ADragThatHadToWaitIsMadeUpForUntilItsFingerLifts) {
  RectTransform& list = stage.Add("List", {0, 0, 1080, 1920});
  Listen(list, {BeginDrag, EndDrag});
  Listen(stage.Add("Price", {500, 100, 200, 100}, &list), {PointerClick});
  Listen(stage.Add("Left", {100, 100, 200, 100}), {BeginDrag, EndDrag});
  Listen(stage.Add("Right", {800, 100, 200, 100}), {BeginDrag, EndDrag});

  // It ends where the finger is, however soon.
  for (const char* end : {"release2", "wait, release2", "wait, wait, release2"}) {
    stage.Play("press 200 150, move 200 900, press2 900 150, move2 900 900, release, wait");
    stage.Play(end);
    EXPECT_EQ(GetInput().GetPointer().position, (Vector2{900, 900})) << end;
    stage.Play("wait, wait");
  }
  // A short one is no tap either,
  ExpectHears("press 900 500, move 900 700, press2 600 150, release, move2 600 164, release2, wait, wait",
              "List BeginDrag, List EndDrag, List BeginDrag, List EndDrag");
  // nor does it lose its turn to the next drag.
  ExpectHears(
      "press 200 150, move 200 900, press2 900 150, move2 900 168, release, press 200 150, "
      "move 200 900, wait, wait",
      "Left BeginDrag, Left EndDrag, Right BeginDrag");
  ExpectHears("release2, wait, wait, release, wait", "Right EndDrag, Left BeginDrag, Left EndDrag");
}

TEST_F(PointerTest, ASlowFingerGoesOnWithTheDragThatAnotherHolds) {
  Listen(stage.Add("List", {0, 0, 1080, 1920}), {BeginDrag, EndDrag});
  stage.events->pixelDragThreshold = 15;
  // First it only slips.
  ExpectHears(
      "press2 900 500, move2 900 700, press 600 500, rest, move 600 512, wait, move 600 500, rest, "
      "move 600 520, wait",
      "List BeginDrag");
  ExpectHears("rest, move 600 530, rest, move 600 540, rest, move 600 550", "");
  EXPECT_EQ(GetInput().GetPointer().position.y, 730);
  stage.Play("move2 900 720, move 600 570, wait");  // now the other one slips
  EXPECT_EQ(GetInput().GetPointer().position.y, 750);
}

TEST_F(PointerTest, AFingerThatHadToWaitActsOnWhatItCameDownOn) {
  RectTransform& opener = stage.Add("Opener", {100, 100, 200, 100});
  Listen(opener, {PointerClick, EndDrag});
  Listen(stage.Add("Button", {500, 100, 200, 100}), {PointerDown, PointerClick, EndDrag});
  RectTransform& popup = stage.Add("Popup", {0, 0, 1080, 1920});
  Listen(popup, {PointerDown, PointerClick});
  popup.GetNode().SetActive(false);
  opener.GetNode().GetComponent<EventTrigger>()->AddListener(
      PointerClick, [&popup](PointerEvent&) { popup.GetNode().SetActive(true); });
  ExpectHears("press 200 150, press2 600 150, release, wait, release2, wait, wait", "Opener PointerClick");
  popup.GetNode().SetActive(false);
  stage.Play("press 900 900, wait, press2 600 150, release2");
  popup.GetNode().SetActive(true);  // by itself, while the tap waits for the finger that rests
  ExpectHears("rest, wait, release, wait", "");
  popup.GetNode().SetActive(false);
  stage.Play("press 200 150, move 200 450, press2 600 150, move2 600 170, release2");
  popup.GetNode().SetActive(true);  // a drag that waits doesn't tap it away
  ExpectHears("release, wait, wait, wait", "Opener EndDrag, Button PointerDown, Button EndDrag");
  popup.GetNode().SetActive(false);
  // One that only rests drags nothing behind it.
  ExpectHears("press2 600 150, rest, press 200 150, release, wait, move2 600 400, wait, release2, wait",
              "Button PointerDown, Opener PointerClick");
}

TEST_F(PointerTest, SwitchedOffItLetsGoOfEverything) {
  RectTransform& list = stage.Add("List", {0, 0, 1080, 1920});
  Listen(list, {BeginDrag, EndDrag});
  Listen(stage.Add("Row", {100, 100, 200, 100}, &list), {PointerEnter, PointerExit, PointerDown, PointerUp});
  ExpectHears("press 200 150", "Row PointerEnter, Row PointerDown");
  heard.clear();
  stage.events->SetEnabled(false);
  EXPECT_EQ(heard, "Row PointerUp, Row PointerExit");
  stage.events->SetEnabled(true);
  ExpectHears("move 900 900, release, wait", "");

  ExpectHears("press 900 900, move 900 500", "List BeginDrag");
  heard.clear();
  stage.events->SetEnabled(false);
  EXPECT_EQ(heard, "List EndDrag");
  stage.events->SetEnabled(true);
  const std::string tapped = "Row PointerEnter, Row PointerDown, Row PointerUp, Row PointerExit";
  ExpectHears("move 900 400, rest, press2 200 150, wait, release2, wait, release", tapped);
  ExpectHears("press 200 150, release, wait", tapped);
}

TEST_F(PointerTest, AMouseHoversWhileNoFingerIsDown) {
  for (const auto& [name, x] : {std::pair("Left", 100.0F), std::pair("Right", 500.0F)})
    Listen(stage.Add(name, {x, 100, 200, 100}), {PointerEnter, PointerExit, PointerClick});
  const auto use = [this](WindowEvent::Kind kind, int button = 0) {
    stage.window.events.push_back({.kind = kind, .pointer = button, .position = {600, 150}});
    stage.Play("wait, wait");
  };
  use(WindowEvent::Kind::PointerMove);
  for (const int button : {0, -1})
    use(WindowEvent::Kind::PointerDown, button), use(WindowEvent::Kind::PointerUp, button);
  EXPECT_EQ(heard, "Right PointerEnter, Right PointerClick");
  ExpectHears("press 200 150", "Right PointerExit, Left PointerEnter");
  use(WindowEvent::Kind::PointerMove);
  ExpectHears("release, wait, move 600 150", "Left PointerClick, Left PointerExit");
}

TEST_F(PointerTest, WhatLiesOnTopCounts) {
  RectTransform& low = stage.Add("Low", {0, 0, 300, 300});
  Listen(low, {PointerDown, PointerUp, PointerClick});
  const auto above = stage.AddCanvas("Above", 5);
  RectTransform& cover = stage.Add("Cover", {0, 0, 300, 300}, &above->GetTransform());
  Listen(cover, {PointerDown, PointerClick});
  ExpectHears("press 100 100, release", "Cover PointerDown, Cover PointerClick");

  // Covered between press and release: the press ends, but is no click.
  cover.GetNode().SetActive(false);
  ExpectHears("rest, press 100 100", "Low PointerDown");
  cover.GetNode().SetActive(true);
  ExpectHears("release", "Low PointerUp");

  const auto group = cover.GetNode().AddComponent<CanvasGroup>();
  group->interactable = false;
  ExpectHears("press 100 100, release", "");  // silent, but in the way
  group->blocksPointer = false;
  ExpectHears("press 100 100, release", "Low PointerDown, Low PointerUp, Low PointerClick");
  group->interactable = group->blocksPointer = true;
  above->SetEnabled(false);
  ExpectHears("press 100 100", "Low PointerDown");
  low.GetNode().AddComponent<CanvasGroup>()->interactable = false;
  ExpectHears("release", "Low PointerUp");  // what began has to end
}

// As by the second half of a double click.
TEST_F(PointerTest, WhatATapHasLaidOpenGetsNoSecondOneAtOnce) {
  RectTransform& dock = stage.Add("Dock", {0, 0, 1080, 300});
  Listen(stage.Add("Card", {0, 0, 300, 300}, &dock),
         {PointerDown, PointerUp, PointerClick, BeginDrag, EndDrag});
  RectTransform& popup = stage.Add("Popup", {0, 0, 1080, 1920});
  RectTransform& close = stage.Add("Close", {0, 0, 300, 300}, &popup);
  Listen(close, {PointerClick});
  close.GetNode().GetComponent<EventTrigger>()->AddListener(
      PointerClick, [&popup](PointerEvent&) { popup.GetNode().SetActive(false); });

  const struct {
    const char* recording;  // after the tap that closes the popup
    const char* expected;
  } cases[] = {
      {"rest 0.3, press 100 100, release", ""},
      {"rest 0.4, press 100 100, release", "Card PointerDown, Card PointerUp, Card PointerClick"},
      // Whoever taps on gets through.
      {"rest 0.2, press 100 100, release, rest 0.2, press 100 100, release",
       "Card PointerDown, Card PointerUp, Card PointerClick"},
      // Another place was aimed at.
      {"press 120 100, release", "Card PointerDown, Card PointerUp, Card PointerClick"},
      {"press 100 100, move 100 500, release",
       "Card PointerDown, Card BeginDrag, Card PointerUp, Card EndDrag"},
  };
  for (const auto& [recording, expected] : cases) {
    popup.GetNode().SetActive(true);
    ExpectHears("rest, press 100 100, release", "Close PointerClick");
    ExpectHears(recording, expected);
  }

  // A switch is two buttons that take turns.
  Listen(stage.Add("On", {500, 0, 300, 300}, &dock), {PointerClick});
  RectTransform& off = stage.Add("Off", {500, 0, 300, 300}, &dock);
  Listen(off, {PointerClick});
  off.GetNode().GetComponent<EventTrigger>()->AddListener(
      PointerClick, [&off](PointerEvent&) { off.GetNode().SetActive(false); });
  ExpectHears("press 600 100, release, press 600 100, release", "Off PointerClick, On PointerClick");
}

}  // namespace
