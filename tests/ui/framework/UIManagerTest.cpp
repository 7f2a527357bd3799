/*
 * Drives the UI manager through its public calls and simulated input, then checks what stands on
 * which canvas, which elements are open and what was reported. The first tests take one rule at a
 * time: layering, covered screens, popup results, keys and touches, bad names and parameters, and
 * elements that close by themselves. Time advances in passes chosen to fall before or after an
 * intro, outro or delay, so their lengths matter. The last fixture acts from inside hooks, for
 * combinations of element, hook and action, and after each one compares the manager's lists with
 * the scene.
 */
#include "engine/ui/input/EventSystem.h"
#include "tests/ui/framework/Probes.h"

namespace Solvane {
namespace {

using enum UIScreenShowMode;
using UIManagerTest = ProbeTest;

TEST_F(UIManagerTest, LayersStackInOrderWithTheBlockerUnderTheHighestPopup) {
  ui->ShowScreen("Home", ClosePrevious);
  ui->ShowScreen("Shop", HidePrevious);
  ui->ShowPopup("Ask");
  const auto sure = ui->ShowPopup("Sure");
  ui->ShowPopup("Note");
  // Note is the highest popup but has no blocker of its own, so the blocker lies under Sure, the
  // highest one that wants it.
  EXPECT_EQ(DescribeCanvases(), "10: Home Shop | 11: Ask Blocker Sure Note");
  const Transform& popups = *sure->GetTransform().GetParent();
  EXPECT_EQ(popups.Find("Blocker")->GetNode().GetComponent<Image>()->GetColor(), (Color{0, 0, 0, 0.5F}));

  ui->ShowMessage("Hello");
  ui->ShowTooltip("Tip", {});
  ui->ShowTutorialWidget("Hand");
  ui->ShowScreen("Home", DisablePrevious);
  const auto chest = ui->ShowPopup("Chest");
  // The canvases under the full-screen Chest stand in parentheses. Chest's later panels get
  // canvases of their own because Model has its own camera. Tooltip, tutorial widget and message
  // keep their layer order above that, although the message was shown first.
  EXPECT_EQ(DescribeCanvases(),
            "(10: Home Shop) | (11: Home) | (12: Ask Sure Note) | 13: Blocker Chest | 15: Model | 16: Front "
            "| 17: Tip | 18: Hand | 19: Hello");

  chest->ForceClose();
  // Model and Front had been moved to other canvases; closing must bring them back under the
  // popup, so that they are destroyed with it.
  EXPECT_EQ(chest->GetTransform().GetChildren().size(), 3U);
  // Sure has no outro, so it is gone at once and the blocker drops to Ask.
  sure->Close();
  ui->ClearAllTooltip();
  ui->ClearAllTutorialWidgets();
  ui->ClearAllMessages();
  // ClosePrevious clears the whole stack of screens, not just the topmost.
  ui->ShowScreen("Shop", ClosePrevious);
  EXPECT_EQ(DescribeCanvases(), "10: Shop | 11: Blocker Ask Note");
  Pass(0.1);
  EXPECT_FALSE(chest);
  EXPECT_EQ(logged, Lines{});
}

TEST_F(UIManagerTest, AScreenRestoresThoseThatItCovered) {
  const auto home = ui->ShowScreen("Home", ClosePrevious);
  const auto shop = ui->ShowScreen("Shop", HidePrevious);
  const auto top = ui->ShowScreen("Controls", DisablePrevious);
  // Home was hidden by Shop, and Shop was merely disabled by Controls.
  EXPECT_FALSE(home->Visible() || shop->Interactable());
  // The three screens all match this type, and the one found is the lowest.
  EXPECT_EQ(ui->GetActiveScreen<UIScreen>().ValueOrDefault().Get(), home.Get());
  EXPECT_EQ(ui->GetActiveScreen("Shop").ValueOrDefault().Get(), shop.Get());
  // The buttons of a new screen are gathered once a frame has passed, so at this point the lookup
  // finds nothing.
  EXPECT_FALSE(home->GetInteractables()->GetButton("Ok"));
  Step();
  EXPECT_TRUE(home->GetInteractables()->GetButton("Ok")) << "though it was hidden in its first frame";

  top->Close();
  // Shop still covers Home, so closing Controls gives back the input of Shop and leaves Home
  // hidden.
  EXPECT_TRUE(shop->Interactable() && !home->Visible());
  shop->Close();
  EXPECT_TRUE(home->Visible() && home->Interactable());
}

TEST_F(UIManagerTest, APopupReportsItsFirstResultOnceAfterItsOutro) {
  ui->ShowScreen("Home", ClosePrevious);
  Record("OnButtonPress");
  const auto closes = ui->onClosePopup.Subscribe(
      [&](UIManager&, const ClosePopupEventArgs& closed) { heard.push_back("removed " + closed.popupName); });
  const auto report = OnResult(ui.Get(), [&](UIPopupResult result) { heard.push_back(EnumText(result)); });
  const auto popup = ui->ShowPopup("Ask", report);
  Pass(0.1);
  EXPECT_LT(popup->GetTransform().GetLocalScale().x, 0.5F) << "It grows";
  Pass(0.3);
  popup->GetInteractables()->Refresh();
  Tap(*popup, "Panel/Ok");
  // The popup is already closing, so neither this tap nor the No after it may change the result or
  // report again.
  Tap(*popup, "Panel/Ok");
  popup->ClosePopup(UIPopupResult::No);
  // The popup still counts as shown while its outro runs. The result and the removal are reported
  // after it.
  EXPECT_TRUE(ui->ShowingAnyPopup());
  Pass(0.15);
  EXPECT_LT(popup->GetTransform().GetLocalScale().x, 0.5F) << "It shrinks";
  Pass(0.25);
  EXPECT_EQ(heard, (Lines{"Ask", "Ok", "removed Ask"}));

  heard.clear();
  ui->ShowPopup("Sure", report);
  Press({10, 10});
  // Pausing the app cancels the held touch, so the press on the blocker must not turn into a click
  // when the app resumes.
  for (const auto kind : {WindowEvent::Kind::Pause, WindowEvent::Kind::Resume})
    window.events.push_back({.kind = kind});
  Step();
  EXPECT_EQ(heard, Lines{}) << "A touch that the system cancels is no tap";
  Tap({10, 10});
  EXPECT_EQ(heard, (Lines{"Cancel", "removed Sure"}));
  EXPECT_EQ(DescribeCanvases(), "10: Home");

  heard.clear();
  const auto price = ui->ShowPopup<PricePopup>("Price", PriceParameters(7), report);
  // PricePopup turns Cancel down, so no outro starts and nothing is reported, even after enough
  // time for one.
  price->ClosePopup(UIPopupResult::Cancel);
  Pass(0.4);
  EXPECT_EQ(price->GetState(), UIState::Open) << "It refuses to be cancelled";
  price->ClosePopup(UIPopupResult::No);
  Pass(0.4);
  EXPECT_EQ(heard, (Lines{"No", "removed Price"}));
}

TEST_F(UIManagerTest, EscapeGoesToTheHighestPopupWithABlockerOrElseToTheScreens) {
  ui->ShowScreen("Home", ClosePrevious);
  ui->ShowScreen("Shop", DisablePrevious);
  Record("OnEscapePressed");
  // Presses the key once, returns who heard it and empties the list for the next check.
  const auto escape = [&] {
    PressEscape();
    return std::exchange(heard, {});
  };
  EXPECT_EQ(escape(), Lines{"Shop"});
  ui->ShowPopup("Sure");
  // Sure closes at once, within the handling of the key. The screen below must not get the same
  // press just because no popup is left.
  EXPECT_EQ(escape(), Lines{"Sure"}) << "and not the screen too, though the popup is gone";
  ui->keysEnabled = false;
  EXPECT_EQ(escape(), Lines{});
  ui->keysEnabled = true;

  ui->ShowPopup("Ask");
  ui->ShowPopup("Note");
  EXPECT_EQ(escape(), Lines{}) << "during the intro";
  Pass(0.4);
  // Note lies higher but has no blocker, so the key goes to Ask, which closes on it.
  EXPECT_EQ(escape(), Lines{"Ask"});
  Pass(0.4);
  EXPECT_EQ(escape(), Lines{}) << "a popup without a blocker keeps it from the screens";
}

TEST_F(UIManagerTest, ADoubleClickLeavesThePopupOpenThatItsFirstHalfHasOpened) {
  const auto popup = ui->ShowPopup("Ask");
  Pass(0.1);
  // Lands on the blocker during the intro, when a click does not close the popup.
  Tap({10, 10});
  // This press also starts in the intro but is held beyond its end. What counts is when the press
  // began, so the release must not close the popup either.
  Press({10, 10});
  Pass(0.4);
  Release();
  EXPECT_EQ(popup->GetState(), UIState::Open) << "though the slower click ends after the intro";
  Tap({10, 10});
  EXPECT_EQ(popup->GetState(), UIState::Closing);
}

TEST_F(UIManagerTest, WrongNamesClassesAndParametersAreReported) {
  // The event is raised for failures too, with an empty popup and the name that was asked for.
  const auto shows = ui->onShowPopup.Subscribe([&](UIManager&, const ShowPopupEventArgs& shown) {
    if (!shown.popup) heard.push_back(shown.popupName);
  });
  EXPECT_FALSE(ui->ShowPopup("Nothing"));
  EXPECT_FALSE(ui->ShowPopup("Plain"));
  EXPECT_EQ(heard, (Lines{"Nothing", "Plain"}));
  EXPECT_EQ(logged, (Lines{"Error: No UIPopup with name Nothing found in UI/Popups",
                           "Error: Missing UIPopup component in Plain"}));

  // Price needs typed parameters. Without them the popup ends up Closed, a third error is logged
  // and no canvas is left behind.
  EXPECT_EQ(ui->ShowPopup("Price")->GetState(), UIState::Closed);
  EXPECT_EQ(logged.size(), 3U);
  EXPECT_EQ(DescribeCanvases(), "");
  EXPECT_EQ(ui->ShowPopup<PricePopup>("Price", PriceParameters(7))->price, 7);
  // Ask carries a different popup class, so asking for it as a PricePopup throws instead of
  // returning a wrong reference.
  EXPECT_THROW(ui->ShowPopup<PricePopup>("Ask", PriceParameters(7)), InvalidCastException);

  logged.clear();
  // Initialises elements without the manager, with the plain base parameters, so that each kind
  // names the class it requires.
  for (const char* name : {"UI/Popups/Note", "UI/Messages/Hello", "UI/Tutorial/Hand"})
    Instantiate(GetResources().Load<SceneNode>(name))->GetComponent<UIBase>()->Init(UIBaseParameters());
  EXPECT_EQ(logged, (Lines{"Error: Received parameters must extend UIPopupParameters",
                           "Error: Received parameters must extend UIMessageParameters",
                           "Error: Received parameters must extend UITutorialWidgetParameters"}));
}

TEST_F(UIManagerTest, ElementsDestroyedWithoutClosingLeaveNothingBehind) {
  const auto home = ui->ShowScreen("Home", ClosePrevious);
  Destroy(&ui->ShowScreen("Shop", HidePrevious)->GetNode());
  Destroy(&ui->ShowPopup("Chest")->GetNode());
  // Shop had hidden Home, so losing Shop must show Home again. The canvases that Chest had spread
  // over must go as well.
  Pass(0.1);
  EXPECT_EQ(DescribeCanvases(), "10: Home");
  EXPECT_TRUE(home->Visible() && !ui->ShowingAnyPopup());
}

TEST_F(UIManagerTest, AMessageClosesByItself) {
  ui->ShowMessage("Hello", [&](UIMessage&) { heard.push_back("closed"); });
  // Just short of the message's life: it closes somewhere between 1.55 s and 1.7 s after it was
  // shown.
  Pass(1.55);
  EXPECT_EQ(heard, Lines{});
  Pass(0.15);
  EXPECT_EQ(heard, Lines{"closed"});
}

TEST_F(UIManagerTest, ATooltipStaysOnTheDisplayUntilThePointerIsReleased) {
  Press({500, 500});
  UITooltipParameters parameters;
  parameters.position = Vector3{500, 900, 0} * Canvas::SCALE;
  const auto tip = ui->ShowTooltip("Tip", parameters);
  Step();
  // The tooltip stays hidden in its first frame and appears in the next.
  EXPECT_FALSE(tip->mainContainer->Active());
  host.RunFrame(0.5F);  // a stall, in which the intro ends
  EXPECT_TRUE(tip->mainContainer->Active());
  // The body is 400 wide, so a middle at 880 puts its right edge at 1080. The triangle stays at
  // 1040, over the point itself, though the body was pushed 160 to the left.
  EXPECT_NEAR(PixelOf(tip->body->GetNode()).x, 880, 0.1);
  EXPECT_NEAR(PixelOf(tip->body->GetNode()).y, 1750, 0.1);
  EXPECT_NEAR(PixelOf(tip->triangle->GetNode()).x, 1040, 0.1);
  Release();
  Pass(0.4);
  EXPECT_FALSE(tip);
}

TEST_F(UIManagerTest, ATutorialWidgetFadesAndFollowsItsTarget) {
  const auto target = SceneNode::Create("Target");
  UITutorialWidgetParameters parameters;
  parameters.target = &target->GetTransform();
  parameters.followTarget = true;
  const auto widget = ui->ShowTutorialWidget("Target", parameters);
  target->GetTransform().SetPosition({1, 2, 0});
  Pass(0.25);
  // Halfway through the fade of 0.5 s, with a tolerance for the length of a frame.
  EXPECT_NEAR(widget->GetNode().GetComponent<CanvasGroup>()->alpha, 0.5, 0.1);
  // Losing the target neither closes nor moves the widget: it stays where the target last was.
  Destroy(target);
  Pass(0.3);
  EXPECT_EQ(widget->GetState(), UIState::Open);
  EXPECT_NEAR(widget->GetTransform().GetPosition().y, 2, 1e-4);
  widget->Close();
  Pass(0.6);
  EXPECT_FALSE(widget);
  EXPECT_EQ(EventSystem::GetCurrent()->pixelDragThreshold, 59);
  EXPECT_EQ(logged, Lines{});
}

/// Does something drastic in one hook of one element, then looks whether the manager still adds up.
class UIReentrancyTest : public ProbeTest {
protected:
  Ref<UIBase> Show(const std::string& name) {
    // Feeds the closing callbacks into the same handler as the hooks, under the name "Callback".
    // The open parameter list lets one lambda serve messages, which pass the element alone, and
    // popups, which add a result.
    const auto closed = [](UIBase& element, auto...) {
      if (const auto handler = onProbeHook) handler(element, "Callback");
    };
    if (name == "Home") return ui->ShowScreen(name, ClosePrevious);
    if (name == "Shop") return ui->ShowScreen(name, HidePrevious);
    if (name == "Tip") return ui->ShowTooltip(name, {});
    if (name == "Hand") return ui->ShowTutorialWidget(name);
    if (name == "Hello") return ui->ShowMessage(name, closed);
    return ui->ShowPopup(name, closed);
  }

  void Act(const std::string& action, UIBase& element, const std::string& name) {
    if (action == "close") element.Close();
    if (action == "force") element.ForceClose();
    if (action == "init") element.Init();
    if (action == "again") Show(name);
    // Home closes the screens before it and Ask adds a popup, so the manager's lists change while
    // it is still busy with the first element.
    if (action == "others") Show("Home"), Show("Ask"), ClearLightElements();
    if (action == "throw") throw InvalidOperationException("Broken");
  }

  void ClearLightElements() {
    ui->ClearAllMessages();
    ui->ClearAllTooltip();
    ui->ClearAllTutorialWidgets();
  }

  /// What is listed is open and stands on a canvas, and the blocker lies right under its popup.
  void ExpectAgreement() {
    std::size_t placed = 0;
    int blockers = 0;
    for (const UICanvas* canvas : ui->GetCanvasManager().GetCanvases()) {
      EXPECT_TRUE(!canvas->IsEmpty() && canvas->GetCanvas().GetNode().Active());
      for (const UIContainer& container : canvas->GetContainers())
        placed += container.layer <= UIContainerLayer::Popups && !container.owner.HasValue();
      if (const Transform* blocker = canvas->GetTransform().Find("Blocker"))
        blockers += blocker->GetNode().Active();
    }
    EXPECT_EQ(placed, ui->GetActiveScreens().size() + ui->GetActivePopups().size());
    for (const auto& active : ui->GetActiveScreens()) EXPECT_EQ(active.screen->GetState(), UIState::Open);
    for (const auto& popup : ui->GetActivePopups()) EXPECT_EQ(popup->GetState(), UIState::Open);
    EXPECT_EQ(blockers, ui->ShowingAnyPopup() ? 1 : 0);
    if (const auto top = ui->GetTopPopup()) {
      const Transform& place = top->GetTransform();
      EXPECT_EQ(place.GetParent()->GetChildren().at(place.GetSiblingIndex() - 1)->GetNode().GetName(),
                "Blocker");
    }
  }

  void Settle() {
    // One second in total, longer than the intros and outros of these templates.
    for (int frame = 0; frame < 5; ++frame) host.RunFrame(0.2F);
  }
};

TEST_F(UIReentrancyTest, EveryHookMayOpenCloseOrThrow) {
  // 8 elements, 11 hooks and 6 actions make 528 rounds. Tooltips, tutorial widgets and screens
  // take no callback in Show(), so their "Callback" rounds are plain openings and closings.
  for (const std::string name : {"Home", "Shop", "Ask", "Sure", "Chest", "Tip", "Hand", "Hello"})
    for (const std::string hook : {"OnAwake", "OnEnable", "OnInit", "OnOpening", "OnOpen", "OnClosing",
                                   "OnWillClose", "Callback", "OnClose", "OnUIClosed", "OnDisable"})
      for (const std::string action : {"close", "force", "init", "again", "others", "throw"}) {
        SCOPED_TRACE(name + " " + hook + " " + action);
        Show("Home");
        bool acted = false;
        onProbeHook = [&](UIBase& element, const std::string& called) {
          // The flag is set before the action runs. "again" reaches the same hook in the new
          // element, and would otherwise go on without end.
          if (called == hook && !std::exchange(acted, true)) Act(action, element, name);
        };
        const auto element = Show(name);
        Settle();
        ExpectAgreement();
        // The action may already have destroyed the element, in which case the reference is empty.
        if (element) element->Close();
        Settle();
        ExpectAgreement();

        // The handler refers to locals of this round, so it is removed before they go, and the
        // clean-up runs without it.
        onProbeHook = nullptr;
        while (ui->ShowingAnyPopup()) ui->GetTopPopup()->ForceClose();
        ClearLightElements();
        Show("Home");
        // Stops at the first round that leaves something behind, since the leftovers would upset
        // the rounds after it.
        ASSERT_EQ(DescribeCanvases(), "10: Home");
        // Errors are accepted when they come from the exception thrown on purpose, or when a
        // second Init was the action. Emptying the log keeps rounds apart.
        for (const std::string& line : std::exchange(logged, {}))
          EXPECT_TRUE(line.find("Broken") != line.npos || action == "init") << line;
      }
}

}  // namespace
}  // namespace Solvane
