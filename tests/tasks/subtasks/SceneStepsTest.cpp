#include "engine/animation/Animator.h"
#include "engine/drawing/Collider.h"
#include "engine/drawing/MeshRenderer.h"
#include "tasks/runtime/TaskUtils.h"
#include "tests/tasks/TaskTest.h"

namespace {

struct Sail : Component {
  static void Describe(Class<Sail>& c) { c.Name("Test.Sail").Field<&Sail::size>("size"); }
  Vector3 size;
};
const bool REGISTERED = (Registry::Instance().Add<Sail>(), true);

class SceneStepsTest : public TaskTest {
protected:
  SceneStepsTest() {
    Write("Ship.template", R"({"position": [1, 2, 3], "scale": [2, 2, 2], "children": {"Engine": {}}})");
    Write("Label.template", R"({"RectTransform": {"anchorMin": [0, 0]}})");
  }

  const Ref<SceneNode> node = SceneNode::Create("Node");
  const Ref<SceneNode> other = SceneNode::Create("Other");
};

/// "Name (x, y, z)" of a node with its place in the world, its parent's name behind it.
std::string DescribePlace(const Value& value) {
  const auto transform = TaskUtils::GetTransform(value);
  if (!transform) return value.ToString();
  const Transform* parent = transform->GetParent();
  return transform->GetNode().GetName() + " " + transform->GetPosition().ToString() +
         (parent == nullptr ? "" : " " + parent->GetNode().GetName());
}

TEST_F(SceneStepsTest, NewNodes) {
  // A step that cannot read its arguments leaves nothing in the scene.
  Run("CreateBlueprint(path: \"Ship\", destroyTime: \"soon\");");
  Run("CreateBlueprints(blueprintName: \"Ship\", destroyTime: \"soon\", blueprints: result);");
  EXPECT_FALSE(GetScenes().FindNode("Ship"));

  RectTransform::Of(*other).SetPosition({10, 0, 0});
  const std::vector<Value> places = {Vector3{5, 0, 0}, other, 7};
  const std::vector<Ref<Transform>> roots = {&node->GetTransform(), &other->GetTransform()};
  const struct {
    const char* steps;
    NamedValues values;
    const char* expected;
  } cases[] = {
      {"CreateBlueprint(path: \"Ship\", blueprint: result);", {}, "Ship (1, 2, 3)"},
      {"CreateBlueprint(path: \"Ship\", rotation: \"identity\", blueprint: result);", {}, "Ship (0, 0, 0)"},
      {"CreateBlueprint(path: \"Ship\", position: \"1,0,0\", root: a, blueprint: result);",
       {{"a", other}},
       "Ship (11, 0, 0) Other"},
      // Its anchors make no difference.
      {"CreateBlueprint(path: \"Label\", root: a, blueprint: result);",
       {{"a", other}},
       "Label (10, 0, 0) Other"},
      {"CreateBlueprint(path: \"Ship\", root: 5, blueprint: result);", {}, "Ship (1, 2, 3)"},
      {"CreateBlueprint(path: \"Ship\", original: a, blueprint: result);",
       {{"a", &other->GetTransform()}},
       "Other (10, 0, 0)"},
      {"CreateBlueprint(path: \"Ship\", original: a, blueprint: result);", {{"a", other}}, "Ship (1, 2, 3)"},
      {"CreateBlueprint(blueprint: result);", {}, ""},
      {"CreateBlueprint(path: \"None\", blueprint: result);", {}, ""},
      {"CreateDelayedBlueprint(blueprintName: \"Ship\", initialDelay: 0.5, blueprint: result);",
       {},
       "Ship (1, 2, 3)"},
      // The arguments are read before the delay, so the name that `a` gets meanwhile has no effect.
      {"group concurrent { CreateDelayedBlueprint(blueprintName: a, initialDelay: 0.5, blueprint: result); "
       "FormatStrings(format: \"None\", result: a); }",
       {{"a", "Ship"}},
       "Ship (1, 2, 3)"},
      {"CreateEmptySceneNode(output: result);", {}, "_noname (0, 0, 0)"},
      {"CreateEmptySceneNode(name: \"N\", position: \"1,0,0\", source: a, output: result);",
       {{"a", other}},
       "N (11, 0, 0) Other"},
      {"CreateBlueprints(count: 3, blueprintName: \"Ship\", initialPositions: a, blueprints: b); "
       "GetArrayObject(array: b, index: 1, result: result);",
       {{"a", places}},
       "Ship (10, 0, 0)"},
      {"CreateBlueprints(count: 2, blueprintName: \"Ship\", initialPosition: \"1,0,0\", root: a, blueprints: "
       "b); "
       "GetArrayObject(array: b, index: 1, result: result);",
       {{"a", roots}},
       "Ship (11, 0, 0) Other"},
      {"CreateBlueprints(count: 3, blueprintName: \"Ship\", root: a, blueprints: result);",
       {{"a", roots}},
       ""},
      {"CreateBlueprints(count: -1, blueprintName: \"Ship\", blueprints: result);", {}, ""},
      {"CreateBlueprints(count: 0, blueprintName: \"Ship\", blueprints: result);", {}, "[]"},
      {"LoadResource(resourceName: \"Ship\", resource: result);", {}, "Ship (1, 2, 3)"},
      {"LoadResource(resourceName: \"None\", resource: result);", {}, ""},
  };
  for (const auto& [steps, values, expected] : cases)
    EXPECT_EQ(DescribePlace(Run(steps, values)), expected) << steps;

  Run("CreateDelayedBlueprint(blueprintName: \"Ship\", initialDelay: 0.45, destroyTime: 0, blueprint: "
      "result);");
  EXPECT_EQ(frames, 3);  // at 0.5 seconds, and one more
}

TEST_F(SceneStepsTest, NodesAndComponents) {
  GetScenes().SetLayerName(5, "Tutorial");
  const Ref<SceneNode> child = SceneNode::Create("Child", &node->GetTransform());
  const Ref<Collider> collider = child->AddComponent<PlaneCollider>();
  const Ref<Collider> second = other->AddComponent<PlaneCollider>();
  const NamedValues values = {{"a", node}, {"b", &other->GetTransform()}, {"c", collider}};

  Run("SetActive(target: a, active: false); SetSceneNodeName(sceneNode: a, name: \"New\"); "
      "SetLayer(target: b, layer: \"Tutorial\"); IgnoreCollision(first: a, last: b);",
      values);
  EXPECT_FALSE(node->Active());
  EXPECT_EQ(node->GetName(), "New");
  EXPECT_EQ(other->GetLayer(), 5);
  EXPECT_TRUE(collider->IgnoresCollisionsWith(*second));
  node->SetActive(true);

  Run("AddComponent(target: c, componentName: \"Test.Sail\"); SetComponentProperty(target: c, componentName: "
      "\"Sail\", propertyName: \"size\", propertyValue: \"1,2,3\");",
      values);
  const auto sail = child->GetComponent<Sail>();
  EXPECT_EQ(sail->size, (Vector3{1, 2, 3}));
  const std::string found = "GetComponent(source: a, componentName: \"Test.Sail\", output: result);";
  EXPECT_EQ(Run(found, values).As<Sail>(), sail.Get());
  Run("GetComponent(source: a, componentName: \"GantryEngine.Transform\", childPath: \"Child\", output: "
      "result); "
      "DestroyComponent(source: result, componentName: \"Test.Sail\");",
      values);
  RunFrames(1);
  EXPECT_FALSE(sail);

  node->GetTransform().SetPosition({1, 0, 0});
  other->GetTransform().SetPosition({5, 0, 0});
  const NamedValues transforms = {{"a", &node->GetTransform()}, {"b", &other->GetTransform()}};
  Run("SetParent(target: a, root: b);", transforms);
  EXPECT_EQ(node->GetTransform().GetPosition(), (Vector3{1, 0, 0}));
  Run("SetParent(target: a, root: b);", {{"a", &node->GetTransform()}, {"b", other}});
  EXPECT_EQ(node->GetTransform().GetParent(), nullptr);
  Run("SetParent(target: a, root: b, maintainPosition: true);", transforms);
  EXPECT_EQ(node->GetTransform().GetPosition(), (Vector3{6, 0, 0}));
}

TEST_F(SceneStepsTest, ColorsFade) {
  Material shared(*Shader::Find("Solid"));
  const auto surface = node->AddComponent<MeshRenderer>();
  surface->SetSharedMaterial(&shared);
  RunFrames(1);
  Load(R"(task A { params { object target; } group consecutive {
    SetShaderColor(target: target, parameter: "_Color", color: "255,255,0,0", seconds: 0.5); } })");
  const auto status = Execute("A", {{"target", node}});
  for (const float expected : {1.0F, 0.5F, 0.0F}) {
    EXPECT_EQ(surface->GetMaterial()->GetColor().b, expected);
    EXPECT_TRUE(status->Running());
    RunFrames(1);
  }
  EXPECT_TRUE(status->Succeeded());
  EXPECT_EQ(shared.GetColor(), WHITE);

  const auto next = Execute("A", {{"target", node}});
  DestroyNow(node);
  RunFrames(2);
  EXPECT_TRUE(next->Succeeded());
}

TEST_F(SceneStepsTest, AnimationsPlay) {
  AnimatorController controller("Ship",
                                R"({"states": {"Idle": {"length": 2, "loop": true}, "Wave": {"length": 1}},
                                            "transitions": [{"from": "Wave", "to": "Idle", "atEnd": true}]})");
  const auto animator = SceneNode::Create("Body", &node->GetTransform())->AddComponent<Animator>();
  animator->SetController(&controller);
  const NamedValues values = {{"a", node}};
  Run("PlayGantryAnimation(target: a, animationName: \"Wave\"); FormatStrings(format: \"ended\", result: "
      "result);",
      values);
  EXPECT_EQ(animator->GetCurrentState(), "Idle");
  EXPECT_GE(frames, 4);
  Run("PlayGantryAnimation(target: a, animationName: \"Wave\", waitForCompletion: false, blendingTime: 0.5);",
      values);
  EXPECT_EQ(frames, 0);
  EXPECT_EQ(animator->GetCurrentState(), "Idle");  // until the fade has ended
  RunFrames(3);
  EXPECT_EQ(animator->GetCurrentState(), "Wave");
  EXPECT_EQ(logged, Lines());
  Run("PlayGantryAnimation(target: a, animationName: \"Wave\");", {{"a", other}});
  EXPECT_EQ(logged, Lines{"Error: No animator in target"});
}

TEST_F(SceneStepsTest, SkippedTasksDestroyWhatTheyWouldHave) {
  Load(R"(task A { params { object made; object none; } group consecutive {
    Wait(duration: 5); DestroyGantryObject(target: none); DestroyGantryObject(target: made);
  } })");
  const auto status = Execute("A", {{"made", std::vector{node, other}}});
  status->Skip();
  RunFrames(1);
  EXPECT_TRUE(status->Skipped());
  EXPECT_FALSE(node || other);
  EXPECT_EQ(logged, Lines());
}

TEST_F(SceneStepsTest, Transforms) {
  Transform& transform = node->GetTransform();
  const NamedValues values = {{"a", node}, {"b", Vector3{1, 2, 3}}};
  Run("SetPosition(target: a, to: \"1,2,3\"); SetLocalRotation(target: a, rotation: \"0,1,0,0\"); "
      "SetLocalScale(target: a, scale: 2);",
      values);
  EXPECT_EQ(transform.GetPosition(), (Vector3{1, 2, 3}));
  EXPECT_EQ(transform.GetLocalScale(), Vector3::one * 2);
  EXPECT_NEAR(transform.GetForward().z, -1, 1e-5F);
  const std::pair<const char*, const char*> cases[] = {
      {"AddPosition(target: b, value: \"1,1,1\"); IncrementVector3(source: b, increment: \"one\", result: "
       "result);",
       "(3, 4, 5)"},
      {"MultiplyVector3(source: b, value: \"1,0,1\", result: result);", "(1, 0, 3)"},
  };
  for (const auto& [steps, expected] : cases) EXPECT_EQ(Run(steps, values).ToString(), expected) << steps;
  const Value turned = Run("IncrementQuaternion(source: \"identity\", increment: a, result: result);",
                           {{"a", Vector3{0, 90, 0}}});
  EXPECT_NEAR((turned.Get<Quaternion>() * Vector3::forward).x, 1, 1e-5F);
}

TEST_F(SceneStepsTest, TurnsOverTime) {
  Load(R"(task A { params { object source; Vector3 target; } group consecutive {
    TransformLookAt(source: source, target: target, animated: true, rotationTime: 1, mask: "1,0,1"); } })");
  RunFrames(1);
  // To the side, straight behind, and above, where the mask leaves no direction to turn to.
  struct {
    Vector3 start, target;
    float degrees;
  } const turns[] = {
      {{}, {5, 3, 0}, 90}, {{}, {0, 3, -5}, 180}, {{10, 30, 20}, {0, 3, 0}, 0}, {{90, 40, 0}, {0, 3, 0}, 0}};
  for (const auto& [start, target, degrees] : turns) {
    node->GetTransform().SetRotation(Quaternion::Euler(start));
    const auto status = Execute("A", {{"source", node}, {"target", target}});
    for (int quarter = 0; quarter <= 4; ++quarter) {
      const Quaternion expected =
          Quaternion::Euler(start + Vector3{0, degrees * static_cast<float>(quarter) / 4, 0});
      EXPECT_NEAR(Quaternion::Angle(node->GetTransform().GetRotation(), expected), 0, 0.1F)
          << "from " << start.ToString() << " to " << target.ToString() << ", quarter " << quarter;
      EXPECT_TRUE(status->Running());
      RunFrames(1);
    }
    EXPECT_TRUE(status->Succeeded());
  }

  const auto next = Execute("A", {{"source", node}, {"target", Vector3::right}});
  DestroyNow(node);
  RunFrames(1);
  EXPECT_TRUE(next->Succeeded());
}

}  // namespace
