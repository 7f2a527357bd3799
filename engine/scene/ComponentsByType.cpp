// Components of classes that are named only while the program runs.

#include "engine/registry/Value.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

Ref<Component> SceneNode::AddComponent(const Type& type) {
  // A class without a factory cannot be attached, so this throws before anything is made.
  if (type.makeComponent == nullptr)
    throw Solvane::ArgumentException(type.GetText() + " is no component", "type");
  auto component = type.makeComponent();
  // The cast only looks at the object, which component still owns. Ownership is released only
  // after the cast has succeeded, and passes straight to the new unique_ptr given to Replace.
  auto* place = dynamic_cast<Transform*>(component.get());
  if (place == nullptr) return &Attach(std::move(component));
  component.release();
  return &Replace(std::unique_ptr<Transform>(place));
}

Ref<Component> SceneNode::GetComponent(const Type& type) const {
  if (type.fromObject == nullptr) return nullptr;
  for (const auto& component : components)
    if (component->Alive() && type.fromObject(*component) != nullptr) return component.get();
  return nullptr;
}

Ref<Component> SceneNode::GetComponentBelow(const Type& type, bool includeInactive) const {
  Ref<Component> found;
  // The assignment is intended: found keeps the result of the node just visited, and true ends the
  // walk before the next node could overwrite it.
  Visit(includeInactive, [&](const SceneNode& node) { return bool(found = node.GetComponent(type)); });
  return found;
}

Ref<Component> SceneNode::GetComponent(std::string_view className) const {
  for (const auto& component : components) {
    // The component's own dynamic class is compared, so the name of a base class finds nothing
    // here.
    const Type* type = component->Alive() ? RegisteredClass(typeid(*component)) : nullptr;
    if (type != nullptr && (type->name == className || type->GetShortName() == className))
      return component.get();
  }
  return nullptr;
}

}  // namespace GantryEngine
