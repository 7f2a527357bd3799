/*
 * Lists the names, base classes and properties of components, transforms and nodes, and adds the
 * three classes to the registry. A property pairs a text with a getter and, where it can be
 * written, a setter. Scripts and member paths go by these texts, so changing one breaks those that
 * use the old one.
 */
#include "engine/scene/SceneTypes.h"

#include "engine/registry/Registry.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

void Component::Describe(Class<Component>& c) {
  c.Name("GantryEngine.Component")
      .Extends<Object>()
      .Property<&Component::Enabled, &Component::SetEnabled>("enabled")
      .Property<&Component::GetTransform>("transform");
}

// `parent` is given without a setter, so it can be read but not assigned by this name.
void Transform::Describe(Class<Transform>& c) {
  c.Name("GantryEngine.Transform")
      .Extends<Component>()
      .Property<&Transform::GetLocalPosition, &Transform::SetLocalPosition>("localPosition")
      .Property<&Transform::GetLocalRotation, &Transform::SetLocalRotation>("localRotation")
      .Property<&Transform::GetLocalEulerAngles, &Transform::SetLocalEulerAngles>("localEulerAngles")
      .Property<&Transform::GetLocalScale, &Transform::SetLocalScale>("localScale")
      .Property<&Transform::GetPosition, &Transform::SetPosition>("position")
      .Property<&Transform::GetRotation, &Transform::SetRotation>("rotation")
      .Property<&Transform::GetEulerAngles, &Transform::SetEulerAngles>("eulerAngles")
      .Property<&Transform::GetParent>("parent");
}

// `layer` and `active` use the ordinary setters, so a write keeps the range check of SetLayer and
// the refresh of SetActive.
void SceneNode::Describe(Class<SceneNode>& c) {
  c.Name("GantryEngine.SceneNode")
      .Extends<Object>()
      .Property<&SceneNode::GetName, &SceneNode::SetName>("name")
      .Property<&SceneNode::GetTag, &SceneNode::SetTag>("tag")
      .Property<&SceneNode::GetLayer, &SceneNode::SetLayer>("layer")
      .Property<&SceneNode::Active, &SceneNode::SetActive>("active")
      .Property<&SceneNode::ActiveInScene>("activeInScene")
      .Property<&SceneNode::GetTransform>("transform");
}

void RegisterScene(Registry& registry) {
  registry.Add<Component>();
  registry.Add<Transform>();
  registry.Add<SceneNode>();
}

}  // namespace GantryEngine
