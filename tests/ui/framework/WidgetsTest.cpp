/*
 * Drives buttons, listeners, lists and fades on a headless screen with a simulated finger and a
 * stepped clock. Handlers that a test attaches append words to `heard`, and the test compares the
 * whole list, so an extra event fails it as surely as a lost one.
 */
#include "tests/ui/framework/Probes.h"
#include "ui/framework/widgets/AnimationEventHandler.h"
#include "ui/framework/widgets/GantryUIUtils.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Solvane {
namespace {

class WidgetsTest : public ProbeTest {
protected:
  WidgetsTest() { Step(); }

  // `controls` is read from `screen`, so the two must stay in this order. Both are set before the
  // constructor's body steps the first frame.
  const Ref<UIScreen> screen = ui->ShowScreen("Controls", UIScreenShowMode::ClosePrevious);
  UIInteractablesContainer& controls = *screen->GetInteractables();
};

TEST_F(WidgetsTest, ListenersReportHoldsAndDragsUntilAScriptSwitchesThemOff) {
  const auto click = controls.GetClickListener("Ace");
  const auto drag = controls.GetDragListener("Ace");
  click->onTapAndHold.Add(ui.Get(), [&] { heard.push_back("hold"); });
  click->onPointerClick.Add(ui.Get(), [&](PointerEvent&) { heard.push_back("click"); });
  Press({540, 960});
  Pass(2.5);
  Release();
  Press({540, 960});
  Move({540, 100});
  EXPECT_TRUE(drag->Dragging());
  Release();
  // Long enough for a hold left running by the dragged touch to report itself as a second "hold".
  Pass(1.5);
  controls.SetAllInteractable(false);
  Tap({540, 960});
  EXPECT_EQ(heard, (Lines{"hold", "click"}));
  controls.SetClickListenerVisible("Ace", false);
  EXPECT_FALSE(click->GetNode().Active());
  // Refreshed while "Ace" is hidden: the listener must still be found by name to be shown again.
  controls.Refresh();
  controls.SetClickListenerVisible("Ace", true);
  EXPECT_TRUE(click->GetNode().Active());
}

TEST_F(WidgetsTest, AHoldEndsWithTheTouchAlsoUnderALock) {
  const auto click = controls.GetClickListener("Ace");
  click->onTapAndHold.Add(ui.Get(), [&] { heard.push_back("hold"); });
  for (const auto set : {&UIInteractablesContainer::SetClickListenerInteractable,
                         &UIInteractablesContainer::SetClickListenerVisible}) {
    Press({540, 960});
    (controls.*set)("Ace", false);
    // The finger lifts while the listener is locked or hidden. A hold that missed this would
    // report during the wait after unlocking.
    Release();
    Step();
    (controls.*set)("Ace", true);
    Pass(1.5);
    EXPECT_TRUE(click->Pressing()) << "The release was not heard";
  }
  EXPECT_EQ(heard, Lines{});
}

TEST_F(WidgetsTest, AToggleReportsOnlyThePlayersClicks) {
  const auto toggle = screen->GetNode().GetComponentBelow<UIDoubleButtonToggle>();
  toggle->onValueChanged.Add(ui.Get(), [&](bool on) { heard.push_back(on ? "on" : "off"); });
  // The node named after the current state is the one shown, so a tap on "off" reports "on" and
  // the next tap, on "on", reports "off". ForceValue adds no third word.
  Tap(*toggle, "off");
  Tap(*toggle, "on");
  toggle->ForceValue(true);
  EXPECT_EQ(heard, (Lines{"on", "off"}));
  EXPECT_TRUE(NodeAt(*toggle, "on").Active() && !NodeAt(*toggle, "off").Active());
}

TEST_F(WidgetsTest, AListKeepsRowsAddedBeforeItWokeAndNamesTheirButtons) {
  const auto list = NodeAt(*screen, "Panel/List").GetComponent<NumberList>();
  const auto rows = [&] {
    Step();
    std::string names;
    for (const Transform* row : list->container->GetChildren()) names += row->GetNode().GetName();
    return names;
  };
  screen->Hide();
  list->AddItem(1);
  screen->Show();
  EXPECT_EQ(rows(), "Row1");

  list->ShowWithItems({5, 6});
  controls.Refresh();
  EXPECT_TRUE(controls.GetButton("List.Play0")->GetTransform().IsChildOf(list->GetUIItem(5)->GetTransform()));
  // 5, 6 becomes 5, 7, 6 and then 7, 6. Rows 6 and 7 were both placed at index 1, and buttons are
  // not renumbered, hence two named List.Play1.
  list->InsertItem(7, 1);
  list->RemoveItem(5);
  EXPECT_EQ(rows(), "Row7Row6");
  controls.Refresh();
  EXPECT_EQ(logged, Lines{"Warning: Duplicate Button name 'List.Play1' [Panel/List/Row6/Play]"});
  list->Hide();
  EXPECT_EQ(rows(), "");
}

TEST_F(WidgetsTest, ScrollTargetsMoveTheContentAsLittleAsNeeded) {
  const auto scroll = SceneNode::Create("Scroll")->AddComponent<ScrollView>();
  scroll->GetRectTransform().SetOwnSize({100, 400});
  auto& content = RectTransform::Of(*SceneNode::Create("Content", &scroll->GetTransform()));
  auto& target = RectTransform::Of(*SceneNode::Create("Target", &content));
  // Each pair is the target's position and the expected scroll. The view spans -200 to 200 and the
  // numbers fit a target reaching 50 each way: 170 + 50 is 20 too high, -180 - 50 is 30 too low,
  // and 100 already fits.
  for (const Vector2 row : {Vector2{100, 0}, {170, -20}, {-180, 30}}) {
    target.SetLocalPosition({0, row.x, 0});
    EXPECT_NEAR(GantryUIUtils::GetScrollTargetVertical(*scroll, content, target).y, row.y, 1e-3);
  }
}

TEST_F(WidgetsTest, TheLastFadeOfAGroupWins) {
  const auto group = SceneNode::Create("Group")->AddComponent<CanvasGroup>();
  GantryUIUtils::SetCanvasGroupVisible(*group, false, 0.5F);
  Pass(0.2);
  EXPECT_TRUE(group->alpha < 1 && !group->blocksPointer);
  GantryUIUtils::SetCanvasGroupVisible(*group, true, 0);
  // Outlasts the 0.3 seconds left of the first fade, which would lower alpha again if it still
  // ran.
  Pass(0.5);
  EXPECT_EQ(group->alpha, 1);
}

TEST_F(WidgetsTest, AnAnimationEventRestartsTheFlash) {
  const auto handler = SceneNode::Create("Ship")->AddComponent<AnimationEventHandler>();
  handler->eventName = "show";
  handler->showHideTarget = SceneNode::Create("Flash");
  for (int i = 0; i < 2; ++i) {
    handler->HandleEvent("Show");
    // The checks fall at 0.4 and 0.8 seconds, the last at 1.0. A flash not restarted by the second
    // event would be gone by 0.8. The event matches although its case differs.
    Pass(0.4);
    EXPECT_TRUE(handler->showHideTarget->Active());
  }
  Pass(0.2);
  EXPECT_FALSE(handler->showHideTarget->Active());
}

}  // namespace
}  // namespace Solvane
