/*
 * Plays small JSON state machines through whole host frames and compares the results with values
 * worked out by hand. The fixture builds a ship with a child named Body, an Animator that reads
 * SHIP, and a Receiver that records the calls made by events. Tests set parameters or call the
 * animator, run a frame, then read positions, scales, colours and the list of heard events. Steps
 * above the frame limit go through RunLongFrame, and positions are compared exactly, so the times
 * that lead to them are binary fractions.
 */
#include "engine/animation/Animation.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/registry/Registry.h"
#include "engine/scene/Host.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"
#include "tests/engine/animation/LongFrame.h"

using namespace GantryEngine;

namespace {

using Lines = std::vector<std::string>;

/// Takes events by name, and does to the animator what a test wants.
class Receiver : public Component {
public:
  // The sound is recorded before the hook runs, because a hook may destroy the ship and this
  // component with it. Nothing of the receiver may be touched after the hook.
  void PlaySound(const std::string& sound) {
    heard.push_back(sound);
    if (onSound) onSound();
  }
  void OnEnded() { heard.emplace_back("ended"); }

  // The names given here are what the "call" fields in SHIP refer to. SHIP also calls "Nobody",
  // which has no entry, so that event goes unanswered.
  static void Describe(Class<Receiver>& c) {
    c.Name("Sample.Receiver")
        .Callable<&Receiver::PlaySound>("PlaySound")
        .Callable<&Receiver::OnEnded>("OnEnded");
  }

  Lines heard;
  std::function<void()> onSound;
};

// Idle gets its length of 1 second from its last key, while Walk has a single key at 0 and so
// states its 4 seconds. Position tracks are added to where the node rests: Body resting at x = 10
// stands at 14 when Attack begins. The transitions to Attack and Sad have no "from" and so apply
// in whatever state the animator is.
const char* const SHIP = R"({
  "parameters": {
    "attack": {"kind": "Trigger"}, "cancel": {"kind": "Trigger"}, "walking": {"kind": "Bool"},
    "haste": {"kind": "Float", "value": 1}, "mood": {"kind": "Integer"}
  },
  "states": {
    "Idle": {"loop": true, "events": [{"time": 0.5, "call": "PlaySound", "text": "hum"}], "tracks": [
      {"node": "Body", "value": "Position", "ease": "Linear", "keys": [[0, 0, 0, 0], [1, 0, 2, 0]]}]},
    "Walk": {"length": 4, "loop": true, "tracks": [{"value": "Scale", "keys": [[0, 2]]}]},
    "Attack": {"speed": "haste", "events": [
        {"time": 0, "call": "PlaySound", "text": "attack"}, {"time": 2, "call": "OnEnded"}, {"time": 2, "call": "Nobody"}],
      "tracks": [{"node": "Body", "value": "Position", "ease": "Linear", "keys": [[0, 4, 0, 0], [2, 0, 0, 0]]}]},
    "Sad": {}
  },
  "transitions": [
    {"from": "Idle", "to": "Walk", "when": {"walking": 1}},
    {"from": "Walk", "to": "Idle", "when": {"walking": 0}, "fade": 1},
    {"to": "Attack", "when": {"attack": 1}},
    {"from": "Attack", "to": "Idle", "when": {"cancel": 1}},
    {"from": "Attack", "to": "Idle", "atEnd": true},
    {"to": "Sad", "when": {"mood": 3}}
  ]
})";

class AnimatorTest : public testing::Test {
protected:
  AnimatorTest() {
    // The fixture is built anew for each test, but the registry is one for the program, so the
    // static lets the type be added just once.
    static const bool registered = (Registry::Instance().Add<Receiver>(), true);
    EXPECT_TRUE(registered);
    AddAnimation(host);
    body->GetTransform().SetLocalPosition({10, 0, 0});
    animator = ship->AddComponent<Animator>();
    animator->SetController(&controller);
  }

  Vector3 GetBody() const { return body->GetTransform().GetLocalPosition(); }

  // Declared first, so that the host exists before the nodes and components below are made, and
  // outlives them when the fixture is torn down.
  Host host;
  AnimatorController controller{"Ship", SHIP};
  Ref<SceneNode> ship = SceneNode::Create("ship");
  Ref<SceneNode> body = SceneNode::Create("Body", &ship->GetTransform());
  Ref<Animator> animator;
  Ref<Receiver> receiver = ship->AddComponent<Receiver>();
};

TEST_F(AnimatorTest, MovesNodesFromWhereTheyRest) {
  RunLongFrame(0.5F);
  EXPECT_EQ(GetBody(), (Vector3{10, 1, 0}));
  // A position that code writes becomes the new place of rest, and the track is added to it: at
  // 0.75 of 1 second, y is 0 + 2 * 0.75 = 1.5.
  body->GetTransform().SetLocalPosition({20, 0, 0});  // code moves it on
  host.RunFrame(0.25F);
  EXPECT_EQ(GetBody(), (Vector3{20, 1.5F, 0}));
  // Time goes from 0.75 to 1.25, which is 0.25 in the second pass, so y is 0.5.
  RunLongFrame(0.5F);  // the next pass
  EXPECT_EQ(GetBody(), (Vector3{20, 0.5F, 0}));
  // Sad has no tracks, so Body must return to its rest and not stay at the last animated height.
  animator->Play("Sad");
  host.RunFrame(0.1F);
  EXPECT_EQ(GetBody(), (Vector3{20, 0, 0}));
  // The number is the time to start at. An unknown state is ignored and a stopped animator writes
  // nothing, so the 0.75 seconds show only after Resume, in a frame of no length: 2 * 0.75 = 1.5.
  animator->Play("Idle", 0.75F);
  animator->Play("Unknown");
  animator->Stop();
  RunLongFrame(1);
  EXPECT_EQ(GetBody(), (Vector3{20, 0, 0}));
  animator->Resume();
  host.RunFrame(0);
  EXPECT_EQ(GetBody(), (Vector3{20, 1.5F, 0}));
}

TEST_F(AnimatorTest, MovesRectanglesWithWhatTheyHangOn) {
  RectTransform& panel = RectTransform::Of(*ship);
  RectTransform& icon = RectTransform::Of(*body);
  icon.SetAnchorMin({1, 1});
  icon.SetAnchorMax({1, 1});
  icon.SetOffset({-10, 0});
  RunLongFrame(0.5F);
  EXPECT_EQ(icon.GetOffset(), (Vector2{-10, 1}));
  // On a rectangle the track moves the offset, not the local position, so a resize between frames
  // is not mistaken for a new place of rest. The upper right corner lies at (200, 150) from the
  // middle, and the offset (-10, 1.5) makes it (190, 151.5).
  panel.SetOwnSize({400, 300});
  host.RunFrame(0.25F);
  EXPECT_EQ(icon.GetOffset(), (Vector2{-10, 1.5F}));
  EXPECT_EQ(GetBody(), (Vector3{190, 151.5F, 0}));
}

TEST_F(AnimatorTest, FollowsItsTransitions) {
  // Idle has no transition for this trigger, so the frame drops it. Were it kept, it would take
  // Attack straight back to Idle.
  animator->SetTrigger("cancel");  // of no use now: it must not spoil the next attack
  animator->SetTrigger("unknown");
  host.RunFrame(0.1F);
  animator->SetTrigger("attack");
  animator->SetFloat("haste", 2);
  host.RunFrame(0.1F);
  EXPECT_EQ(animator->GetCurrentState(), "Attack");
  // Attack lasts 2 seconds and runs at the speed of "haste", so 2 / 2 = 1.
  EXPECT_EQ(animator->GetCurrentStateLength(), 1);
  // The frame that entered Attack left it at time 0. These 0.75 seconds at double speed make 1.5
  // of 2, so x is 10 + 4 * 0.25 = 11.
  RunLongFrame(0.75F);
  EXPECT_EQ(animator->GetCurrentState(), "Attack");
  EXPECT_EQ(GetBody(), (Vector3{11, 0, 0}));
  host.RunFrame(0.25F);
  EXPECT_EQ(animator->GetCurrentState(), "Idle");

  animator->SetBool("walking", true);
  host.RunFrame(0.1F);
  EXPECT_EQ(animator->GetCurrentState(), "Walk");
  EXPECT_EQ(ship->GetTransform().GetLocalScale(), Vector3::one * 2);
  animator->SetInteger("mood", 3);
  host.RunFrame(0.1F);
  EXPECT_EQ(animator->GetCurrentState(), "Sad");
}

TEST_F(AnimatorTest, KeepsTheOldStateUntilAFadeHasEnded) {
  animator->Play("Walk");
  // The fade is a share of the old state's length: 0.25 * 4 = 1 second. After half of it the scale
  // is midway between Walk's 2 and the resting 1, and Attack, itself at 0.5 seconds, adds half of
  // 3 to x.
  animator->CrossFade("Attack", 0.25F);  // of 4 seconds
  RunLongFrame(0.5F);
  EXPECT_EQ(animator->GetCurrentState(), "Walk");
  EXPECT_EQ(ship->GetTransform().GetLocalScale(), Vector3::one * 1.5F);
  EXPECT_EQ(GetBody(), (Vector3{11.5F, 0, 0}));  // half of where Attack is by now
  EXPECT_EQ(receiver->heard, Lines{"attack"});
  RunLongFrame(0.5F);
  EXPECT_EQ(animator->GetCurrentState(), "Attack");
  EXPECT_EQ(GetBody(), (Vector3{12, 0, 0}));
}

TEST_F(AnimatorTest, CallsEveryEventOnce) {
  // Three seconds of a one-second loop pass 0.5, 1.5 and 2.5. The total ends far from the next
  // event, so the rounding of 0.1 does not matter.
  for (int i = 0; i < 30; ++i) host.RunFrame(0.1F);
  EXPECT_EQ(receiver->heard, (Lines{"hum", "hum", "hum"}));
  receiver->heard.clear();
  RunLongFrame(2);  // two passes in one frame
  EXPECT_EQ(receiver->heard, (Lines{"hum", "hum"}));
  receiver->heard.clear();
  animator->Play("Attack");
  RunLongFrame(2);  // exactly to its end
  EXPECT_EQ(receiver->heard, (Lines{"attack", "ended"}));
  receiver->heard.clear();
  // Starting at 0.5 skips the event at 0, so "attack" is not heard again, while 0.5 + 1.5 reaches
  // the one at 2.
  animator->Play("Attack", 0.5F);
  RunLongFrame(1.5F);
  EXPECT_EQ(receiver->heard, Lines{"ended"});
}

TEST_F(AnimatorTest, WarnsOnceOfAnEventThatNobodyAnswers) {
  Lines warnings;
  const auto listening =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& text) { warnings.push_back(text); });
  RunLongFrame(1);
  EXPECT_EQ(warnings, Lines{});
  // The first second was answered and logged nothing. The next three seconds pass the event three
  // times without a receiver, yet give a single warning.
  DestroyNow(receiver);
  RunLongFrame(3);
  ASSERT_EQ(warnings.size(), 1);
  EXPECT_TRUE(warnings[0].starts_with("No component of ship answers")) << warnings[0];
}

TEST_F(AnimatorTest, HandlersMayDoAnything) {
  const AnimatorController other("Other", R"({"states": {"Rest": {}}})");
  // The controller is exchanged from within an event of the old one, while the animator is still
  // at work on that frame. Body has to be back at rest afterwards, as Rest moves nothing.
  receiver->onSound = [&] { animator->SetController(const_cast<AnimatorController*>(&other)); };
  RunLongFrame(0.75F);
  EXPECT_EQ(animator->GetCurrentState(), "Rest");
  EXPECT_EQ(GetBody(), (Vector3{10, 0, 0}));

  animator->SetController(&controller);
  // Here the animator itself goes away during its own event. The second long frame shows that the
  // host no longer runs it.
  receiver->onSound = [&] { DestroyNow(ship); };
  RunLongFrame(0.75F);
  EXPECT_FALSE(ship);
  RunLongFrame(0.75F);
}

TEST_F(AnimatorTest, ForgetsItsValuesWhenDisabled) {
  animator->SetBool("walking", true);
  animator->SetFloat("haste", 5);
  RunLongFrame(0.5F);
  ship->SetActive(false);
  EXPECT_EQ(ship->GetTransform().GetLocalScale(), Vector3::one);
  // The node that the tracks were bound to is replaced while the ship is inactive. Enabling must
  // look up "Body" by name again and take the new node's rest, which is 0 and not 10.
  DestroyNow(body);
  body = SceneNode::Create("Body", &ship->GetTransform());
  ship->SetActive(true);
  EXPECT_EQ(animator->GetCurrentState(), "Idle");
  EXPECT_EQ(animator->GetParameters().Find("walking")->value, 0);
  EXPECT_EQ(animator->GetParameters().Find("haste")->value, 1);
  RunLongFrame(0.5F);
  EXPECT_EQ(GetBody(), (Vector3{0, 1, 0})) << "the new one";
}

TEST_F(AnimatorTest, TintsAndFades) {
  const AnimatorController fade("Fade", R"({"states": {"Fade": {"tracks": [
    {"node": "Body", "value": "Color", "ease": "Linear", "keys": [[0, 1], [1, 1, 0, 0]]},
    {"node": "Body", "value": "Alpha", "ease": "Linear", "keys": [[0, 1], [1, 0]]},
    {"node": "Badge", "value": "Alpha", "ease": "Linear", "keys": [[0, 1], [1, 0]]},
    {"value": "Alpha", "ease": "Linear", "keys": [[0, 1], [1, 0]]}]}}})");
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddUI(host);
  Material steel(*Shader::Find("Solid"));
  // Colours multiply, so a material that is not white shows whether its own colour counts. Halfway
  // the tint is (1, 0.5, 0.5) and the alpha 0.5, which gives green 0.5 * 0.5 = 0.25 and alpha 0.5
  // * 0.5 = 0.25.
  steel.SetColor({1, 0.5F, 1, 0.5F});
  const auto model = body->AddComponent<MeshRenderer>();
  model->SetSharedMaterial(&steel);
  const auto group = ship->AddComponent<CanvasGroup>();
  const auto badge = SceneNode::Create("Badge", &ship->GetTransform())->AddComponent<Image>();
  animator->SetController(const_cast<AnimatorController*>(&fade));
  // Half a second in four frames: a tint multiplied onto the result of the frame before, instead
  // of onto the original colour, would come out too dark.
  for (int i = 0; i < 4; ++i) host.RunFrame(0.125F);
  EXPECT_EQ(model->GetMaterial()->GetColor(), (Color{1, 0.25F, 0.5F, 0.25F}));
  EXPECT_EQ(group->alpha, 0.5F);
  EXPECT_EQ(badge->GetColor(), (Color{1, 1, 1, 0.5F}));
  animator->SetEnabled(false);
  EXPECT_EQ(model->GetMaterial()->GetColor(), steel.GetColor());
}

TEST(AnimatorController, SaysWhatIsWrong) {
  // Each text is wrong in one way and is paired with a part of the message it must give. The last
  // key, [0], has a time but no value.
  const std::pair<const char*, const char*> cases[] = {
      {R"({})", "states"},
      {R"({"states": {"A": {}}, "transitions": [{"to": "B"}]})", "unknown state"},
      {R"({"states": {"A": {}}, "transitions": [{"to": "A", "when": {"x": 1}}]})", "unknown parameter: x"},
      {R"({"states": {"A": {"speed": "x"}}})", "no parameter: x"},
      {R"({"states": {"A": {"tracks": [{}]}}})", "no keys"},
      {R"({"states": {"A": {"tracks": [{"keys": [[0, 1], [0, 2]]}]}}})", "order"},
      {R"({"states": {"A": {"tracks": [{"keys": [[0]]}]}}})", "not a time"},
  };
  for (const auto& [json, message] : cases) {
    try {
      AnimatorController("Wrong", json);
      // Reached only if the constructor accepts the text, which must fail the case as well.
      ADD_FAILURE() << json;
    } catch (const Solvane::FormatException& error) {
      EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
    }
  }
}

}  // namespace
