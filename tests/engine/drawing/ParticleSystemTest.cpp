/*
 * Counts the quads that particles and trails put on the picture, as a way to see how many are
 * alive. The fixture sets up a host with a device that draws nothing and a camera ten metres back;
 * a test adds an effect, lets Run advance the time in steps of a tenth of a second, and compares
 * the count of the last frame.
 */
#include "engine/drawing/Drawing.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneNode.h"

using namespace GantryEngine;

namespace {

class ParticleSystemTest : public testing::Test {
protected:
  ParticleSystemTest() : drawing(AddDrawing(host, std::make_unique<NullGraphicsDevice>())) {
    const auto camera = SceneNode::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({0, 0, -10});
  }

  template <class T>
  Ref<T> Add(Transform* parent = nullptr) {
    const auto added = SceneNode::Create("Effect", parent)->AddComponent<T>();
    added->SetSharedMaterial(&look);
    return added;
  }

  /// Quads on the picture after so many frames of a tenth of a second.
  int Run(int frames) {
    for (int i = 0; i < frames; ++i) host.RunFrame(0.1F);
    return drawing.GetDevice().GetCounts().triangles / 2;
  }

  // Declared before the host and so destroyed after it: the renderers only point to this material.
  Material look{*Shader::Find("Light")};
  Host host;
  Drawing& drawing;
};

TEST_F(ParticleSystemTest, EmitsUntilItIsStoppedAndPlaysOut) {
  const auto fire = Add<ParticleSystem>();
  fire->lifetime = {0.45F, 0.45F};
  fire->burst = 5;
  EXPECT_EQ(Run(1), 6);
  // With a lifetime of 0.45 a particle is seen at the ages 0, 0.1, 0.2, 0.3 and 0.4. Two frames
  // after the emission ends, the ages 0.2 to 0.4 are left, hence 3.
  EXPECT_EQ(Run(10), 5) << "a particle every frame, each seen in five of them";
  fire->emission = false;
  EXPECT_EQ(Run(2), 3);
  EXPECT_TRUE(fire->IsAlive());
  EXPECT_EQ(Run(10), 0);
  EXPECT_FALSE(fire->IsAlive());
}

TEST_F(ParticleSystemTest, AnEffectEndsAsAWhole) {
  const auto cloud = Add<ParticleSystem>();
  const auto sparks = Add<ParticleSystem>(&cloud->GetTransform());
  for (const auto& system : {cloud, sparks}) {
    system->looping = false;
    system->duration = 0.2F;
  }
  sparks->lifetime = {2, 2};
  cloud->destroyAtEnd = true;
  Run(15);
  EXPECT_FALSE(cloud->Playing());
  // After 1.5 seconds both have stopped emitting, but sparks live for 2. The parent counts as
  // alive, and isn't destroyed, until those below it are done.
  EXPECT_TRUE(cloud->IsAlive()) << "sparks are left";
  Run(10);
  EXPECT_FALSE(cloud);

  const auto stopped = Add<ParticleSystem>();
  const auto below = Add<ParticleSystem>(&stopped->GetTransform());
  stopped->Stop();
  EXPECT_FALSE(below->Playing());
}

TEST_F(ParticleSystemTest, ParticlesOfTheWorldStayWhereTheyWereBorn) {
  const auto smoke = Add<ParticleSystem>();
  smoke->speed = {};
  smoke->lifetime = {10, 10};
  smoke->simulationSpace = ParticleSystem::Space::World;
  Run(5);
  smoke->emission = false;
  smoke->GetTransform().SetPosition({0, 1000, 0});
  // Had the particles moved along with the node, they would be out of the camera's sight and the
  // count 0.
  EXPECT_EQ(Run(1), 5);
}

TEST_F(ParticleSystemTest, ATrailFollowsItsNode) {
  const auto trail = Add<TrailRenderer>();
  trail->time = 0.55F;
  EXPECT_EQ(Run(3), 0) << "it has not moved";
  for (int i = 1; i <= 20; ++i) {
    trail->GetTransform().SetPosition({float(i), 0, 0});
    Run(1);
  }
  // One frame after the last move, the points aged 0.1 to 0.5 are left, and five points make four
  // quads. Three frames later two points remain, which make one.
  EXPECT_EQ(Run(1), 4);
  trail->emitting = false;
  EXPECT_EQ(Run(3), 1);
  EXPECT_EQ(Run(3), 0);
}

}  // namespace
