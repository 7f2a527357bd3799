/*
 * Covers two kinds of singleton: one that is a component in the scene and one that is a plain
 * object made on demand. The scene tests let Manager write its beginnings and endings into a
 * static list, then compare that list with what Instance, IsReady and IsAvailable report. The
 * order of adding, waking, asking and destroying is what each test varies.
 */
#include "foundation/singletons/SceneActorSingleton.h"
#include "foundation/singletons/Singleton.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

class Manager : public SceneActorSingleton<Manager> {
public:
  static void Describe(Class<Manager>& c) { c.Name("Sample.Manager"); }
  static inline Lines told;

protected:
  // Asks for Instance() while it is being initialised, so the instance must already be registered
  // when this hook runs.
  void Initialize() override { told.push_back(Instance()->GetNode().GetName() + " begins"); }
  void Destroy() override { told.push_back(GetNode().GetName() + " ends"); }
};
class SpecialManager : public Manager {};

// No test may add this component: the error about a missing singleton is reported only for a class
// that never had an instance.
class Missing : public SceneActorSingleton<Missing> {
public:
  static void Describe(Class<Missing>& c) { c.Name("Sample.Missing"); }
};

/// Looks for the manager when everything ends.
class Label : public Component {
public:
  void OnDestroy() override { found = bool(Manager::Instance()); }
  static inline bool found = false;
};

class SingletonTest : public FoundationTest {
protected:
  // The list is static and outlives a test, so it is emptied before each one.
  SingletonTest() { Manager::told.clear(); }
};

TEST_F(SingletonTest, AMissingOneThrowsWhenItIsUsed) {
  Missing::IfAvailable([](Missing&) { FAIL(); });
  EXPECT_EQ(logged, Lines{});
  // Instance() itself only logs and gives an empty reference; the exception comes from using that
  // reference.
  EXPECT_THROW(Missing::Instance()->GetNode(), NullReferenceException);
  EXPECT_EQ(logged, Lines{"Error: Missing Singleton 'Missing'"});
}

TEST_F(SingletonTest, IsFoundAndInitialisedOnceBeforeItWakes) {
  const auto node = SceneNode::Create("asleep");
  node->SetActive(false);
  const Ref<Manager> manager = node->AddComponent<SpecialManager>();
  // IsAvailable finds the sleeping component without initialising it, which is why the list is
  // still empty on the next line.
  EXPECT_TRUE(!Manager::IsReady() && Manager::IsAvailable());
  EXPECT_EQ(Manager::told, Lines{});
  EXPECT_EQ(Manager::Instance(), manager);
  EXPECT_TRUE(Manager::IsReady());
  node->SetActive(true);
  EXPECT_EQ(Manager::told, Lines{"asleep begins"});

  Manager::Dispose();
  // Dispose ends readiness at once, while the component itself lives until the next frame.
  EXPECT_TRUE(!Manager::IsReady() && manager);
  host.RunFrame(0.01F);
  EXPECT_TRUE(!Manager::IsAvailable() && !manager);
  logged.clear();
  EXPECT_FALSE(Manager::Instance());
  EXPECT_EQ(logged, Lines{}) << "Only a class that never had an instance is reported";
}

TEST_F(SingletonTest, ASecondOneChangesNothingUntilItEnds) {
  const auto first = SceneNode::Create("first")->AddComponent<Manager>();
  const auto second = SceneNode::Create("second")->AddComponent<Manager>();
  EXPECT_EQ(logged, Lines{"Error: Two instances of the same singleton '" + second->ToString() + "'"});
  EXPECT_EQ(Manager::Instance(), first);
  // The end of the second one also resets the singleton, though the first was in use. The next
  // Instance() therefore finds the first again and initialises it a second time.
  DestroyNow(Ref<SceneNode>(&second->GetNode()));
  EXPECT_FALSE(Manager::IsReady());
  EXPECT_EQ(Manager::Instance(), first);
  EXPECT_EQ(Manager::told, (Lines{"first begins", "second ends", "first begins"}));
}

TEST_F(SingletonTest, OneThatEndedBeforeItWokeDoesNotCountForTheNext) {
  const auto node = SceneNode::Create("asleep");
  node->SetActive(false);
  node->AddComponent<Manager>();
  EXPECT_TRUE(Manager::Instance());
  // Destroyed before it ever woke, it writes no "ends" line. The next one must still begin by
  // itself.
  DestroyNow(node);
  SceneNode::Create("next")->AddComponent<Manager>();
  EXPECT_EQ(Manager::told, (Lines{"asleep begins", "next begins"}));
}

TEST_F(SingletonTest, IsNotBroughtBackByThoseThatEndWithIt) {
  const auto node = SceneNode::Create("node");
  node->AddComponent<Manager>();
  node->AddComponent<Label>();
  Destroy(node);
  host.RunFrame(0.01F);
  EXPECT_FALSE(Label::found);
  EXPECT_EQ(Manager::told, (Lines{"node begins", "node ends"}));
}

class Queue : public Singleton<Queue> {
public:
  int initialized = 0;

private:
  // Runs while the object is being made, so Instance() must already give this object here instead
  // of making another.
  void Initialize() override { Instance().initialized++; }
};

TEST(PlainSingleton, IsMadeOnFirstUse) {
  EXPECT_EQ(Queue::Instance().initialized, 1);
  EXPECT_EQ(&Queue::Instance(), &Queue::Instance());
}

TEST(PlainSingleton, EndsWithTheHost) {
  {
    const Host host;
    Queue::Instance().initialized = 5;
  }
  // A surviving object would still hold 5; the 1 shows that a new one was made and initialised.
  EXPECT_EQ(Queue::Instance().initialized, 1);
}

}  // namespace
