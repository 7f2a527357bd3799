/*
 * Puts copies of template nodes into the scene when the component is created. OnCreate first
 * settles this node, then asks the virtual GetBlueprints for the templates, so the subclass
 * changes only where they come from. Each template goes through Create, which passes over names
 * that are already present and parents the copy here unless it is listed as not to be nested.
 */
#include "foundation/startup/ManagersInstantiator.h"

#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"

namespace Solvane {

namespace {

/// Moves a node to the top of the persistent scene. A node changes scenes only by being parented in the other
/// one.
void KeepForGood(Transform& place) {
  const auto step = SceneNode::Create("step");
  place.SetParent(&step->GetTransform());
  place.SetParent(nullptr);
  // The node has to be out of step by now, or it would be destroyed along with it.
  DestroyNow(step);
}

}  // namespace

void ManagersInstantiator::Describe(Class<ManagersInstantiator>& c) {
  c.Name("Solvane.Utils.ManagersInstantiator");
  c.Field<&ManagersInstantiator::dontDestroy>("DontDestroy");
  c.Field<&ManagersInstantiator::blueprintsToInstantiate>("blueprintsToInstantiate");
  c.Field<&ManagersInstantiator::blueprintsToNotNest>("blueprintsToNotNest");
}

void ManagersInstantiator::OnCreate() {
  if (dontDestroy) KeepForGood(GetTransform());
  // Done before any manager is parented here, so that the placement this node had in the scene
  // does not carry over to them.
  GetTransform().SetPosition({});
  GetTransform().SetRotation({});
  GetTransform().SetLocalScale(Vector3::one);
  for (const auto& blueprint : GetBlueprints()) Create(blueprint);
}

void ManagersInstantiator::Create(const Ref<SceneNode>& blueprint) {
  // The name alone decides: an unrelated node with the template's name also keeps the manager from
  // being made.
  if (GetScenes().FindNode(blueprint->GetName())) return;
  const auto manager = Instantiate(blueprint, {}, {});
  if (std::ranges::find(blueprintsToNotNest, blueprint) == blueprintsToNotNest.end())
    manager->GetTransform().SetParent(&GetTransform());
}

void ManagersInstantiatorFromResources::Describe(Class<ManagersInstantiatorFromResources>& c) {
  c.Name("Solvane.Utils.ManagersInstantiatorFromResources");
  c.Field<&ManagersInstantiatorFromResources::dontDestroy>("DontDestroy");
  c.Field<&ManagersInstantiatorFromResources::resourcesPath>("ResourcesPath");
}

std::vector<Ref<SceneNode>> ManagersInstantiatorFromResources::GetBlueprints() const {
  return GetResources().LoadAll<SceneNode>(resourcesPath);
}

}  // namespace Solvane
