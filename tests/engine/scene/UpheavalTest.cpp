// Every hook and routine does something drastic to a random part of the scene: destroys, switches, moves,
// creates, loads. Each component checks that it is called only as its state allows; the tree is checked after
// every frame.

#include <random>
#include <string>
#include <vector>

#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

// Hooks, routines and the signal mostly end in Restless::Check, which judges the call by the
// component's flags, records it and calls Upheave; that may change the scene and so set off
// further hooks within the first. All chance comes from `dice`, and what can be hit is picked from
// `nodes`, whose references may have lost their node. The test drives this through 1000 frames,
// compares the tree with its own reckoning after each, and finally counts `alive` to see that no
// component was left over.
class Restless;

std::mt19937 dice;
std::vector<Ref<SceneNode>> nodes;
Event<> signal;
int alive = 0;
int calls = 0;

void Upheave();

class Restless : public Component {
public:
  Restless() { ++alive; }
  ~Restless() override {
    --alive;
    // A component that never came to life may go without OnDestroy; one that got OnCreate must
    // have had OnDestroy too.
    EXPECT_TRUE(!enabled && created == destroyed);
  }

  void OnCreate() override { Check("OnCreate", created, !created && !destroyed); }
  void OnEnable() override { Check("OnEnable", enabled, created && !enabled && !destroyed); }
  void OnStart() override {
    // Added before Check, whose upheaval may disable this very component: its OnDisable then finds
    // the handler to remove.
    signal.Add(this, &Restless::OnSignal);
    Check("OnStart", started, enabled && !started);
  }
  void OnUpdate() override { Check("OnUpdate", started, enabled && started); }
  void OnLateUpdate() override { Check("OnLateUpdate", started, enabled && started); }
  void OnPaused(bool) override { Check("OnPaused", created, created && !destroyed); }
  void OnSignal() { Check("OnSignal", created, created && !destroyed); }
  void OnDisable() override {
    signal.Remove(this, &Restless::OnSignal);
    EXPECT_TRUE(enabled);
    // Cleared here because Check can only set a flag, and before Upheave, so that nested hooks
    // already see the component as disabled.
    enabled = false;
    Upheave();
  }
  void OnDestroy() override { Check("OnDestroy", destroyed, created && !enabled && !destroyed); }

  Routine Work() {
    for (int i = 0; i < 3; ++i) {
      // Does not ask for `enabled`, since routines outlast the switching off of their component.
      Check("routine", worked, !destroyed);
      switch (dice() % 4) {
        case 0: co_yield Frame{}; break;
        case 1: co_yield EndOfFrame{}; break;
        case 2: co_yield Seconds{0.05F}; break;
        // Waits for another run of itself, so chains of nested routines of random depth arise.
        default: co_yield Work();
      }
    }
  }

private:
  void Check(const char* hook, bool& flag, bool allowed) {
    EXPECT_TRUE(allowed && Alive()) << hook << created << enabled << started << destroyed;
    // The caller worked out `allowed` from the flags as they were. The new state must be recorded
    // before Upheave, because hooks nested in it are judged by the same flags.
    flag = true;
    ++calls;
    Upheave();
  }

  bool created = false, enabled = false, started = false, destroyed = false, worked = false;
};

// May return a reference whose node is gone; callers test it or rely on the exception from
// following it.
Ref<SceneNode> Pick() { return nodes.empty() ? nullptr : nodes[dice() % nodes.size()]; }

void Change(const Ref<SceneNode>& node) {
  // May be empty. Cases that follow it then throw, and Upheave catches that.
  const auto component = node->GetComponent<Restless>();
  switch (dice() % 14) {
    case 0: Destroy(node); break;
    case 1: Destroy(node, 0.1F); break;
    case 2: DestroyNow(node); break;
    case 3: Destroy(component); break;
    case 4: DestroyNow(component); break;
    case 5: node->SetActive(!node->Active()); break;
    case 6: component->SetEnabled(!component->Enabled()); break;
    // The pick may be the node itself or stand below it, in which case the move is refused with an
    // exception.
    case 7: node->GetTransform().SetParent(&Pick()->GetTransform(), dice() % 2 == 0); break;
    case 8: node->GetTransform().SetParent(nullptr); break;
    case 9: node->GetTransform().SetSiblingIndex(int(dice() % 5)); break;
    case 10: component->StopAllRoutines(); break;
    case 11:
      if (component->ActiveAndEnabled()) component->StartRoutine(component->Work());
      break;
    case 12: GetScenes().Load("stored"); break;
    default: GetScenes().Unload(GetScenes().Get("stored"));
  }
}

std::unique_ptr<SceneNode> MakeTree() {
  auto tree = SceneNode::CreateApart("tree");
  tree->AddComponent<Restless>();
  for (int i = 0; i < 3; ++i) {
    // The branches can be picked while the tree still stands apart, so changes also hit nodes that
    // were not placed yet.
    nodes.push_back(SceneNode::Create("branch", &tree->GetTransform()));
    nodes.back()->AddComponent<Restless>();
    // The middle one of the three is switched off, so its component's creation is put off until
    // something activates it.
    nodes.back()->SetActive(i != 1);
  }
  return tree;
}

void Create() {
  // Keeps growth in bounds. References to destroyed nodes count too until the test sweeps them out
  // after the frame.
  if (nodes.size() > 200) return;
  const auto parent = Pick();
  switch (dice() % 3) {
    case 0: nodes.push_back(GetScenes().Place(MakeTree())); break;
    case 1: nodes.push_back(SceneNode::Create("twig", parent ? &parent->GetTransform() : nullptr)); break;
    default: break;
  }
  // Often a node that has one already, so several of these components may share a node.
  if (const auto node = Pick()) node->AddComponent<Restless>();
}

void Upheave() {
  static int depth = 0;
  // Goes on in one of three calls and at most three deep; without the limit, hooks and upheavals
  // could call each other until the stack ran out.
  if (depth >= 3 || dice() % 3 != 0) return;
  ++depth;
  try {
    if (dice() % 2 == 0) Create();
    if (const auto node = Pick()) Change(node);
  } catch (const Solvane::Exception&) {
    // What was picked is gone, lacks the component, or cannot be moved there.
  }
  // Stands behind the handler so that a refused change lowers the depth as well; otherwise three
  // of them would stop the upheavals for good.
  --depth;
}

void CheckTree(const Transform& place, bool activeAbove) {
  const SceneNode& node = place.GetNode();
  // A node is active in the scene if it and all above it are on. This is worked out anew on the
  // way down and compared with what the node says.
  const bool active = activeAbove && node.Active();
  EXPECT_TRUE(node.Alive());
  EXPECT_EQ(node.ActiveInScene(), active);
  for (const Transform* child : place.GetChildren()) {
    EXPECT_EQ(child->GetParent(), &place);
    EXPECT_EQ(child->GetNode().GetScene(), node.GetScene());
    CheckTree(*child, active);
  }
}

TEST(Upheaval, EveryHookMayChangeEverything) {
  // A fixed seed makes the generator give the same numbers in each run, so a failure can be
  // repeated.
  dice.seed(7);
  {
    Host host;
    GetScenes().SetReader([](const std::string&) {
      std::vector<std::unique_ptr<SceneNode>> trees;
      for (int i = 0; i < 2 && nodes.size() < 200; ++i) trees.push_back(MakeTree());
      return trees;
    });
    for (int frame = 0; frame < 1000; ++frame) {
      // Refills the scene as long as destruction outpaces creation.
      if (nodes.size() < 100) nodes.push_back(GetScenes().Place(MakeTree()));
      host.RunFrame(1 / 60.0F);
      signal.Raise();
      // Switches after each frame: frame 0 runs awake, frame 1 paused, frame 2 awake again.
      host.SetPaused(frame % 2 == 0);
      std::erase_if(nodes, [](const auto& node) { return !node; });
      for (const Transform* root : GetScenes().GetPersistent().GetRoots()) CheckTree(*root, true);
      for (const auto& scene : GetScenes().GetAll())
        for (const Transform* root : scene->GetRoots()) CheckTree(*root, true);
    }
  }
  nodes.clear();
  EXPECT_EQ(alive, 0);
  // Guards against a run in which the scene died out early and the checks passed for lack of
  // calls.
  EXPECT_GT(calls, 100'000);
}

}  // namespace
