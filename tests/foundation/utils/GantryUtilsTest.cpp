/*
 * Exercises the helpers for searching and changing a scene tree, loading and attaching blueprints,
 * swapping shaders, facing the camera and clearing away finished particles. Most tests share one
 * small tree of ships, bodies and engines, whose repeated names show which match a search prefers.
 * Helpers that delete or react over time need frames before their effect can be seen.
 */
#include "engine/drawing/MeshRenderer.h"
#include "foundation/utils/GantryUtils.h"
#include "foundation/utils/LookAtCamera.h"
#include "foundation/utils/ParticleCleaners.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;
using namespace Solvane::GantryUtils;

namespace {

class Part : public Component {
public:
  static void Describe(Class<Part>& c) {
    // The private field lets the test of cloning tell which fields are copied.
    c.Name("Sample.Part").Field<&Part::size>("size").Field<&Part::secret>("secret").Private();
  }
  int size = 1, secret = 1;
};

class GantryUtilsTest : public FoundationTest {
protected:
  static Ref<SceneNode> Add(const char* name, const Ref<SceneNode>& parent) {
    return SceneNode::Create(name, &parent->GetTransform());
  }
  static std::string Names(const std::vector<Ref<SceneNode>>& nodes) {
    std::string names;
    for (const auto& node : nodes) names += node->GetName() + " ";
    return names;
  }

  //  ship ── body ── engine ── flame
  //      └── body ── engine (inactive)
  const Ref<SceneNode> ship = SceneNode::Create("ship");
  // Members are initialised in the order of declaration, so each parent must stand before its
  // children.
  const Ref<SceneNode> body = Add("body", ship), engine = Add("engine", body), flame = Add("flame", engine);
  const Ref<SceneNode> body2 = Add("body", ship), engine2 = Add("engine", body2);
};

TEST_F(GantryUtilsTest, FindInTheTree) {
  engine2->SetActive(false);
  const auto part = engine->AddComponent<Part>();
  const auto part2 = engine2->AddComponent<Part>();
  EXPECT_EQ(GetSceneNodeByName(*ship, "body/engine/flame"), flame);
  // A name is looked for among direct children only; deeper nodes need a path such as the one
  // above.
  EXPECT_FALSE(HasSceneNodeByName(*ship, "engine"));
  EXPECT_EQ(GetComponentByName<Part>(*body, "engine"), part);
  EXPECT_FALSE(GetComponentByName<Part>(*ship, "nobody"));
  EXPECT_EQ(GetComponentInChildren<Part>(*ship), part);
  // Also shows that an inactive node is searched, since the second engine is switched off.
  EXPECT_EQ(GetComponentInChildren<Part>(*ship, "body"), part2) << "The last child of a name counts";
  EXPECT_FALSE(GetComponentInChildren<Part>(*ship, "body/nobody"));
  EXPECT_EQ(GetComponentsRecursive<Part>(*engine).size(), 2);
  // Matches anywhere in the name and at any depth, inactive nodes included; "ship" and "body" have
  // no e.
  EXPECT_EQ(Names(FindSceneNodesContaining(*ship, "e")), "engine flame engine ");
  EXPECT_EQ(FindSceneNodeContaining(*ship, "ship"), ship);
  EXPECT_EQ(GetHierarchyPath(flame->GetTransform(), &body->GetTransform()), "body/engine/flame");
  EXPECT_EQ(GetHierarchyPath(flame->GetTransform()), "ship/body/engine/flame");
}

TEST_F(GantryUtilsTest, ChangeTheTree) {
  GetScenes().SetLayerName(5, "Effects");
  SetLayerRecursively(*body, "Effects");
  // Undoes the line before for the whole tree: body returns to layer 0, and the engine's branch
  // then moves to 7, so the sum below is 0 + 7.
  ReplaceLayerRecursively(*ship, "Effects", "Default");
  SetLayerRecursively(*engine, 7);
  EXPECT_EQ(body->GetLayer() + flame->GetLayer(), 7);
  // An unknown layer name throws before any node is changed, as the unchanged flame shows.
  EXPECT_THROW(SetLayerRecursively(*ship, "Nothing"), ArgumentException);
  EXPECT_EQ(flame->GetLayer(), 7);

  SetChildrenActive(*ship, false);
  // Only the direct children are switched off. The engine keeps its own flag, though it cannot be
  // active in the scene below an inactive body.
  EXPECT_TRUE(ship->Active() && !body->Active() && !body2->Active() && engine->Active());
  SetActiveRecursively(*ship, true);
  EXPECT_TRUE(flame->ActiveInScene());

  const auto part = flame->AddComponent<Part>();
  part->size = part->secret = 5;
  CloneComponents(std::vector{part}, *body);
  const auto copy = body->GetComponent<Part>();
  // 5 * 10 + 1: the public size was copied, while the private secret kept its default of 1.
  EXPECT_EQ(copy->size * 10 + copy->secret, 51);
  RemoveComponents<Part>(*body);

  RectTransform::Of(*body2);
  RectTransform::Of(*flame).SetAnchorMin({0, 0});  // the anchors must not matter
  flame->GetTransform().SetLocalPosition({1, 2, 3});
  body2->GetTransform().SetPosition({1, 0, 0});
  // Keeps the local position, not the one in the world: (1, 2, 3) below a parent at (1, 0, 0)
  // gives (2, 2, 3).
  AttachToParent(*flame, &body2->GetTransform());
  EXPECT_EQ(flame->GetTransform().GetPosition(), (Vector3{2, 2, 3}));
  EXPECT_EQ(GlobalToLocal(body2->GetTransform(), {2, 2, 3}), (Vector3{1, 2, 3}));
  DestroyChildren(body2->GetTransform());
  host.RunFrame(0.01F);
  // The flame and the second engine went as children of the second body, the copy through
  // RemoveComponents; all of them vanish with the frame.
  EXPECT_FALSE(flame || engine2 || copy);
}

TEST_F(GantryUtilsTest, LoadAndAttach) {
  AddResources({{"Row.template", R"({"position": [1, 2, 3], "Camera": {}})"}});
  ship->GetTransform().SetPosition({5, 5, 5});
  const auto camera = AttachBlueprint<Camera>("Row", ship->GetTransform());
  ASSERT_TRUE(camera);
  // The position in the blueprint is taken as local to the new parent, so the ship's own place is
  // not mixed in.
  EXPECT_EQ(camera->GetTransform().GetLocalPosition(), (Vector3{1, 2, 3}));
  SetViewPortRectRecursively(*ship, {0, 0, 0.5F, 1});
  EXPECT_EQ(camera->viewport.width, 0.5F);
  EXPECT_EQ(GetCameraScreenshot(8, 4, *camera)->GetWidth(), 8);
  EXPECT_EQ(AttachSceneNode("empty", ship->GetTransform())->GetTransform().GetLocalPosition(), Vector3::zero);
  EXPECT_EQ(logged, Lines{});
  // The failure is caught and logged inside, so the caller gets an empty reference after a warning
  // and an error.
  EXPECT_FALSE(LoadBlueprint("Nothing"));
  EXPECT_EQ(logged,
            (Lines{"Warning: TestWarning - Asset not found: Nothing.template",
                   "Error: GantryUtils::LoadBlueprint ERROR blueprintPath: Nothing exception.Message: "
                   "A reference that is none was used"}));
}

TEST_F(GantryUtilsTest, ChangeShadersOfOwnMaterials) {
  Material shared(*Shader::Find("Graphic"));
  const auto first = engine->AddComponent<MeshRenderer>(), second = flame->AddComponent<MeshRenderer>();
  first->SetSharedMaterial(&shared);
  second->SetSharedMaterial(&shared);
  // An inactive node is passed over, so only one of the two renderers gets a new shader.
  flame->SetActive(false);
  const auto changed = ChangeShaderRecursively(*ship, "Graphic", "GreyGraphic");
  ASSERT_EQ(changed.size(), 1);
  // The renderer received a material of its own; the shared one must keep its shader, because
  // others may draw with it.
  EXPECT_EQ(changed[0], first->GetMaterial());
  EXPECT_EQ(changed[0]->GetShader().name, "GreyGraphic");
  EXPECT_EQ(shared.GetShader().name, "Graphic");
  EXPECT_TRUE(ChangeShaderVersionRecursively(*ship, "Nothing").empty());
}

TEST_F(GantryUtilsTest, FaceTheCamera) {
  const auto camera = SceneNode::Create("camera");
  camera->SetTag("MainCamera");
  camera->AddComponent<Camera>();
  camera->GetTransform().SetPosition({10, 0, 0});
  const auto look = ship->AddComponent<LookAtCamera>();
  const auto yaw = [&] {
    host.RunFrame(0.01F);
    // Rounded to whole degrees, so small errors of the rotation do not matter.
    return std::round(ship->GetTransform().GetEulerAngles().y);
  };
  // The ship is at the origin and the camera lies along x, which is a yaw of 90; inverted, it
  // faces the other way at 270.
  EXPECT_EQ(yaw(), 90);
  look->invert = true;
  EXPECT_EQ(yaw(), 270);
  look->ignoreY = true;
  look->invert = false;
  EXPECT_EQ(yaw(), 270);
}

TEST_F(GantryUtilsTest, RemoveDeadParticles) {
  const auto add = [&](const Ref<SceneNode>& node) {
    const auto system = node->AddComponent<ParticleSystem>();
    system->lifetime = {0.2F, 0.2F};
    return system;
  };
  const auto alone = add(ship), own = add(engine), slow = add(body2);
  // The system is on the ship, but root names what is destroyed in its place.
  ship->AddComponent<ParticleSystemAutoDestroy>()->root = engine2;
  // Watches the system on the engine and removes the flame. The helper lives on a node of its own,
  // which must disappear as well.
  ParticlesDestroyer::Create(flame, own, true, 50);
  body2->AddComponent<AutoDestroyParticle>()->onlyDeactivate = true;
  host.RunFrame(0.1F);
  // Stopping ends the emission only; particles already in the air live on for up to 0.2 seconds.
  for (const auto& system : {alone, own, slow}) system->Stop();
  for (int i = 0; i < 3; ++i) host.RunFrame(0.1F);
  EXPECT_FALSE(engine2 || flame || GetScenes().FindNode("particlesDestroyer"));
  // The second body is still active here: its cleaner waits longer than the other two and in the
  // end only deactivates the node.
  EXPECT_TRUE(engine && body2->Active());
  for (int i = 0; i < 3; ++i) host.RunFrame(0.1F);
  EXPECT_FALSE(body2->Active());

  // With a time limit of 0 the engine goes in the first frame, although the system is still
  // playing.
  ParticlesDestroyer::Create(engine, add(ship), true, 0);
  host.RunFrame(0.1F);
  EXPECT_FALSE(engine) << "Time is up at once";

  SceneNode::Create("no particles")->AddComponent<ParticleSystemAutoDestroy>();
  host.RunFrame(0.1F);
  // A second frame shows that the missing system is reported once and not in every frame.
  host.RunFrame(0.1F);
  EXPECT_EQ(logged, Lines{"Error: The particle system is missing on no particles"});
}

}  // namespace
