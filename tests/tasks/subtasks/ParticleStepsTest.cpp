#include "engine/drawing/ParticleSystem.h"
#include "engine/resources/Instantiate.h"
#include "tasks/script/TaskReader.h"
#include "tests/engine/resources/TestScenery.h"
#include "tests/tasks/TaskTest.h"

namespace {

/// With the game's own effects: an explosion takes a bit more than a second, an engine's fire has no end.
class ParticleStepsTest : public TaskTest {
protected:
  ParticleStepsTest() {
    GantryEngine::AddResources(host, GetResourcesWithScenery());
    GetScenes().SetLayerName(5, "Tutorial");
  }

  std::shared_ptr<TaskStatus> Start(const std::string& step, const NamedValues& parameters = {}) {
    TaskSettings::Instance().Clear();
    const std::string script = R"(include "Data/tasks/steps" task A {
        params { object a; object b; object result; } group consecutive { )" +
                               step + " } }";
    TaskSettings::Instance().Merge({{"A", TaskReader(script, "script").Parse().front()}});
    return Execute("A", parameters);
  }
  int CountFrames(const TaskStatus& status) {
    int frames = 0;
    for (; !status.Completed() && frames < 100; ++frames) RunFrames(1);
    return frames;
  }
  static std::vector<Vector3> GetPlaces(std::string_view name) {
    std::vector<Vector3> places;
    for (const Transform* root : GetScenes().GetPersistent().GetRoots())
      if (root->GetNode().GetName() == name) places.push_back(root->GetPosition());
    return places;
  }

  const Ref<SceneNode> node = SceneNode::Create("Node");
};

TEST_F(ParticleStepsTest, AGridOfEffectsCleansUpBehindItself) {
  node->GetTransform().SetEulerAngles({0, 90, 0});
  const Ref<SceneNode> blueprint = GetResources().Load<SceneNode>("Fx/Explosion");
  const auto status =
      Start("SpawnParticles(anchor: a, blueprint: b, center: \"1,0,0\", size: \"4,0,0\", stepX: 2);",
            {{"a", &node->GetTransform()}, {"b", blueprint}});
  const auto places = GetPlaces("Explosion");
  ASSERT_EQ(places.size(), 3);
  for (int i = 0; i < 3; ++i)  // along the anchor's right, which is the world's -z
    EXPECT_LT(Vector3::Distance(places[i], {1, 0, 2.0F - 2.0F * static_cast<float>(i)}), 1e-5F);
  EXPECT_GT(CountFrames(*status), 4);
  EXPECT_TRUE(status->Succeeded());
  RunFrames(3);
  EXPECT_EQ(GetPlaces("Explosion").size(), 0);
}

TEST_F(ParticleStepsTest, ASingleEffect) {
  node->GetTransform().SetPosition({10, 0, 0});
  const auto status = Start(
      "SpawnSingleParticle(path: \"Models/Engine\", container: a, position: \"1,0,0\", layer: \"Tutorial\", "
      "autoDestroyTime: 0.5, instance: result);",
      {{"a", &node->GetTransform()}});
  EXPECT_TRUE(status->Succeeded());
  const auto effect = status->GetParameterValue<Ref<SceneNode>>("result");
  EXPECT_EQ(effect->GetTransform().GetPosition(), (Vector3{11, 0, 0}));
  EXPECT_EQ(effect->GetLayer(), 5);
  RunFrames(3);
  EXPECT_FALSE(effect);

  EXPECT_GT(CountFrames(*Start("SpawnSingleParticle(path: \"Fx/Explosion\", waitForCompletion: true);")), 4);
}

TEST_F(ParticleStepsTest, EffectsEnd) {
  const auto make = [] { return Instantiate(GetResources().Load<SceneNode>("Models/Engine")); };
  const auto stopped = make(), timed = make(), cut = make();
  RunFrames(4);
  Start(
      "SetParticleSystemSimulationSpace(source: a, simulationSpace: \"world\"); "
      "StopParticleSystem(source: a, destroyOnDead: true, timeout: 9);",
      {{"a", stopped}});
  Start("DestroyParticlesOnDead(source: a, timeout: 2);", {{"a", timed}});
  Start("StopParticleSystem(source: a, destroyOnDead: true);", {{"a", &cut->GetTransform()}});
  RunFrames(1);
  EXPECT_FALSE(cut);
  EXPECT_EQ(stopped->GetComponent<ParticleSystem>()->simulationSpace, ParticleSystem::Space::World);
  RunFrames(5);
  EXPECT_FALSE(stopped);
  EXPECT_TRUE(timed);
  RunFrames(5);
  EXPECT_FALSE(timed);
}

}  // namespace
