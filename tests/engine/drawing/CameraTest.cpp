/*
 * Checks how a camera maps between places and pixels, which camera counts as the main one, and
 * what rays hit. The fixture looks straight down from a height of 10 onto a screen of 1000 by 2000
 * pixels, so world x runs to the right, world z up the screen, and depth is 10 minus y. The ray
 * test goes from a place to its pixel and back into the world, and so relies on the mapping
 * checked first.
 */
#include "engine/drawing/Camera.h"
#include "engine/drawing/Collider.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneNode.h"

using namespace GantryEngine;

namespace {

void ExpectNear(Vector3 found, Vector3 expected) {
  EXPECT_NEAR(Vector3::Distance(found, expected), 0, 0.002F)
      << found.ToString() << " is not " << expected.ToString();
}

class CameraTest : public testing::Test {
protected:
  CameraTest() {
    AddDrawing(host, std::make_unique<NullGraphicsDevice>(1000, 2000));
    camera = SceneNode::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({1, 10, 0});
    camera->GetTransform().SetEulerAngles({90, 0, 0});  // looks down, north is up
  }

  // Takes the number of a layer, while a cast takes a mask with one bit for each layer: layer 8 is
  // met by 1U << 8.
  Ref<PlaneCollider> AddCollider(Vector3 position, int layer) {
    const auto node = SceneNode::Create("Collider");
    node->GetTransform().SetPosition(position);
    node->SetLayer(layer);
    return node->AddComponent<PlaneCollider>();
  }

  Host host;
  Ref<Camera> camera;
};

TEST_F(CameraTest, FindsPixelsAndPlaces) {
  // On a taller screen the width is what stays: half of it shows 10 * 9 / 16 = 5.625 metres on 500
  // pixels. A place 2.25 metres right of the camera is thus 200 pixels from the middle, at 700.
  camera->fieldOfView =
      90;  // at 9:16 it sees 10 metres up and down from 10 metres away; this screen is taller
  ExpectNear(camera->WorldToScreen({1, 0, 0}), {500, 1000, 10});
  ExpectNear(camera->WorldToScreen({3.25F, 0, 5.625F}), {700, 1500, 10});
  ExpectNear(camera->ScreenToWorld({700, 1500, 10}), {3.25F, 0, 5.625F});
  EXPECT_LT(camera->WorldToScreen({1, 20, 0}).z, 0) << "behind the camera";

  camera->viewport = {0.5F, 0, 0.5F, 1};
  ExpectNear(camera->WorldToScreen({1, 0, 0}), {750, 1000, 10});
  camera->viewport = {0, 0, 1, 1};
  camera->orthographic = true;
  // Here the height holds as given: 20 metres on 1000 pixels are 50 pixels a metre, so 2 and 5
  // metres from the middle give 600 and 1250.
  camera->halfHeight = 20;
  ExpectNear(camera->WorldToScreen({3, 0, 5}), {600, 1250, 10});
  const Ray ray = camera->GetRayAt({600, 1250});
  ExpectNear(ray.direction, {0, -1, 0});
  // The ray starts on the near plane, not at the camera, hence the shorter way to the floor.
  ExpectNear(ray.GetPoint(10 - camera->nearClipPlane), {3, 0, 5});
}

TEST_F(CameraTest, TheMainOneIsTheFirstThatIsSwitchedOn) {
  EXPECT_FALSE(Camera::GetMain());
  camera->GetNode().SetTag("MainCamera");
  EXPECT_EQ(Camera::GetMain(), camera);
  camera->GetNode().SetActive(false);
  EXPECT_FALSE(Camera::GetMain());
}

TEST_F(CameraTest, RaysHitTheNearestColliderOfTheirLayers) {
  const auto floor = AddCollider({}, 8);
  const auto raft = AddCollider({2, 1, 0}, 3);
  raft->size = {1, 1};
  raft->GetTransform().SetLocalScale({2, 4, 2});
  // Turned by 45 degrees, the square of 2 by 2 metres reaches 1.414 from its middle, to x = 3.414.
  // The ray at 3.4 below hits only if both turn and scale count; unturned, the raft would end at
  // 3.
  raft->GetTransform().SetEulerAngles({0, 45, 0});

  const auto cast = [this](Vector3 at, std::uint32_t mask) {
    const Vector3 pixel = camera->WorldToScreen(at);
    return Collider::Cast(camera->GetRayAt({pixel.x, pixel.y}), mask);
  };
  ExpectNear(cast({3.7F, 0, 1.2F}, 1U << 8).value().point, {3.7F, 0, 1.2F});
  EXPECT_FALSE(cast({5.1F, 0, 0}, ~0U)) << "beside the floor";
  EXPECT_EQ(cast({2, 0, 0}, ~0U).value().collider, raft);
  EXPECT_NEAR(cast({2, 0, 0}, ~0U).value().point.y, 1, 0.001F);
  EXPECT_EQ(cast({2, 0, 0}, 1U << 8).value().collider, floor);
  const auto raftIsBelow = [] {  // at the corner that it shows to the right
    const auto hit = Collider::Cast({{3.4F, 5, 0}, {0, -1, 0}}, 1U << 3);
    return hit && std::abs(hit->distance - 4) < 0.001F;
  };
  EXPECT_TRUE(raftIsBelow());
  EXPECT_FALSE(Collider::Cast({{2, 5, 0}, {0, 1, 0}})) << "away from it";
  // With a scale of zero there is no way back into the collider's own space, so the cast must
  // report no hit. The raft has to be found again once the scale returns.
  raft->GetTransform().SetLocalScale({});
  EXPECT_FALSE(raftIsBelow()) << "shrunk to nothing";
  raft->GetTransform().SetLocalScale(Vector3::one * 2);
  EXPECT_TRUE(raftIsBelow());
  raft->SetEnabled(false);
  EXPECT_FALSE(raftIsBelow());
}

}  // namespace
