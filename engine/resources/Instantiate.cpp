/*
 * Copies scene nodes with their components and children, and makes references within the copy
 * point into the copy. A Copier works in two passes: CopyNodes creates the whole tree and notes
 * which object stands for which, then CopyFields copies the authored fields and exchanges
 * references with the help of that map. Running the second pass early would leave references to
 * nodes not yet copied pointing at the originals. The functions at the end differ in where the
 * copy goes and how it is placed.
 */
#include "engine/resources/Instantiate.h"

#include <unordered_map>

#include "engine/registry/Value.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

namespace {

/// Whether something of this type can refer to a scene object that a copy has to exchange.
bool Refers(const Type& type, std::vector<const Type*>& above) {
  switch (type.kind) {
    case Kind::Reference: return true;
    case Kind::List:
    case Kind::Map: return Refers(type.item(), above);
    case Kind::Class: break;
    default: return false;
  }
  // A class that is already being looked at, such as a record with a list of itself, adds nothing
  // new. Its other members are still checked by the outer call, and without this test the
  // recursion wouldn't end.
  if (std::ranges::find(above, &type) != above.end()) return false;
  above.push_back(&type);
  const bool found = std::ranges::any_of(
      type.members, [&](const Member& member) { return !member.isProperty && Refers(member.type(), above); });
  // The list is the path down to here, not all classes seen, so a second member of the same class
  // is examined again.
  above.pop_back();
  return found;
}

/// What has to be done for one field of every component of a class.
struct FieldCopy {
  const Member* member;
  const Type* type;
  bool refers;
};

// Worked out once per class and kept. The entries point into type.members, so that vector must not
// change after the first copy, and the cache has no lock, so copying belongs on one thread.
const std::vector<FieldCopy>& GetFields(const Type& type) {
  static std::unordered_map<const Type*, std::vector<FieldCopy>> known;
  const auto [place, fresh] = known.try_emplace(&type);
  if (fresh)
    for (const Member& member : type.members) {
      if (!member.authored || member.isStatic) continue;
      std::vector<const Type*> above;
      place->second.push_back({&member, &member.type(), Refers(member.type(), above)});
    }
  return place->second;
}

class Copier {
public:
  std::unique_ptr<SceneNode> Copy(const SceneNode& original) {
    auto copy = SceneNode::CreateApart(original.GetName());
    CopyNodes(original, *copy);
    CopyFields();
    return copy;
  }

  /// The nodes and components come first, so that references find them.
  void CopyNodes(const SceneNode& from, SceneNode& to) {
    to.SetTag(from.GetTag());
    to.SetLayer(from.GetLayer());
    to.SetActive(from.Active());
    copies[&from] = &to;
    for (const auto& component : from.GetComponents()) CopyComponent(*component, to);
    for (const Transform* child : from.GetTransform().GetChildren())
      CopyNodes(child->GetNode(), *SceneNode::Create(child->GetNode().GetName(), &to.GetTransform()));
  }

  void CopyFields() {
    for (const auto& [from, to, type] : components)
      for (const FieldCopy& field : GetFields(*type)) CopyField(field, from, to);
  }

  // Null for whatever lies outside the copied tree, which leaves references to it as they are.
  Object* Find(const Object* original) const {
    const auto place = copies.find(original);
    return place == copies.end() ? nullptr : place->second;
  }

private:
  struct ComponentCopy {
    void* from;
    void* to;
    const Type* type;
  };

  void CopyComponent(Component& from, SceneNode& node) {
    // A new node already has its plain Transform, so that one is filled in rather than added. It
    // isn't listed in components either: only its place is copied, none of its fields.
    const bool plainTransform = typeid(from) == typeid(Transform);
    Component* to = plainTransform ? &node.GetTransform() : &AddComponent(from, node);
    if (const auto* place = dynamic_cast<Transform*>(&from)) CopyPlace(*place, node.GetTransform());
    copies[&from] = to;
  }

  Component& AddComponent(Component& from, SceneNode& node) {
    const Type* type = RegisteredClass(typeid(from));
    if (type == nullptr)
      throw Solvane::InvalidOperationException(from.ToString() + " is of a class that is not registered");
    Component& to = *node.AddComponent(*type);
    to.SetEnabled(from.Enabled());
    // Member offsets count from the start of the complete object, and the Component part may lie
    // further in. The casts to void* give that start, matching the dynamic class in type.
    components.push_back({dynamic_cast<void*>(&from), dynamic_cast<void*>(&to), type});
    return to;
  }

  // Local values are enough, since each child is created below the copy of its parent.
  static void CopyPlace(const Transform& from, Transform& to) {
    to.SetLocalPosition(from.GetLocalPosition());
    to.SetLocalRotation(from.GetLocalRotation());
    to.SetLocalScale(from.GetLocalScale());
  }

  void CopyField(const FieldCopy& field, void* from, void* to) {
    // A property has no address to copy from, so it goes through its getter and setter.
    if (field.member->isProperty) {
      Value value = field.member->get(static_cast<char*>(from) + field.member->offset);
      if (field.refers) {
        const std::shared_ptr<void> held = field.type->make();
        field.type->Write(held.get(), value);
        Redirect(*field.type, held.get());
        value = field.type->Read(held.get());
      }
      field.member->set(static_cast<char*>(to) + field.member->offset, value);
      return;
    }
    void* target = field.member->At(to);
    // After the plain copy, references still name the originals. Redirect then changes only the
    // copy's field: a reference to a copied child moves to its counterpart, one to an object
    // elsewhere stays.
    field.type->copy(target, field.member->At(from));
    if (field.refers) Redirect(*field.type, target);
  }

  /// Exchanges what refers to an original by what refers to its copy.
  void Redirect(const Type& type, void* object) {
    switch (type.kind) {
      case Kind::Reference:
        if (Object* copy = Find(type.reference.get(object))) type.reference.set(object, copy);
        return;
      case Kind::List:
        for (std::size_t i = 0; i < type.list.count(object); ++i)
          Redirect(type.item(), type.list.at(object, i));
        return;
      case Kind::Map:
        return type.map.each(object, [&](const std::string&, void* item) { Redirect(type.item(), item); });
      case Kind::Class:
        for (const Member& member : type.members)
          if (!member.isProperty && !member.isStatic) Redirect(member.type(), member.At(object));
        return;
      default: return;
    }
  }

  std::unordered_map<const Object*, Object*> copies;
  std::vector<ComponentCopy> components;
};

std::unique_ptr<SceneNode> CopyToTop(const SceneNode& original, Copier& copier) {
  const Transform& place = original.GetTransform();
  auto copy = copier.Copy(original);
  // The copy has no parent, so its local place would be read as a world place. With the original
  // at local (1, 0, 0) below an unrotated, unscaled parent at (10, 0, 0), the copy is set to (11,
  // 0, 0). The scale stays the local one.
  if (place.GetParent() != nullptr) {
    copy->GetTransform().SetPosition(place.GetPosition());
    copy->GetTransform().SetRotation(place.GetRotation());
  }
  return copy;
}

}  // namespace

Ref<SceneNode> Instantiate(const Ref<SceneNode>& original) {
  Copier copier;
  return GetScenes().Place(CopyToTop(*original, copier));
}

Ref<SceneNode> Instantiate(const Ref<SceneNode>& original, Vector3 position, Quaternion rotation) {
  auto copy = Copier().Copy(*original);
  // Position and rotation are set before Place, so the node enters the scene where it is wanted.
  copy->GetTransform().SetPosition(position);
  copy->GetTransform().SetRotation(rotation);
  return GetScenes().Place(std::move(copy));
}

Ref<Component> Instantiate(const Ref<Component>& original) {
  Copier copier;
  auto copy = CopyToTop(original->GetNode(), copier);
  // The whole node was copied, and the map tells which of the new components stands for the one
  // passed in.
  const Ref<Component> component = dynamic_cast<Component*>(copier.Find(original.Get()));
  GetScenes().Place(std::move(copy));
  return component;
}

// The copy keeps its name and the components it already has; those of the original are added to
// them.
void CopyInto(const SceneNode& original, SceneNode& copy) {
  Copier copier;
  copier.CopyNodes(original, copy);
  copier.CopyFields();
}

std::vector<std::unique_ptr<SceneNode>> CopyChildren(const SceneNode& original) {
  // One Copier serves all children, and the fields wait until the last one exists, so a reference
  // from the first child to the second finds its copy. The parent isn't copied, so references to
  // it keep naming the original.
  Copier copier;
  std::vector<std::unique_ptr<SceneNode>> copies;
  for (const Transform* child : original.GetTransform().GetChildren()) {
    copies.push_back(SceneNode::CreateApart(child->GetNode().GetName()));
    copier.CopyNodes(child->GetNode(), *copies.back());
  }
  copier.CopyFields();
  return copies;
}

}  // namespace GantryEngine
