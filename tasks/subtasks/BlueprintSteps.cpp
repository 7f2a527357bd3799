// Steps that make nodes, and load what is packaged with the game.

#include "engine/math/Random.h"
#include "engine/resources/Instantiate.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "foundation/startup/AssetsManager.h"
#include "foundation/utils/GantryUtils.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

/// What is to be copied: a live transform's node, or else a template. None when the script names neither.
Ref<SceneNode> GetSource(const Ref<Transform>& original, const std::string& path) {
  if (original) return &original->GetNode();
  if (path.empty()) return nullptr;
  const Ref<SceneNode> blueprint = AssetsManager::LoadBlueprint(path);
  return &*blueprint;  // one that is missing is an error
}

/// Instantiates the source at the script's position, or at the original's.
Ref<SceneNode> Copy(SubTask& step, const Ref<SceneNode>& source) {
  // Instantiate takes position and rotation together, so a script that gives just one of them
  // still has the copy placed, and the other is whatever TryGetParameterValue yields for a
  // parameter that isn't there.
  if (!step.HasParameterValue("position") && !step.HasParameterValue("rotation")) return Instantiate(source);
  return Instantiate(source, step.TryGetParameterValue<Vector3>("position"),
                     step.TryGetParameterValue<Quaternion>("rotation"));
}

/// Attaches the node to the root, if one is given; a root that is not a node moves it to the top of the
/// scene.
void AttachToRoot(const Ref<SceneNode>& node, const Value& root) {
  // Without a live root the node stays where Instantiate put it.
  if (root.Alive()) GantryUtils::AttachToParent(*node, TaskUtils::GetTransform(root).Get());
}

// Keeps a missing time apart from a time of zero: without one the copy stays, while zero is still
// passed on to Destroy.
Optional<float> GetDestroyTime(SubTask& step) {
  if (!step.HasParameterValue("destroyTime")) return {};
  return Just(step.GetParameterValue<float>("destroyTime"));
}

void DestroyInTime(const Ref<SceneNode>& node, const Optional<float>& time) {
  time.IfPresent([&](float seconds) { Destroy(node, seconds); });
}

/// `setLocal` makes no difference, since the new node has no parent when it is placed.
void CreateBlueprint(SubTask& step) {
  // Read before anything is made, so that an error in the time leaves no copy behind in the scene.
  const Optional<float> destroyTime = GetDestroyTime(step);
  const Ref<SceneNode> source = GetSource(step.TryGetParameterValue<Ref<Transform>>("original"),
                                          step.TryGetParameterValue<std::string>("path"));
  // With nothing to copy the step ends quietly, and `blueprint` keeps the value it had.
  if (!source) return;
  const Ref<SceneNode> node = Copy(step, source);
  if (step.TryGetParameterValue<bool>("resetScale")) node->GetTransform().SetLocalScale(Vector3::one);
  AttachToRoot(node, step.TryGetParameterValue<Value>("root"));
  DestroyInTime(node, destroyTime);
  step.TrySetParameterValue("blueprint", node);
}

// A random delay needs both bounds. With just `initialDelayMin` at 1 and `initialDelay` at 3, the
// delay is 3.
float GetInitialDelay(SubTask& step) {
  const auto low = step.TryGetParameterValue<Optional<float>>("initialDelayMin");
  const auto high = step.TryGetParameterValue<Optional<float>>("initialDelayMax");
  if (low.IsPresent() && high.IsPresent()) return Random::Float(low.ValueOrDefault(), high.ValueOrDefault());
  return step.TryGetParameterValue<float>("initialDelay");
}

// The root, the source's names and the times are read before the wait, but Copy reads `position`
// and `rotation` after it, so a place that changes in the meantime is used as it is then.
Routine CreateDelayedBlueprint(SubTask& step) {
  const auto name = step.TryGetParameterValue<std::string>("blueprintName");
  const auto original = step.TryGetParameterValue<Ref<Transform>>("original");
  const auto root = step.TryGetParameterValue<Value>("root");
  const Optional<float> destroyTime = GetDestroyTime(step);
  const float delay = GetInitialDelay(step);
  // The times are subtracted as doubles and only the difference becomes a float, which keeps short
  // delays exact when the game's time has grown large. The wait goes on until more than the delay
  // has passed; a delay of zero or less costs no frame.
  const double start = GetTime().GetTime();
  while (delay > 0 && delay >= static_cast<float>(GetTime().GetTime() - start)) co_yield Frame{};
  // The source is looked up after the wait: an original that was destroyed meanwhile no longer
  // counts, and the named template is used instead.
  if (const Ref<SceneNode> source = GetSource(original, name)) {
    const Ref<SceneNode> node = Copy(step, source);
    AttachToRoot(node, root);
    DestroyInTime(node, destroyTime);
    // Here the transform is stored, while CreateBlueprint stores the node itself.
    step.TrySetParameterValue("blueprint", &node->GetTransform());
  }
  co_yield Frame{};
}

/// The item of a list that the script may have given; without a list there is none.
Value GetItem(SubTask& step, std::string_view list, std::size_t index) {
  const auto items = TaskUtils::GetItems(step.TryGetParameterValue<Value>(list));
  if (!items) return {};
  // A list that is given must cover each index asked for. With two entries and a count of three,
  // the third copy fails at index 2, when the first two are already in the scene.
  if (index >= items->size()) throw IndexOutOfRangeException(std::ssize(*items), items->size());
  return (*items)[index];
}

void PlaceItem(SubTask& step, Transform& item, std::size_t index) {
  // The lists win over the single values. One list is enough for that: `initialPosition` is then
  // ignored even if only `initialRotations` is given. With none of the four, the copy stays where
  // Instantiate put it.
  if (step.HasParameterValue("initialPositions") || step.HasParameterValue("initialRotations")) {
    item.SetPosition(TaskUtils::GetVector3(GetItem(step, "initialPositions", index)).ValueOrDefault());
    item.SetRotation(TaskUtils::GetRotation(GetItem(step, "initialRotations", index)));
  } else if (step.HasParameterValue("initialPosition") || step.HasParameterValue("initialRotation")) {
    item.SetPosition(step.TryGetParameterValue<Vector3>("initialPosition"));
    item.SetRotation(step.TryGetParameterValue<Quaternion>("initialRotation"));
  }
}

void CreateBlueprints(SubTask& step) {
  const int count = step.TryGetParameterValue<int>("count", 1);
  // Must come before the cast in the loop, where a count of -1 would turn into the largest
  // std::size_t.
  if (count < 0)
    throw ArgumentOutOfRangeException("A list can't be that long", "count", std::to_string(count));
  const auto name = step.GetParameterValue<std::string>("blueprintName");
  const auto root = step.TryGetParameterValue<Value>("root");
  // Only a value that holds a list of transforms is split up among the copies. Any other root goes
  // to AttachToRoot whole, the same for each copy.
  const bool ownRoots = root.As<std::vector<Ref<Transform>>>() != nullptr;  // one for each of them
  const Optional<float> destroyTime = GetDestroyTime(step);

  std::vector<Ref<Transform>> items;
  for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i) {
    const Ref<SceneNode> node = Instantiate(AssetsManager::LoadBlueprint(name));
    Transform& item = node->GetTransform();
    PlaceItem(step, item, i);
    if (step.TryGetParameterValue<bool>("resetScale")) item.SetLocalScale(Vector3::one);
    items.emplace_back(&item);
    AttachToRoot(node, ownRoots ? GetItem(step, "root", i) : root);
    DestroyInTime(node, destroyTime);
  }
  // Set once, after the loop, so an error on the way leaves the parameter as it was. A count of
  // zero stores an empty list.
  step.SetParameterValue("blueprints", items);
}

void CreateEmptySceneNode(SubTask& step) {
  const auto source = step.TryGetParameterValue<Value>("source");
  const Ref<SceneNode> node = SceneNode::Create(step.TryGetParameterValue<std::string>("name", "_noname"));
  Transform& transform = node->GetTransform();
  transform.SetLocalPosition(step.TryGetParameterValue<Vector3>("position"));
  transform.SetLocalScale(step.TryGetParameterValue<Vector3>("scale", Vector3::one));
  // The output is stored before the source is resolved, so the new node can be reached even if
  // RequireNode raises an error for the source.
  step.SetParameterValue("output", &transform);
  if (source.Alive()) transform.SetParent(&TaskUtils::RequireNode(source)->GetTransform(), false);
}

void LoadResource(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("resourceName");
  // The extension is fixed, so scripts leave it out: "door" loads "door.template".
  const Ref<Object> resource = AssetsManager::Load(name + ".template");
  if (!resource) {
    GetLog().Error("TODO: add resource extension param");
    throw Exception("Can't load a resource with the path [" + name + "] - for task: [" + step.GetOwnerText() +
                    "]");
  }
  step.SetParameterValue("resource", resource);
}

// The names must match the strings that the functions use. An exclamation mark follows those that
// a function reads or sets without Try and without asking HasParameterValue first.
constexpr StepRow BLUEPRINT_STEPS[] = {
    {"CreateBlueprintSubTask",
     "path original root resetScale destroyTime position rotation setLocal blueprint", CreateBlueprint},
    {"CreateDelayedBlueprintSubTask",
     "blueprintName original root destroyTime initialDelayMin initialDelayMax initialDelay position rotation "
     "blueprint",
     CreateDelayedBlueprint},
    {"CreateBlueprintsSubTask",
     "count blueprintName! root resetScale destroyTime initialPositions initialRotations initialPosition "
     "initialRotation blueprints!",
     CreateBlueprints},
    {"CreateEmptySceneNodeSubTask", "source name position scale output!", CreateEmptySceneNode},
    {"LoadResourceSubTask", "resourceName! resource!", LoadResource},
};

}  // namespace

void AddBlueprintSteps() { AddSteps("Solvane.Tasks.Subtasks.Gantry", BLUEPRINT_STEPS); }

}  // namespace Solvane
