/*
 * Opens the common popups and floating messages and drives them with taps, the escape key and
 * passing time. A popup reports how it was closed through a callback, which the tests store in a
 * local result that starts as None. Opening and closing are animated, so a test lets time pass
 * before it taps and again before it reads the result. Floating messages have no such callback
 * here and are looked up in the scene with Find.
 */
#include "tests/ui/common/CommonUITest.h"
#include "ui/common/popups/CharacterDialogPopup.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/common/popups/UpdateGamePopup.h"
#include "ui/common/popups/WaitingServerPopup.h"

namespace Game {

using CommonPopups = CommonUITest;

TEST_F(CommonPopups, EachButtonOfAMessageGivesItsResult) {
  using enum MessageButton;
  // Two buttons of the same popup appear in separate rows, since a tap ends it. Large and
  // SmallGreen have a single button and report Close, although that button reads OK or Yes.
  const struct {
    MessageButton buttons;
    const char* tapped;
    UIPopupResult result;
    Lines texts;
  } cases[] = {
      {OK | Close, "Buttons/BtnOk", UIPopupResult::Ok, {"Pincer", "7s", "OK"}},
      {OK | Close, "Header/Close", UIPopupResult::Close, {"Pincer", "7s", "OK"}},
      {YesNo, "Buttons/No", UIPopupResult::No, {"Pincer", "7s", "No", "Yes"}},
      {YesNo, "Buttons/Yes", UIPopupResult::Yes, {"Pincer", "7s", "No", "Yes"}},
      {Large, "Buttons/BtnOk", UIPopupResult::Close, {"Pincer", "7s", "OK"}},
      {SmallGreen, "Buttons/Yes", UIPopupResult::Close, {"Pincer", "7s", "Yes"}},
  };
  for (const auto& row : cases) {
    UIPopupResult result = UIPopupResult::None;
    const auto popup = MessagePopup::Show(
        "TID_card_Card_Pincer", "TID_timer_s", {"7"}, [&](UIPopup&, UIPopupResult given) { result = given; },
        row.buttons);
    Pass(0.5);
    EXPECT_EQ(ShownTexts(*popup), row.texts);
    // The close button is shown just when the Close flag is among the buttons, so YesNo alone
    // hides it.
    EXPECT_EQ(popup->closeButton->GetNode().Active(), HasAny(row.buttons, Close));
    Tap(*popup, std::string("Frame/") + row.tapped);
    Pass(0.5);
    EXPECT_EQ(result, row.result) << row.tapped;
  }
}

TEST_F(CommonPopups, AButtonsOwnStepReplacesTheClosing) {
  int clicks = 0;
  MessagePopupParameters parameters;
  parameters.messageId = "TID_yes";
  parameters.buttons = MessageButton::Large;
  // The number is shown as a second text on the button. The function runs on a tap in place of the
  // closing, so the popup is still open at the end.
  parameters.largeButton = {"TID_update_button", 25, [&] { ++clicks; }};
  const auto popup = MessagePopup::Show(parameters);
  Pass(0.5);
  EXPECT_EQ(ShownTexts(*popup), (Lines{"Notice", "Yes", "Update", "25"}));
  Tap(*popup, "Frame/Buttons/BtnOk");
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(popup->GetState(), UIState::Open);
}

TEST_F(CommonPopups, EscapeActsAsTheCloseButtonOfAMessage) {
  UIPopupResult result = UIPopupResult::None;
  MessagePopup::Show("TID_yes", {}, [&](UIPopup&, UIPopupResult given) { result = given; });
  Pass(0.5);
  PressEscape();
  Pass(0.5);
  EXPECT_EQ(result, UIPopupResult::Close) << "Callers take Cancel for a close by the application";
}

TEST_F(CommonPopups, NeitherEscapeNorATapBesideClosesWhatCallersWaitFor) {
  // A question, a wait for the server and a forced update: the player must not be able to dismiss
  // them by accident.
  const std::function<Ref<UIPopup>()> shows[] = {
      [] { return MessagePopup::Show("TID_yes", {}, {}, MessageButton::YesNo); }, WaitingServerPopup::Show,
      [this] { return ui->ShowPopup("UpdateGamePopup"); }};
  for (const auto& show : shows) {
    const auto popup = show();
    Pass(0.5);
    PressEscape();
    // A tenth of the way to the popup's middle is close to the corner of the screen. For a middle
    // at (540, 960) the tap lands at (54, 96), beside the frame.
    Tap(PixelOf(popup->GetNode()) * 0.1F);
    EXPECT_EQ(popup->GetState(), UIState::Open);
    // Neither input has closed the popup, so it is removed by force before the next one is shown.
    popup->ForceClose();
  }
}

TEST_F(CommonPopups, TheShadeCoversTheDisplayWhileItsPopupGrowsAndShrinks) {
  const auto popup = MessagePopup::Show("TID_yes", {}, {});
  // A reference that does not own the shade. It is read just while the popup lives, which the
  // loop's condition ensures.
  const Ref<RectTransform> shade = &RectTransform::Of(NodeAt(*popup, "Shade"));
  const RectTransform& display = RectTransform::Of(popup->GetTransform().GetParent()->GetNode());
  constexpr float shortFrame = 0.002F;  // so that it is seen when it is small
  // Runs a frame before the first check and goes on until the popup is destroyed, so growing, open
  // and shrinking are covered by one loop.
  for (host.RunFrame(shortFrame); popup; host.RunFrame(shortFrame)) {
    // Converts the shade's size into the display's units. A shade 10800 wide at scale 0.1 covers
    // 1080 of a display at scale 1, so the shade has to be larger the smaller its popup is.
    const Vector2 covered = shade->GetSize() * (shade->GetScale().x / display.GetScale().x);
    EXPECT_GT(covered.x, display.GetSize().x - 0.1F);
    EXPECT_GT(covered.y, display.GetSize().y - 0.1F);
    // Starts the closing as soon as the popup is open, which leads the same loop through the
    // shrinking.
    if (popup->GetState() == UIState::Open) popup->ClosePopup(UIPopupResult::Ok);
  }
}

TEST_F(CommonPopups, TheStoreButtonOpensThePlatformsPageOrIsHidden) {
  // This is the loaded resource that popups are made from, so the address set on it reaches the
  // popups shown afterwards.
  const auto authored =
      GetResources().Load<SceneNode>("UI/Popups/UpdateGamePopup")->GetComponent<UpdateGamePopup>();
  authored->androidStoreURL = "market://game";
  EXPECT_FALSE(ui->ShowPopup<UpdateGamePopup>("UpdateGamePopup")->openStoreButton->GetNode().Active());
  // The platform is changed before the second popup is shown, because the button's visibility is
  // settled on showing.
  device.facts.platform = Platform::Android;
  const auto popup = ui->ShowPopup("UpdateGamePopup");
  Pass(0.5);
  Tap(*popup, "Frame/Store");
  EXPECT_EQ(device.openedWebPages, Lines{"market://game"});
}

TEST_F(CommonPopups, TheCaptainSaysOneLineATapAndThenLeaves) {
  UIPopupResult result = UIPopupResult::None;
  const auto popup = ui->ShowPopup<CharacterDialogPopup>(
      "CharacterDialogPopup", [&](UIPopup&, UIPopupResult given) { result = given; });
  // Both lines are given the same argument, so 4 becomes "4s" in the first and "4m" in the second.
  popup->SetDialogs({"TID_timer_s", "TID_timer_m"}, {"4"});
  Step();
  // A tap this early must not skip a line, so the loop still finds the first one.
  Tap(*popup, "Panel");  // before the balloon has come
  Pass(1);
  for (const char* line : {"4s", "4m"}) {
    EXPECT_EQ(popup->text->GetText(), line);
    // The first tap changes the text at once, with no time between the passes. The second has no
    // line left and starts the leaving, whose result comes later.
    Tap(*popup, "Panel/Balloon");
  }
  EXPECT_EQ(result, UIPopupResult::None);
  Pass(0.5);
  EXPECT_EQ(result, UIPopupResult::Cancel);
}

TEST_F(CommonPopups, AFloatingMessageReplacesAllOthersThenRisesAndFades) {
  FloatingMessage::ShowFloatingMessage("BattleFloatingMessage", "TID_yes", {});
  const auto first = Find<FloatingMessage>();
  // The last argument is false, so the first message stays and two are found below.
  FloatingMessage::ShowFloatingMessage("CoinsFloatingMessage", "TTID_flying_reward_amount",
                                       {{"amount", "1,200"}}, {}, false);
  Step();
  const auto all =
      first->GetNode().GetComponentInParents<Canvas>()->GetNode().GetComponentsBelow<FloatingMessage>();
  ASSERT_EQ(all.size(), 2U);
  EXPECT_EQ(ShownTexts(*all[0]), Lines{"+1,200"});  // below the first

  FloatingMessageParameters parameters;
  parameters.messageId = "TID_timer_s";
  parameters.replaceObj = {{"seconds", 9}};
  parameters.replaceKeys = {"seconds"};
  FloatingMessage::ShowFloatingMessage("FloatingMessage", parameters, {}, true);
  Step();
  // The references turn empty when their messages are destroyed, which proves that both were
  // replaced.
  EXPECT_FALSE(all[0] || all[1]);
  const auto last = Find<FloatingMessage>();
  EXPECT_EQ(ShownTexts(*last), Lines{"9s"});
  const float start = last->GetRectTransform().GetOffset().y;
  // Stops at four fifths of the outro, late enough for the message to have risen and faded and
  // early enough for it to exist.
  Pass(last->introDuration + last->openedDuration + last->outroDuration * 0.8);
  EXPECT_GT(last->GetRectTransform().GetOffset().y, start + 20);
  EXPECT_LT(last->GetNode().GetComponent<CanvasGroup>()->alpha, 0.5F);
  Pass(0.5);
  EXPECT_FALSE(last);
}

TEST_F(CommonPopups, AFloatingMessageKeepsClearOfTheScreensSides) {
  for (const float side : {-1.0F, 1.0F}) {
    // The place asked for is 1000 to the side, too far out, so the message must be moved inwards.
    // Replacing the others makes Find return this pass's message.
    FloatingMessage::ShowFloatingMessage("CoinsFloatingMessage", "TTID_flying_reward_amount",
                                         {{"amount", "15,000"}}, {side * 1000, 0, 0}, true);
    Pass(0.3);
    const auto message = Find<FloatingMessage>();
    const float width = RectTransform::Of(message->GetPanels().at(0)->GetNode()).GetSize().x;
    EXPECT_GT(width, 300);
    // With a width of 400 the middle lies at 540 - 36 - 200 = 304, so the outer edge is at 504 and
    // keeps 36 clear of 540.
    EXPECT_NEAR(message->GetTransform().GetLocalPosition().x, side * (540 - 36 - width / 2), 1);
  }
}

}  // namespace Game
