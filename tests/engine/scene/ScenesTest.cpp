/*
 * Covers the life of scenes and the ways to find things in them. Load only registers a scene; the
 * next frame calls the reader, here Read, and places the trees it returns, and Unload marks what
 * will be destroyed when the frame ends. The remaining tests look up nodes, components and layers
 * with parts switched off, reach a transform through the registry as scripts do, and destroy
 * objects after a delay.
 */
#include <string>
#include <vector>

#include "engine/registry/Registry.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneTypes.h"
#include "engine/scene/Scenes.h"

using namespace GantryEngine;

namespace {

// Not a Component itself: the searches below must find a component by an interface it merely
// implements.
struct Named {
  virtual ~Named() = default;
  virtual std::string GetTitle() const = 0;
};

class Map : public Component, public Named {
public:
  std::string GetTitle() const override { return GetNode().GetName() + (woken ? " awake" : " asleep"); }
  void OnCreate() override { woken = true; }

  bool woken = false;
};

std::vector<std::unique_ptr<SceneNode>> Read(const std::string& name) {
  // The failure strikes during RunFrame, not in Load, and must not keep the other scenes from
  // loading.
  if (name == "broken") throw Solvane::FormatException("broken");
  std::vector<std::unique_ptr<SceneNode>> trees;
  trees.push_back(SceneNode::CreateApart(name + " map"));
  trees.back()->AddComponent<Map>();
  return trees;
}

TEST(Scenes, LoadAtTheNextFrameAndUnloadAtItsEnd) {
  Host host;
  auto& scenes = GetScenes();
  scenes.SetReader(Read);
  const auto outside = SceneNode::Create("outside");

  const auto desert = scenes.Load("desert");
  scenes.Load("broken");
  const auto forest = scenes.Load("forest");
  // The broken scene counts as well until its reading is tried.
  EXPECT_EQ(scenes.GetAll().size(), 3U);
  EXPECT_FALSE(desert->Loaded());
  // Not read yet, so there is nothing to wait for: the scene is gone at once.
  scenes.Unload(forest);
  EXPECT_FALSE(forest);
  host.RunFrame(0.1F);
  EXPECT_TRUE(desert->Loaded());
  EXPECT_EQ(scenes.GetAll(), std::vector{desert});

  const Ref<SceneNode> map = scenes.FindNode("desert map");
  scenes.Unload(scenes.Get("desert"));
  EXPECT_FALSE(scenes.Get("desert"));
  EXPECT_TRUE(map->MarkedForDestruction());
  // Moving a marked node under one that stays does not save it, and a child it gets afterwards
  // goes with it.
  map->GetTransform().SetParent(&outside->GetTransform());
  const auto late = SceneNode::Create("late", &map->GetTransform());
  host.RunFrame(0.1F);
  EXPECT_FALSE(map || late);
  EXPECT_TRUE(outside);
}

TEST(Scenes, FindWhatIsInThem) {
  Host host;
  const auto hidden = SceneNode::Create("hidden");
  const auto child = SceneNode::Create("child", &hidden->GetTransform());
  hidden->SetTag("Track");
  hidden->SetActive(false);
  child->AddComponent<Map>();
  // FindComponent looks into switched-off nodes too, unlike the searches for nodes below. "asleep"
  // shows that OnCreate has not run, since the parent was never active while the component was
  // there.
  EXPECT_EQ(GetScenes().FindComponent<Named>()->GetTitle(), "child asleep");
  EXPECT_EQ(hidden->GetComponentBelow<Named>()->GetTitle(), "child asleep");
  EXPECT_FALSE(GetScenes().FindNodeWithTag("Track"));
  EXPECT_FALSE(GetScenes().FindNode("child"));
  hidden->SetActive(true);
  EXPECT_EQ(GetScenes().FindNodeWithTag("Track"), hidden);
  EXPECT_EQ(GetScenes().FindNode("child"), child);
  EXPECT_EQ(child->GetComponentInParents<Transform>(), &child->GetTransform());
  child->SetActive(false);
  // What counts is a node switched off below the starting one: the earlier search from the
  // inactive `hidden` succeeded because the child itself was on. Passing true includes such nodes.
  EXPECT_FALSE(hidden->GetComponentBelow<Named>());
  EXPECT_EQ(hidden->GetComponentBelow<Named>(true)->GetTitle(), "child awake");

  GetScenes().SetLayerName(5, "UI");
  EXPECT_EQ(GetScenes().GetLayer("UI"), 5);
  EXPECT_EQ(GetScenes().GetLayer("Default"), 0);
  EXPECT_EQ(GetScenes().GetLayer("Floor"), 8);
  EXPECT_EQ(GetScenes().GetLayer(""), -1);
  child->SetLayer(GetScenes().GetLayer("UI"));
  // A name without a layer leaves the node on the one it had, 5.
  child->SetLayer(GetScenes().GetLayer("unknown"));
  EXPECT_EQ(child->GetLayer(), 5);
}

TEST(Scenes, ShowTheirNodesToScripts) {
  Host host;
  Registry registry;
  RegisterScene(registry);
  const auto node = SceneNode::Create("node");
  const Type& type = *registry.Find("GantryEngine.SceneNode");
  const Value transform = type.FindMember("transform")->Get(Value(node));
  EXPECT_EQ(transform.GetType(), registry.Find("GantryEngine.Transform"));
  // The value refers to the node's own transform rather than to a copy, so setting a member
  // through it shows in the node.
  transform.GetType()->FindMember("localPosition")->Set(transform, Value(Vector3{1, 2, 3}));
  EXPECT_EQ(node->GetTransform().GetLocalPosition(), (Vector3{1, 2, 3}));
  EXPECT_EQ(transform.ToString(), "node (GantryEngine.Transform)");
}

TEST(Scenes, DestroyAfterScaledTimeTheEarliestRequestFirst) {
  Host host;
  GetTime().SetTimeScale(0.5F);
  const auto node = SceneNode::Create("node");
  const Ref<Component> part = node->AddComponent<Map>();
  Destroy(part, 0.1F);
  Destroy(node, 0.25F);
  // A later date does not put off an earlier one.
  Destroy(node, 10);
  int frames = 0;
  for (; node; ++frames) {
    // Half speed makes 0.05 scaled seconds a frame: the part's 0.1 is over after 2 frames, the
    // node's 0.25 after 5.
    EXPECT_EQ(bool(part), frames < 2);
    host.RunFrame(0.1F);
  }
  EXPECT_EQ(frames, 5);
  EXPECT_THROW(*node, Solvane::NullReferenceException);
  // Destroying through a reference whose node is gone does nothing, whereas following it throws.
  Destroy(node);
}

}  // namespace
