/*
 * Pins down the order in which a Host calls hooks, routines and frame steps. Witness components
 * and small step callbacks write into the shared `lines`, and Take hands over what has gathered
 * since the last look, so the expectations follow one scene from template through placing, frames
 * and pauses to the end of its host. The other tests cover updates after a call of the base's
 * hook, time after a stay in the background, and the refusal of a duplicate service.
 */
#include <memory>
#include <string>
#include <vector>

#include "engine/registry/Value.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

using Lines = std::vector<std::string>;
Lines lines;

/// Writes down what is called on it.
class Witness : public Component {
public:
  void OnCreate() override { Note("create"); }
  void OnEnable() override { Note("enable"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late update"); }
  void OnDisable() override { Note("disable"); }
  void OnDestroy() override { Note("destroy"); }
  void OnPaused(bool paused) override { Note(paused ? "pause" : "resume"); }
  void OnQuit() override { Note("quit"); }

  Routine Work() {
    Note("routine begins");
    co_yield Frame{};
    Note("routine goes on");
    co_yield EndOfFrame{};
    Note("routine at the end");
  }

  void Note(const std::string& what) { lines.push_back(GetNode().GetName() + " " + what); }
};

// Leaves the list empty, so that an expectation covers just the calls since the one before.
Lines Take() { return std::exchange(lines, {}); }

TEST(Frame, CallsEverythingInItsOrder) {
  lines.clear();
  {
    Host host;
    const std::pair<FrameStep, const char*> steps[] = {
        {FrameStep::Sound, "sound"},         {FrameStep::Panels, "panels"}, {FrameStep::Cameras, "cameras"},
        {FrameStep::Meshes, "meshes"},       {FrameStep::Layout, "layout"}, {FrameStep::Tweens, "tweens"},
        {FrameStep::Animators, "animators"}, {FrameStep::Input, "input"}};
    // Sound is registered first and input last, while the frame is expected to begin with input
    // and end with sound: the step decides, not the order of adding.
    for (const auto& [step, name] : steps) host.AddToFrame(step, [name = name] { lines.emplace_back(name); });

    // A template: a switched-off part wakes later; what stands further up is created first.
    auto tree = SceneNode::CreateApart("ship");
    const auto hull = SceneNode::Create("hull", &tree->GetTransform());
    const auto trail = SceneNode::Create("trail", &tree->GetTransform());
    trail->SetActive(false);
    trail->AddComponent<Witness>();
    // The hull gets its component before the ship does, yet "ship create" is expected first,
    // because creation goes down the tree.
    hull->AddComponent<Witness>();
    const auto ship = tree->AddComponent<Witness>();
    EXPECT_EQ(tree->GetComponentBelow<Witness>(), ship);
    // Nothing is called while the tree stands apart; the hooks wait for Place.
    EXPECT_EQ(Take(), Lines{});

    GetScenes().Place(std::move(tree));
    EXPECT_EQ(Take(), (Lines{"ship create", "hull create", "ship enable", "hull enable"}));
    // Runs up to its first pause at once, without waiting for a frame.
    ship->StartRoutine(ship->Work());
    EXPECT_EQ(Take(), Lines{"ship routine begins"});

    // The first frame also tells both components that the application is not paused, hence the
    // "resume" between start and update. Starting goes ship before hull, updating hull before
    // ship.
    host.RunFrame(0.1F);
    EXPECT_EQ(Take(), (Lines{"input", "ship start", "hull start", "ship resume", "hull resume", "hull update",
                             "ship update", "ship routine goes on", "tweens", "animators", "hull late update",
                             "ship late update", "layout", "meshes", "cameras", "panels", "sound",
                             "ship routine at the end"}));

    // Activated in a late step, it starts before anything draws it, and its first update is the next frame's.
    host.AddToFrame(FrameStep::Animators, [&] { trail->SetActive(true); });
    // Only marks the hull: it still gets this frame's update and late update, and is disabled and
    // destroyed between the meshes and the cameras.
    Destroy(hull);
    host.RunFrame(0.1F);
    EXPECT_EQ(Take(), (Lines{"input", "hull update", "ship update", "tweens", "animators", "trail create",
                             "trail enable", "trail start", "trail late update", "hull late update",
                             "ship late update", "layout", "meshes", "hull disable", "hull destroy",
                             "cameras", "panels", "sound"}));
    // The reference turns false by itself once the node is destroyed.
    EXPECT_FALSE(hull);

    host.SetPaused(true);
    // Repeating the state calls nobody, so one "pause" per component is expected.
    host.SetPaused(true);
    host.SetPaused(false);
    EXPECT_EQ(Take(), (Lines{"ship pause", "trail pause", "ship resume", "trail resume"}));
  }
  // The host has ended with the block. It goes through the components in three rounds, so
  // everybody hears of the quitting before the first is disabled, and everybody is disabled before
  // the first is destroyed.
  EXPECT_EQ(Take(), (Lines{"ship quit", "trail quit", "ship disable", "trail disable", "ship destroy",
                           "trail destroy"}));
}

class CallsItsBase : public Component {
public:
  void OnUpdate() override {
    // The point of the test: calling the base's hook must not end the updates of this component in
    // later frames.
    Component::OnUpdate();
    ++updates;
  }
  int updates = 0;
};
class InheritsItsUpdate : public CallsItsBase {
public:
  static void Describe(Class<InheritsItsUpdate>& c) { c.Name("Tests.InheritsItsUpdate"); }
  int lateUpdates = 0;

private:
  // Being private does not matter to a call through the base's virtual function, so the engine
  // still reaches it.
  void OnLateUpdate() override {
    CallsItsBase::OnLateUpdate();
    ++lateUpdates;
  }
};

TEST(Frame, UpdatesGoOnAfterACallOfTheBase) {
  Host host;
  const auto node = SceneNode::Create("node");
  const auto byCode = node->AddComponent<InheritsItsUpdate>();
  // The same class added by its registered type instead of its C++ type; both ways must give a
  // component that is updated in all three frames.
  const auto byType = node->AddComponent(TypeOf<InheritsItsUpdate>()).As<InheritsItsUpdate>();
  for (int i = 0; i < 3; ++i) host.RunFrame(0.1F);
  for (const auto& component : {byCode, byType}) {
    EXPECT_EQ(component->updates, 3);
    EXPECT_EQ(component->lateUpdates, 3);
  }
}

TEST(Frame, TheBackgroundDrawsNothingAndTheReturnDoesNotJump) {
  Host host;
  int drawn = 0;
  host.AddToFrame(FrameStep::Cameras, [&] { ++drawn; });
  GetHost().SetPaused(true);
  // A paused host still runs the frame but leaves out the cameras' step, so `drawn` stays 0.
  host.RunFrame(0.1F);
  EXPECT_EQ(drawn, 0);

  GetHost().SetPaused(false);
  GetTime().SetTimeScale(3);
  // Two minutes at threefold speed would be 360 scaled seconds. The scaled step is held at 1, so
  // that nothing leaps ahead, while the unscaled one reports the full 120.
  host.RunFrame(120);
  EXPECT_EQ(drawn, 1);
  EXPECT_FLOAT_EQ(GetTime().GetDeltaTime(), 1);
  EXPECT_EQ(GetTime().GetUnscaledDeltaTime(), 120);
}

TEST(Host, RefusesASecondServiceOfOneKind) {
  Host host;
  const Time* first = &GetTime();
  // The refusal must leave the first service in place, which the comparison of addresses shows.
  EXPECT_THROW(host.Add(std::make_unique<Time>()), Solvane::InvalidOperationException);
  EXPECT_EQ(&GetTime(), first);
}

}  // namespace
