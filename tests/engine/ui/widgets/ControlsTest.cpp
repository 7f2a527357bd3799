/*
 * Plays scripts of touches and keys against buttons, sliders and text inputs made from shipped
 * templates, and compares their events and state with what a player would expect. Each test has a
 * TouchStage of its own, on whose canvas Place puts a widget at a pixel, so the numbers in a
 * script and those given to Place mean the same points. Callbacks write into locals that the
 * checks read after the script has played. The state of one step carries over to the next within a
 * test, so steps can't be reordered freely.
 */
#include "engine/resources/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TextInput.h"
#include "tests/engine/ui/input/TouchStage.h"

using namespace GantryEngine;

namespace {

/// A copy of a shipped template at a place of the display.
template <class T>
Ref<T> Place(TouchStage& stage, const char* name, Vector2 pixel) {
  // The component is looked up on the root of the copy, so T must sit on the template's root node
  // and not on a child.
  const auto copy = Instantiate(GetResources().Load<SceneNode>(name), &stage.canvas->GetTransform());
  copy->GetTransform().SetPosition(stage.GetWorldPoint(pixel));
  return copy->GetComponent<T>();
}

/// A plate that is a button; the game's own buttons need the foundation for their sound.
Ref<Button> PlaceButton(TouchStage& stage, Vector2 pixel) {
  return Place<Image>(stage, "UI/Common/Plate", pixel)->GetNode().AddComponent<Button>();
}

// The click count runs through the whole test: one by finger, one by code, and the final check for
// 2 proves that none of the later taps counted.
TEST(Button, IsClickedByFingersAndCode) {
  TouchStage stage;
  const auto button = PlaceButton(stage, {540, 960});
  int clicks = 0;
  const Subscription subscription = button->onClick.Subscribe([&] { ++clicks; });
  // A reference, so that each check below reads the present scale and grey state.
  const auto& look = RectTransform::Of(button->GetNode()).parts.look;

  stage.Play("press 400 960");
  EXPECT_LT(look.scale, 1);
  // The finger stays down while it is away, and the waits give the scale time to get back to
  // exactly 1. Coming back before the release still makes a click.
  stage.Play("move 400 500, wait, wait, wait, wait, wait, wait, wait, wait");
  EXPECT_EQ(look.scale, 1) << "the finger has left it";
  stage.Play("move 400 960, release");
  EXPECT_EQ(clicks, 1);
  PointerEvent click;
  button->OnPointerClick(click);
  EXPECT_EQ(clicks, 2);

  button->GetNode().AddComponent<CanvasGroup>()->interactable = false;
  stage.Play("press 400 960, release");
  EXPECT_FALSE(look.grey) << "a screen that opens doesn't flicker";
  button->GetNode().GetComponent<CanvasGroup>()->interactable = true;
  // Now the button itself is off, which must stop the direct call as well as the finger. It stays
  // coloured until greysOut is set too.
  button->interactable = false;
  stage.Play("press 400 960, release");
  button->OnPointerClick(click);
  EXPECT_FALSE(look.grey);
  button->greysOut = true;
  stage.Play("wait");
  EXPECT_TRUE(look.grey);
  EXPECT_EQ(clicks, 2);
}

TEST(Slider, FollowsTheFinger) {
  TouchStage stage;
  const auto slider = Place<Slider>(stage, "UI/Common/Slider", {540, 960});  // its way goes from 372 to 708
  float heard = -1;
  const Subscription subscription = slider->onValueChanged.Subscribe([&](float value) { heard = value; });
  slider->SetValue(0.5F);
  EXPECT_EQ(heard, -1) << "only the player is news";
  // 456 is 84 pixels into a way of 336, and 84 / 336 = 0.25.
  stage.Play("press 456 960, release");
  EXPECT_NEAR(heard, 0.25F, 0.001F);
  // The finger ends far beyond the right end and 60 pixels off the line; the drag still holds, and
  // the value stops at 1.
  stage.Play("press 456 960, move 540 960, move 2000 900, release");
  EXPECT_EQ(slider->GetValue(), 1);
}

// With a turned canvas and a perspective camera, equal steps on the slider are no longer equal
// steps on the display. The camera and the canvas must be set before the pixel is computed. Local
// x -84 is 84 units into a way from -168 to 168, so again 0.25.
TEST(Slider, IsFoundInPerspective) {
  TouchStage stage;
  const auto slider = Place<Slider>(stage, "UI/Common/Slider", {540, 960});
  const Camera& camera = *stage.canvas->GetCamera();
  stage.canvas->GetCamera()->orthographic = false;
  stage.canvas->GetTransform().SetEulerAngles({30, 50, 0});
  const Vector3 pixel = camera.WorldToScreen(slider->GetTransform().PointToWorld({-84, 0, 0}));
  stage.Play("press " + std::to_string(pixel.x) + " " + std::to_string(pixel.y) + ", release");
  EXPECT_NEAR(slider->GetValue(), 0.25F, 0.001F);
}

class TextInputTest : public testing::Test {
protected:
  // Must stand before the input, whose initializer already uses the stage.
  TouchStage stage;
  const Ref<TextInput> input = Place<TextInput>(stage, "UI/Common/TextInput", {540, 960});
};

TEST_F(TextInputTest, IsWrittenInto) {
  std::string heard;
  const Subscription subscription =
      input->onValueChanged.Subscribe([&](const std::string& text) { heard = text; });
  stage.Write("unheard");
  EXPECT_EQ(input->GetText(), "");

  stage.Play("press 540 960, release");
  EXPECT_TRUE(stage.window.textInput);
  // The line break isn't taken into the text: what is heard next has "Zo" directly followed by the
  // "e".
  stage.Write("Zo\n");
  stage.Write("e\u0308 \U0001F680");  // an accent of its own, and a rocket
  EXPECT_EQ(heard, "Zoe\u0308 \U0001F680");
  // Backspace takes the rocket, Left steps over the space, and the second Backspace takes the "e"
  // together with its accent.
  stage.Press(Key::Backspace);
  stage.Press(Key::Left);
  stage.Press(Key::Backspace);
  EXPECT_EQ(heard, "Zo ") << "a letter goes with its accent";
  stage.Press(Key::Home);
  stage.Press(Key::Delete);
  stage.Write("R");
  EXPECT_EQ(input->GetText(), "Ro ");

  // A tap puts the caret where it went.
  stage.Play("press 270 960, release");
  stage.Write(">");
  EXPECT_EQ(input->GetText(), ">Ro ");
}

TEST_F(TextInputTest, TakesWholeCharactersUpToItsLimitAndIsSubmittedByEnter) {
  int submitted = 0;
  const Subscription subscription = input->onSubmit.Subscribe([&] { ++submitted; });
  // The limit counts characters, not bytes: "Ñañá" is four characters but seven bytes in UTF-8. Of
  // the five pasted characters only the first three still fit, and the "x" finds no room.
  input->maxLength = 4;
  input->SetFocused(true);
  stage.Write("Ñ");
  stage.Write("añáéí");
  stage.Write("x");
  EXPECT_EQ(input->GetText(), "Ñañá");
  stage.Press(Key::Enter);
  stage.Press(Key::Enter);
  EXPECT_EQ(submitted, 1);
}

TEST_F(TextInputTest, KeepsTheCaretInSight) {
  // The caret's place is converted into the space of the view, because the caret hangs below the
  // text while the view is the window that it must not leave.
  const Transform& view = *input->GetTransform().Find("View");
  const Transform& caret = *view.Find("Text/Caret");
  const auto seen = [&] {
    const Vector3 place = view.PointToLocal(caret.GetPosition());
    return RectTransform::Of(view.GetNode()).GetRect().Contains({place.x, place.y});
  };
  input->SetFocused(true);
  stage.Write("A name that is far too long for anybody to remember");
  EXPECT_TRUE(seen());
  EXPECT_GT(view.PointToLocal(caret.GetPosition()).x, 250) << "at the right end";
  // The text has 51 characters. Twenty steps left put the caret after the 31st, and twenty
  // deletions leave it after the 11th, so every key press really moves it.
  for (int i = 0; i < 40; ++i) {
    stage.Press(i < 20 ? Key::Left : Key::Backspace);
    EXPECT_TRUE(seen()) << i;
  }
  stage.Press(Key::Home);
  EXPECT_TRUE(seen());
}

TEST_F(TextInputTest, LosesItsFocus) {
  const auto button = PlaceButton(stage, {540, 300});
  bool written = false;
  // Notes whether the input still had the focus when the click arrived. The click must come first
  // and the loss of focus after it, or a button could not use what is being written.
  const Subscription subscription =
      button->onClick.Subscribe([&] { written = stage.events->GetFocused() != nullptr; });
  // Runs a frame before it looks, so that the window can follow the focus. Each part below begins
  // from this state.
  const auto focus = [&] {
    input->SetFocused(true);
    stage.host.RunFrame(0.1F);
    return stage.events->GetFocused() != nullptr && stage.window.textInput;
  };

  ASSERT_TRUE(focus());
  stage.Play("press 540 300");
  EXPECT_TRUE(stage.window.textInput) << "closing it now could move the button from under the finger";
  stage.Play("release");
  EXPECT_TRUE(written);
  EXPECT_FALSE(stage.window.textInput);

  ASSERT_TRUE(focus());
  stage.Play("press 540 960, move 540 300, release");
  EXPECT_TRUE(stage.window.textInput) << "who marks the text may let go beside it";

  ASSERT_TRUE(focus());
  stage.Play("press2 900 1500, rest, press 900 1500, wait");
  EXPECT_TRUE(stage.window.textInput) << "a thumb that holds the phone is no tap elsewhere";
  stage.Play("release, release2, wait");
  EXPECT_FALSE(stage.window.textInput);

  stage.Play("press 540 960, release");
  // The second tap goes to the old place, where the input no longer is.
  input->GetTransform().SetPosition(stage.GetWorldPoint({540, 1360}));  // it makes room for the keyboard
  stage.Play("press 540 960, release");
  EXPECT_TRUE(stage.window.textInput) << "nor is the second half of a double click";

  ASSERT_TRUE(focus());
  // Back is used up by the input that it closes, so only the second one counts as Escape. The
  // Escape key further down does both at once.
  stage.Press(Key::Back);
  EXPECT_FALSE(stage.events->GetFocused());
  EXPECT_FALSE(GetInput().EscapePressed()) << "the key did its work";
  stage.Press(Key::Back);
  EXPECT_TRUE(GetInput().EscapePressed());

  ASSERT_TRUE(focus());
  stage.Press(Key::Escape);
  EXPECT_FALSE(stage.events->GetFocused());
  EXPECT_TRUE(GetInput().EscapePressed());

  ASSERT_TRUE(focus());
  // No frame runs before the check: switching the node off must end the text input at once.
  input->GetNode().SetActive(false);
  EXPECT_FALSE(stage.window.textInput);
}

}  // namespace
