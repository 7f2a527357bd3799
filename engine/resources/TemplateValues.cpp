/*
 * Fills typed objects from JSON with the help of their registered descriptions. ReadJson does the
 * plain values and calls back for records and references. A record is taken apart into fields, and
 * each of them goes through the same reading again, so the recursion follows the nesting of the
 * value. References are looked up by path, either from the node that the reader was given or among
 * the resources.
 */
#include "engine/resources/TemplateValues.h"

#include <nlohmann/json.hpp>

#include "engine/math/ColorText.h"
#include "engine/resources/Resources.h"

namespace GantryEngine {

namespace {

void Expect(bool met, const std::string& message, const Json& value) {
  if (!met) throw JsonException(message, &value);
}

/// The part of a node that a field can refer to: itself or a component.
Object* FindPart(SceneNode& node, const Type& type) {
  return type.fromObject(node) != nullptr ? static_cast<Object*>(&node) : node.GetComponent(type).Get();
}

class ValueReader {
public:
  explicit ValueReader(const SceneNode& place) : node(place) {}

  void ReadField(const std::string& name, const Json& value, const Type& type, void* object) {
    const Member* member = type.FindMember(name);
    Expect(member != nullptr && member->authored && !member->isStatic && !member->ReadOnly(),
           type.GetText() + " has no field " + name, value);
    if (!member->isProperty) return Read(value, member->type(), member->At(object));
    // A property has no address to read into, so its value is made apart and then passed to the
    // setter. A record that names just some fields gets the others from make(), not from the
    // property's present value.
    const std::shared_ptr<void> result = member->type().make();
    Read(value, member->type(), result.get());
    member->set(static_cast<char*>(object) + member->offset, member->type().Read(result.get()));
  }

  void Read(const Json& value, const Type& type, void* target) {
    ReadJson(value, type, target, JsonTarget::Existing,
             [this](const Json& part, const Type& kind, void* place) {
               if (part.is_null() || (kind.kind != Kind::Class && kind.kind != Kind::Reference)) return false;
               kind.kind == Kind::Class ? ReadRecord(part, kind, place) : ReadReference(part, kind, place);
               return true;
             });
  }

private:
  void ReadRecord(const Json& value, const Type& type, void* target) {
    if (value.is_object()) {
      for (const auto& [name, item] : value.items()) ReadField(name, item, type, target);
    } else if (value.is_string() && &type == &TypeOf<Color>()) {
      const auto color = ReadColor(value.get<std::string>());
      Expect(color.has_value(), "Expected a colour such as #FFCC00", value);
      *static_cast<Color*>(target) = *color;
    } else if (&type == &TypeOf<Quaternion>()) {
      // A list is read as angles for Quaternion::Euler, not as the quaternion's own fields; those
      // need the form of an object.
      Vector3 degrees;
      ReadFields(value, TypeOf<Vector3>(), &degrees);
      *static_cast<Quaternion*>(target) = Quaternion::Euler(degrees);
    } else if (&type == &TypeOf<Curve>()) {
      auto& keys = static_cast<Curve*>(target)->keys;
      ReadKeys(value, keys);
      // Tangents need both neighbours, so they wait until the keys are all read. A key with two
      // entries has its tangents worked out; a longer one keeps what it gives.
      for (std::size_t i = 0; i < keys.size(); ++i)
        if (value[i].size() == 2) Smooth(keys, i);
    } else if (&type == &TypeOf<Gradient>()) {
      ReadKeys(value, static_cast<Gradient*>(target)->keys);
    } else {
      ReadFields(value, type, target);
    }
  }

  /// A list gives the fields in their order.
  void ReadFields(const Json& value, const Type& type, void* target) {
    // A shorter list is allowed and leaves the rest as it was: [1, 2] for a type of three fields
    // sets the first two.
    Expect(value.is_array() && value.size() <= type.members.size(), "Expected " + type.GetText(), value);
    for (std::size_t i = 0; i < value.size(); ++i) ReadField(type.members[i].name, value[i], type, target);
  }

  template <class Key>
  void ReadKeys(const Json& value, std::vector<Key>& keys) {
    // Read apart, so that keys out of order leave the old ones in place. Equal times pass.
    std::vector<Key> read;
    Read(value, TypeOf<std::vector<Key>>(), &read);
    Expect(std::ranges::is_sorted(read, {}, &Key::time), "The times do not ascend", value);
    keys = std::move(read);
  }

  /// Lets a curve pass a key in the direction from the key before to the one after.
  static void Smooth(std::vector<Curve::Key>& keys, std::size_t index) {
    // The ends stand in for their own missing neighbour. With keys (0, 0), (1, 1) and (4, 8) as
    // time and value, the first slope is 1 / 1 = 1 and the middle one 8 / 4 = 2. A single key, or
    // neighbours at the same time, would divide by 0 and get 0 instead.
    const Curve::Key& before = keys[index == 0 ? 0 : index - 1];
    const Curve::Key& after = keys[std::min(index + 1, keys.size() - 1)];
    const float time = after.time - before.time;
    keys[index].inTangent = keys[index].outTangent = time > 0 ? (after.value - before.value) / time : 0;
  }

  void ReadReference(const Json& value, const Type& type, void* target) {
    const Type& wanted = type.item();
    const bool other = value.is_object() && value.size() == 1 && value.contains("template");
    const Json& path = other ? value["template"] : value;
    Expect(path.is_string(), "Expected a path", value);
    Object* found = other ? FindTemplate(path, wanted) : Find(path, wanted);
    Expect(found != nullptr, "There is no " + wanted.GetText() + " at this path", path);
    type.reference.set(target, found);
  }

  Object* FindTemplate(const Json& path, const Type& wanted) {
    // The reference points into the loaded template itself, not into a copy.
    const auto top = GetResources().Load<SceneNode>(path.get<std::string>());
    return top ? FindPart(*top, wanted) : nullptr;
  }

  Object* Find(const Json& path, const Type& wanted) {
    // Nodes are a kind of resource too, but a plain path to one means a node of this template; an
    // object with the key "template" is the form for another file.
    if (&wanted != &TypeOf<SceneNode>() && GetResources().HasKind(wanted))
      return GetResources().Load(path.get<std::string>(), wanted).Get();
    SceneNode* place = FindInTemplate(path.get<std::string>(), node);
    return place == nullptr ? nullptr : FindPart(*place, wanted);
  }

  const SceneNode& node;
};

}  // namespace

void ReadTemplateValue(const Json& value, const Type& type, void* object, const SceneNode& node) {
  ValueReader(node).Read(value, type, object);
}

void ReadTemplateField(const std::string& name, const Json& value, const Type& type, void* object,
                       const SceneNode& node) {
  ValueReader(node).ReadField(name, value, type, object);
}

SceneNode* FindInTemplate(std::string_view path, const SceneNode& from) {
  const Transform* place = &from.GetTransform();
  if (path.starts_with('/'))
    while (place->GetParent() != nullptr) place = place->GetParent();
  while (!path.empty() && place != nullptr) {
    const std::string_view name = path.substr(0, path.find('/'));
    // The last name has no slash behind it, hence the min: for "Hand" 4 characters go, not 5.
    path.remove_prefix(std::min(name.size() + 1, path.size()));
    if (name == "..")
      place = place->GetParent();
    else if (!name.empty() && name != ".")
      place = place->Find(name);
  }
  return place == nullptr ? nullptr : &place->GetNode();
}

}  // namespace GantryEngine
