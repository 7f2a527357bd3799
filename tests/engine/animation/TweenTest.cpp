/*
 * Checks the easing curves by themselves, then tweens that move a node through frames of a host.
 * The fixture's tweens are linear and count their completions, so a position follows from start,
 * target and time alone. Tests start, stop, seek or finish them between frames and read the node's
 * x.
 */
#include "engine/animation/Animation.h"
#include "engine/scene/Host.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/animation/LongFrame.h"

using namespace GantryEngine;

namespace {

TEST(Ease, IsOneFamilyAtBothEnds) {
  for (const auto& [name, type] : EnumTable(EaseType{})) {
    // Punch swings out and returns, so it ends at 0 where the others end at 1.
    const bool comesBack = type == EaseType::Punch;
    EXPECT_EQ(Ease(type, 0), 0) << name;
    EXPECT_EQ(Ease(type, 1), comesBack ? 0 : 1) << name;
    // Just inside both ends the curve must still be close to its end value, which rules out a jump
    // there.
    EXPECT_NEAR(Ease(type, 0.0001F), 0, 0.015F) << name;
    EXPECT_NEAR(Ease(type, 0.9999F), comesBack ? 0 : 1, 0.015F) << name;
    if (name.ends_with("InOut")) {
      EXPECT_NEAR(Ease(type, 0.5F), 0.5F, 1e-6F) << name;
      const std::string in(name.substr(0, name.size() - 3));
      const EaseType start = Solvane::EnumFromText<EaseType>(in).ValueOrDefault();
      // The first half of an InOut curve is its In curve at half size: for QuadInOut at 0.4 that
      // is 0.8 squared, halved, or 0.32.
      EXPECT_NEAR(Ease(type, 0.4F), Ease(start, 0.8F) / 2, 1e-6F) << name;
      // Relies on the order of the enumeration: the Out curve must directly follow its In curve.
      // The two mirror each other, as in 0.09 + 0.91 = 1 for the quadratic pair.
      const EaseType end = EaseType(int(start) + 1);
      EXPECT_NEAR(Ease(start, 0.3F) + Ease(end, 0.7F), 1, 1e-6F) << name;
    }
  }
  EXPECT_EQ(Ease(EaseType::QuadOut, 0.5F), 0.75F);
  EXPECT_GT(Ease(EaseType::BackOut, 0.7F), 1.05F);
}

class TweenTest : public testing::Test {
protected:
  TweenTest() { AddAnimation(host); }

  // The tween is returned without being started. A later SetOnComplete replaces the counting
  // handler, so such a tween no longer adds to completed.
  Tween MoveTo(float x, float seconds) {
    Tween tween = Tween::LocalPosition(node->GetTransform(), {x, 0, 0}, seconds);
    return tween.SetEase(EaseType::Linear).SetOnComplete([this] { ++completed; });
  }
  float GetX() const { return node->GetTransform().GetLocalPosition().x; }

  Host host;
  Ref<SceneNode> node = SceneNode::Create("ship");
  int completed = 0;
};

TEST_F(TweenTest, MovesFromTheNextFrameOnInScaledTime) {
  Tween tween;
  // An empty handle must bear these calls without a tween behind it.
  EXPECT_FALSE(tween.Running());
  tween.Stop();
  tween.Seek(1);

  bool started = false;
  // The step runs every frame, so the flag keeps it from starting the tween again. The 0.25
  // seconds of the starting frame do not count: after delay and half a second x is 4 + 4 * 0.5 =
  // 6, where counting them would give 7.
  host.AddToFrame(FrameStep::Input, [&] {
    if (!std::exchange(started, true)) tween = MoveTo(8, 1).SetDelay(0.5F).Start();
  });
  host.RunFrame(0.25F);
  node->GetTransform().SetLocalPosition({4, 0, 0});  // it sets out from here
  RunLongFrame(0.5F);
  EXPECT_EQ(GetX(), 4);
  RunLongFrame(0.5F);
  EXPECT_EQ(GetX(), 6);
  GetTime().SetTimeScale(0);
  RunLongFrame(10);
  EXPECT_EQ(GetX(), 6);
  GetTime().SetTimeScale(2);
  EXPECT_EQ(completed, 0);
  // At double speed 0.25 seconds are the missing half second.
  host.RunFrame(0.25F);
  EXPECT_EQ(GetX(), 8);
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(tween.Running());
}

TEST_F(TweenTest, MovesEveryKindOfValue) {
  const auto group = node->AddComponent<CanvasGroup>();
  RectTransform& place = RectTransform::Of(*node);
  Tween::Alpha(*group, 0, 1).Start();
  Tween::Offset(place, {10, 20}, 1).Start();
  Tween::LocalRotation(place, Quaternion::Euler({0, 0, 90}), 1).Start();
  RunLongFrame(0.5F);
  EXPECT_EQ(group->alpha, 0.5F);
  EXPECT_EQ(place.GetOffset(), (Vector2{5, 10}));
  EXPECT_NEAR(place.GetLocalEulerAngles().z, 45, 0.01F);
}

TEST_F(TweenTest, StopsFinishesAndSeeks) {
  Tween tween = MoveTo(8, 1).Start();
  RunLongFrame(0.5F);
  tween.Stop();
  RunLongFrame(0.5F);
  EXPECT_EQ(GetX(), 4);
  tween.Finish();  // it does not run
  EXPECT_EQ(GetX(), 4);
  EXPECT_EQ(completed, 0);

  // Starting again keeps the first origin, 0: at 0.75 seconds x is 8 * 0.75 = 6. Setting out anew
  // from 4 would give 7.
  tween.Start();
  tween.Seek(0.75F);
  EXPECT_EQ(GetX(), 6);
  host.RunFrame(0.125F);
  EXPECT_EQ(GetX(), 7);
  tween.Finish();
  EXPECT_EQ(GetX(), 8);
  EXPECT_EQ(completed, 1);

  // The curve ends at 2 and the value is not clamped: from 8 to 0 it goes twice the way, 8 - 8 * 2
  // = -8. Seek moves the node although the tween was never started.
  Tween curved = MoveTo(0, 1).SetCurve({{{0, 0, 0, 0}, {1, 2, 0, 0}}});
  curved.Seek(1);
  EXPECT_EQ(GetX(), -8);
}

TEST_F(TweenTest, HandlersStartOthersAndDestroyTheTarget) {
  Tween second = MoveTo(0, 0.5F);
  Tween first = MoveTo(8, 0.5F).SetOnComplete([&] { second.Start(); }).Start();
  first = {};  // a running tween needs no holder
  RunLongFrame(0.5F);
  EXPECT_EQ(GetX(), 8);
  host.RunFrame(0.25F);
  EXPECT_EQ(GetX(), 4);

  // The handler destroys the node while another tween still moves it. That one must end without
  // calling its own handler, so completed stays 0.
  second.SetOnComplete([&] { DestroyNow(node); });
  Tween other = MoveTo(100, 1).Start();
  host.RunFrame(0.25F);
  EXPECT_FALSE(node);
  RunLongFrame(1);
  EXPECT_FALSE(other.Running());
  EXPECT_EQ(completed, 0);
}

TEST_F(TweenTest, AHandlerThatThrowsStopsNobody) {
  // With no duration both complete in the same frame. The bad one was started first, so its
  // exception must be caught and logged for the good one to get its turn.
  Tween bad = MoveTo(1, 0).SetOnComplete([] { throw std::runtime_error("broken"); }).Start();
  Tween good = MoveTo(8, 0).Start();
  std::vector<std::string> logged;
  const auto subscription =
      GetLog().onMessage.Subscribe([&](LogLevel, const std::string& text) { logged.push_back(text); });
  host.RunFrame(0.1F);
  EXPECT_EQ(logged.size(), 1U);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(GetX(), 8);
}

}  // namespace
