// Steps that change, find and destroy nodes and their components.

#include "engine/drawing/Camera.h"
#include "engine/drawing/Collider.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "foundation/utils/GantryUtils.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

using TaskUtils::GetNode;
using TaskUtils::RequireNode;

/// The class that the script names as `componentName`.
const Type& GetComponentType(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("componentName");
  const Type* type = ReflectionHelper::GetCustomType(name);
  // Thrown here, so that callers get a reference that they needn't test.
  if (type == nullptr) throw ArgumentException("Type " + name + " not found.");
  return *type;
}

void SetActive(SubTask& step) {
  const auto target = step.TryGetParameterValue<Value>("target");
  const bool active = step.GetParameterValue<bool>("active");
  // A target without a value is passed over quietly. One that holds something has to get through
  // RequireNode.
  if (!target.HasValue()) return;
  if (const auto node = RequireNode(target)) node->SetActive(active);
}

void SetSceneNodeName(SubTask& step) {
  const auto name = step.TryGetParameterValue<std::string>("name", "_undef");
  // When no node is found, the name is dropped without an error.
  if (const auto node = GetNode(step.TryGetParameterValue<Value>("sceneNode"))) node->SetName(name);
}

/// Sets the layer of a node's or transform's subtree; other targets are ignored.
void SetLayer(SubTask& step) {
  const auto target = step.TryGetParameterValue<Value>("target");
  const auto layer = step.GetParameterValue<std::string>("layer");
  if (target.As<SceneNode>() != nullptr || target.As<Transform>() != nullptr)
    GantryUtils::SetLayerRecursively(*GetNode(target), layer);
}

/// A root that is no transform, such as a node, moves the target to the top of the scene.
void SetParent(SubTask& step) {
  const auto target = step.GetParameterValue<Ref<Transform>>("target");
  const auto root = step.GetParameterValue<Value>("root");
  if (step.TryGetParameterValue<bool>("maintainPosition"))
    GantryUtils::AttachToParent(target->GetNode(), root.As<Transform>());
  else
    target->SetParent(root.As<Transform>());
}

void AddComponent(SubTask& step) {
  const auto node = GetNode(step.GetParameterValue("target"));
  // Tested before the class is looked up, so a missing target is what gets reported when both are
  // wrong.
  if (!node) throw ArgumentException("Target SceneNode not found.");
  node->AddComponent(GetComponentType(step));
}

void GetComponent(SubTask& step) {
  const Value source = step.GetParameterValue("source");
  const Type& type = GetComponentType(step);
  const auto path = step.TryGetParameterValue<std::string>("childPath");
  auto node = RequireNode(source);
  if (!node) return;
  // With a path, the search starts at that child instead of the source, so a component elsewhere
  // under the source isn't found.
  if (!path.empty()) {
    const Ref<Transform> child = node->GetTransform().Find(path);
    node = &child->GetNode();  // one that is missing is an error
  }
  // The component may sit on the node or further down. The result is stored without a test.
  step.SetParameterValue("output", node->GetComponentBelow(type));
}

// Removes one component for each call, the one that GetComponentBelow finds, even if the node has
// several of the class. It may belong to a node further down.
void DestroyComponentOf(const Value& source, const Type& type) {
  const auto node = RequireNode(source);
  Destroy(node->GetComponentBelow(type));
}

void DestroyComponent(SubTask& step) {
  DestroyComponentOf(step.GetParameterValue("source"), GetComponentType(step));
}

void DestroyComponents(SubTask& step) {
  const auto sources = step.GetParameterValue<std::vector<Value>>("sources");
  // The class is looked up once and before the loop, so an unknown name raises its error before
  // anything is destroyed.
  const Type& type = GetComponentType(step);
  for (const Value& source : sources) DestroyComponentOf(source, type);
}

void SetComponentProperty(SubTask& step) {
  const Value target = step.GetParameterValue("target");
  const auto name = step.GetParameterValue<std::string>("componentName");
  const auto property = step.GetParameterValue<std::string>("propertyName");
  const Value value = step.GetParameterValue("propertyValue");
  // Looks on the node itself, not below it as GetComponent does, and goes by the name, without
  // GetComponentType. A missing component is an error here.
  const auto component = RequireNode(target)->GetComponent(name);
  if (!component) throw ArgumentException("component " + name + " not found in object.");
  ReflectionHelper::SetProperty(component, property, value);
}

void GetArrayObject(SubTask& step) {
  const auto array = step.GetParameterValue<std::vector<Value>>("array");
  const int index = step.GetParameterValue<int>("index");
  if (index < 0) throw IndexOutOfRangeException(index, array.size());
  // An index past the end leaves `result` as it was, while a negative one is an error: with three
  // items, 2 stores the last, 3 does nothing and -1 throws. std::cmp_less compares the signed
  // index with the unsigned size without converting either.
  if (std::cmp_less(index, array.size())) step.TrySetParameterValue("result", array[index]);
}

void GetMainCamera(SubTask& step) { step.TrySetParameterValue("camera", Camera::GetMain()); }

// Gives one collider on the node or below it, or none if there is no node.
Ref<Collider> GetCollider(const Value& value) {
  const auto node = GetNode(value);
  return node ? node->GetComponentBelow<Collider>() : nullptr;
}

void IgnoreCollision(SubTask& step) {
  const auto first = GetCollider(step.TryGetParameterValue<Value>("first"));
  const auto last = GetCollider(step.TryGetParameterValue<Value>("last"));
  // Needs both colliders, otherwise nothing changes. Only this pair is affected, so further
  // colliders of the two nodes are left as they are.
  if (first && last) first->IgnoreCollisionsWith(*last);
}

void DestroyObject(const Value& target, float delay) {
  // Something that is already gone is no error, so a list may hold nodes that were destroyed
  // earlier.
  if (target.Alive()) Destroy(RequireNode(target), delay);
}

void DestroyGantryObject(SubTask& step) {
  const Value target = step.GetParameterValue("target");
  const auto delay = step.TryGetParameterValue<float>("delay");
  const auto items = TaskUtils::GetItems(target);
  // A target that is no list is handled as a list of one. An empty list destroys nothing. The
  // delay is the same for all items and isn't added up from one to the next.
  for (const Value& item : items.value_or(std::vector{target})) DestroyObject(item, delay);
}

/// The task may be skipped before it has made what this would destroy.
void DestroyIfMade(SubTask& step) {
  if (step.TryGetParameterValue<Value>("target").HasValue()) DestroyGantryObject(step);
}

// The functions find their parameters by these names, so a name has to change in both places.
// SetLayer is the one row here that asks for the next frame.
constexpr StepRow SCENE_NODE_STEPS[] = {
    {"SetActiveSubTask", "target active!", SetActive},
    {"SetSceneNodeNameSubTask", "sceneNode name", SetSceneNodeName},
    {"SetLayerSubTask", "target layer!", SetLayer, StepRow::Next::InNextFrame},
    {"SetParentSubTask", "target! root! maintainPosition", SetParent},
    {"AddComponentSubTask", "target! componentName!", AddComponent},
    {"GetComponentSubTask", "source! componentName! childPath output!", GetComponent},
    {"DestroyComponentSubTask", "source! componentName!", DestroyComponent},
    {"DestroyComponentsSubTask", "sources! componentName!", DestroyComponents},
    {"SetComponentPropertySubTask", "target! componentName! propertyName! propertyValue!",
     SetComponentProperty},
    {"GetArrayObjectSubTask", "array! index! result", GetArrayObject},
    {"GetMainCameraSubTask", "camera", GetMainCamera},
    {"IgnoreCollisionSubTask", "first last", IgnoreCollision},
};

// OnSkip gives the row a second function for a skipped task, so that what the step was to remove
// doesn't stay in the scene.
constexpr StepRow MISC_SCENE_NODE_STEPS[] = {
    StepRow("DestroyGantryObjectSubTask", "target! delay", DestroyGantryObject).OnSkip(DestroyIfMade),
};

}  // namespace

void AddSceneNodeSteps() {
  AddSteps("Solvane.Tasks.Subtasks.Gantry", SCENE_NODE_STEPS);
  AddSteps("Solvane.Tasks.Subtasks.Misc", MISC_SCENE_NODE_STEPS);
}

}  // namespace Solvane
