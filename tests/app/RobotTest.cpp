/*
 * Tries out the robot itself: its steps must reach what a player could reach, and a step that
 * cannot be done must fail with a message that says why. The fixture shows a small board alone and
 * lets its buttons write their paths into one string, so a test can compare the order of clicks.
 * The tests of the server option, the seed and the pictures build their own robots, because these
 * options are given to the constructor.
 */
#include "engine/drawing/Drawing.h"
#include "engine/math/Random.h"
#include "engine/resources/TemplateReader.h"
#include "engine/ui/input/EventTrigger.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/widgets/Slider.h"
#include "tests/app/ClientTest.h"
#include "tools/robot/Showcase.h"
#include "tools/robot/Sight.h"

using namespace GantryEngine;
using namespace Robots;

namespace {

// Time passes before the board is shown and again after it, so that frames have run with it before
// a caller looks for its nodes.
void ShowRobotTestTemplate(Robot& robot) {
  robot.Pass(0.1);
  ShowAlone(ReadTemplate({"Board", SOURCE_FOLDER "/tests/app/RobotTest.template"}).get());
  robot.Pass(0.1);
}

class RobotTest : public ClientTest {
protected:
  RobotTest() {
    ShowRobotTestTemplate(robot);
    for (const auto& button : FindShown("Board")[0]->GetComponentsBelow<Button>(true)) {
      const std::string path =
          button->GetTransform().GetParent()->GetNode().GetName() + "/" + button->GetNode().GetName();
      // The path is captured by value, since the loop's variable is gone by the time of a click.
      // The parent's name tells apart buttons of the same name, such as Board/Free and
      // Window/Free.
      button->GetNode().AddComponent<EventTrigger>()->AddListener(
          PointerEventKind::PointerClick, [this, path](PointerEvent&) { clicked += path + " "; });
    }
  }

  /// The message with which steps fail.
  std::string Fail(const std::string& steps) {
    try {
      Play(steps);
    } catch (const StepFailure& failure) {
      // Only a failed step is turned into text; another exception passes through and fails the
      // test.
      return failure.what();
    }
    return "no failure";
  }

  std::string clicked;
};

TEST_F(RobotTest, OperatesControlsAsAPlayerDoes) {
  Play(R"(
    # A label passes the tap to its button, and what is half covered is tapped where it is free.
    tap Free/Label
    tap Half
    hold Window/Free 1
    tap "Board/Free#2"
    drag Volume 0.625 0.5
    tap Name
    type Ada Byron
    expect Name Ada Byron
    back
    gone Off
    wait Under)");
  // The last two entries are the same button: the hold names it Window/Free, and the tap finds it
  // as the second Free below Board.
  EXPECT_EQ(clicked, "Board/Free Board/Half Window/Free Window/Free ");
  EXPECT_NEAR(FindShown("Volume")[0]->GetComponent<Slider>()->GetValue(), 0.75F, 0.01F);
  Play("back");
  EXPECT_TRUE(GetInput().EscapePressed());
}

TEST_F(RobotTest, FailsWhereAPlayerWould) {
  const std::pair<std::string, std::string> cases[] = {
      {"tap Under", "Under is covered"},
      {"tap Off", "Off is not shown"},
      {"tap Clear", "Clear is not shown"},
      {"tap NextTab", "NextTab is not shown"},
      {"tap Clipped", "Clipped is not shown"},
      {"tap Free#3", "Free#3 is not shown"},
      {"tap Window/Half", "Window/Half is not shown"},
      {"expect Free Go", R"(Free does not read "Go" but "Go on")"},
      {"type A", "no text input has the focus"},
      {"wait Off 0.05", "waited in vain for Off"},
      {"gone Free 0.05", "waited in vain for Free to go"},
      {"show Nothing", "there is no template Nothing"},
      {"fly", "there is no such step"},
      {"hold Free", "write it as: hold NAME SECONDS"},
      {"tap Free now", "write it as: tap NAME"},
      {"drag Free 2 0", "2 is no number from 0 to 1"},
  };
  for (const auto& [step, reason] : cases) {
    // The line break in front makes the step the second line, which shows that empty lines are
    // counted.
    const std::string message = Fail("\n" + step);
    EXPECT_TRUE(message.starts_with("line 2, " + step + ": " + reason)) << message;
    // Besides the reason, a message lists what is shown, and Board/Half is on the board in all
    // these cases.
    EXPECT_NE(message.find("Board/Half\n"), std::string::npos) << message;
  }
  // A step that fails must not have clicked on its way, not even "tap Free now", whose target
  // could be tapped.
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(Play("list").find("Under"), std::string::npos);
}

TEST_F(RobotTest, StopsAtAnErrorUnlessItIsAllowed) {
  GetLog().Warning("Low on fuel");
  // This message passes without an allow step here, while the same one stops a robot that has a
  // server, as the test below shows.
  GetLog().Error("Action already done");
  Play("pass 0.1");
  GetLog().Error("The hull is breached");
  EXPECT_TRUE(
      Fail("pass 0.1").starts_with("line 1, pass 0.1: the client logged an error: The hull is breached"));
  GetLog().Error("The hull is breached");
  // A part of the message is enough to allow it.
  Play("allow hull is\npass 0.1");
}

TEST(RobotWithAServer, LetsNoErrorPass) {
  Robot robot({.client = {.server = "http://127.0.0.1:1"}});
  robot.Pass(0.1);
  GetLog().Error("Action already done");
  EXPECT_THROW(robot.Pass(0.1), StepFailure);
}

TEST_F(RobotTest, ClocksRunWithTheFramesAndThroughAPause) {
  // Notes the game's clock at each call of OnPaused. One pause makes two calls, at its beginning
  // and at its end.
  struct Sleeper : Component {
    void OnPaused(bool) override { told.push_back(GetTime().GetNow()); }
    std::vector<Time::Moment> told;
  };
  const auto sleeper = SceneNode::Create("Sleeper")->AddComponent<Sleeper>();
  const auto start = GetTime().GetNow();
  Play("pass 2\npause 200");
  ASSERT_EQ(sleeper->told.size(), 2);
  EXPECT_NEAR(std::chrono::duration<double>(sleeper->told[0] - start).count(), 2, 0.05);
  // The pause counts in full: 2 seconds of frames and 200 of pause make 202.
  EXPECT_NEAR(std::chrono::duration<double>(sleeper->told[1] - start).count(), 202, 0.05);
}

TEST(RobotSeed, DecidesTheClientsChance) {
  const auto draw = [](unsigned seed) {
    // The robot lives only for this one draw, so each call begins anew from its seed.
    const Robot robot({.seed = seed});
    return Random::Int(0, 1'000'000);
  };
  EXPECT_EQ(draw(1), draw(1));
  EXPECT_NE(draw(1), draw(2));
}

TEST(RobotPictures, AreDrawnAtEverySizeAndOnlyWhenAskedFor) {
  const Solvane::TemporaryFolder folder;
  for (const auto& [width, height] : {std::pair(270, 480), {270, 630}, {480, 270}}) {
    Robot robot({.width = width, .height = height, .pictures = true});
    ShowRobotTestTemplate(robot);
    // Even with pictures switched on, frames draw nothing until a picture is taken.
    EXPECT_EQ(GetDrawing().GetDevice().GetCounts().drawCalls, 0);
    // The folder "new" does not exist yet in the temporary folder, so taking the picture has to
    // create it.
    robot.TakePicture(folder.GetPath() / "new/board.png");
    const Picture picture = Picture::Load(folder.GetPath() / "new/board.png");
    ASSERT_EQ(std::pair(picture.width, picture.height), std::pair(width, height));
    EXPECT_EQ(picture.GetColor(width / 2, height / 2), (Color{1, 0, 0, 1})) << width << "x" << height;
  }
}

}  // namespace
