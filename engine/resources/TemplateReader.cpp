// Nodes and components are made first, nested templates among them; then the fields are set, so that they can
// refer to whatever stands further down in the file.

#include "engine/resources/TemplateReader.h"

#include <nlohmann/json.hpp>
#include <set>

#include "engine/registry/Registry.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/TemplateValues.h"
#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

namespace {

/// A value of a node itself.
template <class T>
T Read(const Json& value, const SceneNode& node) {
  T result{};
  ReadTemplateValue(value, TypeOf<T>(), &result, node);
  return result;
}

void SetField(const std::string& name, const Json& value, Component& component) {
  // Goes through the setter, which tells the lifecycle about a component that is already created.
  if (name == "enabled") return component.SetEnabled(Read<bool>(value, component.GetNode()));
  const Type& type = *RegisteredClass(typeid(component));
  // The offsets of the members count from the start of the whole object, and dynamic_cast<void*>
  // gives that address even where the Component part does not come first.
  ReadTemplateField(name, value, type, dynamic_cast<void*>(&component), component.GetNode());
}

int ReadLayer(const Json& value, const SceneNode& node) {
  const auto name = Read<std::string>(value, node);
  const int layer = GetScenes().GetLayer(name);
  if (layer < 0) throw JsonException("There is no layer " + name, &value);
  return layer;
}

/// Also for the nodes below that have no layer of their own.
void SetLayer(SceneNode& node, int layer) {
  // A child with a layer other than 0 ends the descent there, so the nodes below it keep theirs as
  // well. With layer 5 on top, a chain of layers 0, 3, 0 becomes 5, 3, 0.
  node.SetLayer(layer);
  for (const Transform* child : node.GetTransform().GetChildren())
    if (child->GetNode().GetLayer() == 0) SetLayer(child->GetNode(), layer);
}

// Serves for a single file. The entries in written point into document, and the places in messages
// are worked out from text and document, so both stay unchanged as long as the reader lives. text
// has to be declared before document, which is parsed from it.
class TemplateReader {
public:
  explicit TemplateReader(const ResourceFile& source)
      : file(source), text(source.ReadText()), document(ParseJson(text)) {}

  std::unique_ptr<SceneNode> ReadAll() {
    // Text that cannot be parsed has thrown in the constructor by now; from here on errors are
    // logged, and the node is returned with what could be read.
    auto top = SceneNode::CreateApart(file.GetName());
    Try(document, [&] { ReadNode(document, *top); });
    for (const auto& entry : written)
      Try(*entry.fields, [&] {
        ForEach(*entry.fields,
                [&](const std::string& name, const Json& value) { SetField(name, value, *entry.component); });
      });
    return top;
  }

private:
  struct Written {
    Ref<Component> component;
    const Json* fields;
  };

  /// Logs what an action throws, with its place, and goes on.
  template <class F>
  void Try(const Json& value, F&& action) {
    try {
      action();
    } catch (const JsonException& error) {
      // The exception may know a narrower place than the value that was being read.
      Report(error.what(), error.GetPlace() != nullptr ? *error.GetPlace() : value);
    } catch (const std::exception& error) {
      Report(error.what(), value);
    }
  }

  template <class F>
  void ForEach(const Json& object, F&& action) {
    if (!object.is_object()) throw JsonException("Expected an object", &object);
    std::set<std::string_view> keys;
    for (const auto& [key, value] : object.get_ref<const Json::object_t&>())
      Try(value, [&, &name = key, &item = value] {
        // The first entry with a name is used; later ones are logged and skipped.
        if (!keys.insert(name).second) throw JsonException(name + " stands here twice", &item);
        action(name, item);
      });
  }

  void Report(const std::string& message, const Json& value) {
    GetLog().Error(file.path + file.file.extension().string() + ", " + PlaceInJson(text, document, value) +
                   ": " + message);
  }

  void ReadNode(const Json& value, SceneNode& node);
  void ReadEntry(const std::string& key, const Json& value, SceneNode& node);
  void ReadChild(const std::string& name, const Json& value, SceneNode& parent);
  void ReadChange(const std::string& path, const Json& value, SceneNode& node);
  void ReadComponents(const std::string& className, const Json& value, SceneNode& node);

  const ResourceFile& file;
  const std::string text;
  const Json document;
  std::vector<Written> written;
};

void TemplateReader::ReadNode(const Json& value, SceneNode& node) {
  const auto other = value.is_object() ? value.find("template") : value.end();
  if (other != value.end()) {
    // The copy has to be in the node before the other entries are read, because they add to it or
    // change it. A missing template throws here, so the rest of this node's entries are not read.
    const auto path = Read<std::string>(*other, node);
    const auto original = GetResources().Load<SceneNode>(path);
    if (!original) throw JsonException("There is no template " + path, &*other);
    CopyInto(*original, node);
  }
  ForEach(value, [&](const std::string& key, const Json& item) { ReadEntry(key, item, node); });
  // After the children, so that theirs are known.
  if (value.contains("layer")) SetLayer(node, ReadLayer(value["layer"], node));
}

void TemplateReader::ReadEntry(const std::string& key, const Json& value, SceneNode& node) {
  Transform& place = node.GetTransform();
  if (key == "template" || key == "layer") return;  // they have their time
  if (key == "active") return node.SetActive(Read<bool>(value, node));
  if (key == "tag") return node.SetTag(Read<std::string>(value, node));
  if (key == "position") return place.SetLocalPosition(Read<Vector3>(value, node));
  if (key == "rotation") return place.SetLocalRotation(Read<Quaternion>(value, node));
  if (key == "scale") return place.SetLocalScale(Read<Vector3>(value, node));
  const auto read = key == "children"  ? &TemplateReader::ReadChild
                    : key == "changes" ? &TemplateReader::ReadChange
                                       : nullptr;
  // Whatever is no known key counts as a component class, so a misspelt "positon" is reported as a
  // missing component.
  if (read == nullptr) return ReadComponents(key, value, node);
  ForEach(value, [&](const std::string& name, const Json& item) { (this->*read)(name, item, node); });
}

void TemplateReader::ReadChild(const std::string& name, const Json& value, SceneNode& parent) {
  // FindInTemplate splits paths at slashes and skips empty names, so such a node could not be
  // referred to.
  if (name.empty() || name.find('/') != std::string::npos) throw JsonException("No name for a node", &value);
  if (parent.GetTransform().Find(name) != nullptr)
    throw JsonException("The template has a child " + name + " already; \"changes\" can change it", &value);
  ReadNode(value, *SceneNode::Create(name, &parent.GetTransform()));
}

void TemplateReader::ReadChange(const std::string& path, const Json& value, SceneNode& node) {
  SceneNode* changed = FindInTemplate(path, node);
  if (changed == nullptr) throw JsonException("There is no node " + path, &value);
  // ReadNode would call CopyInto on a node that already has its contents.
  if (value.contains("template")) throw JsonException("A node that exists cannot become a template", &value);
  ReadNode(value, *changed);
}

void TemplateReader::ReadComponents(const std::string& className, const Json& value, SceneNode& node) {
  // The name as written comes first: "Light" finds a class of just that name, or else
  // GantryEngine.Light.
  const Type* type = Registry::Instance().Find(className);
  if (type == nullptr) type = Registry::Instance().Find("GantryEngine." + className);
  if (type == nullptr || type->makeComponent == nullptr)
    throw JsonException("There is no component " + className, &value);

  // Components of exactly this class that the node already has, say from a nested template, are
  // taken in order before new ones are added. With two present and a list of three, items 0 and 1
  // go to those two and item 2 gets a new component; an empty list adds nothing.
  std::vector<Ref<Component>> present;
  for (const auto& component : node.GetComponents())
    if (RegisteredClass(typeid(*component)) == type) present.emplace_back(component.get());
  const std::size_t count = value.is_array() ? value.size() : 1;
  for (std::size_t i = 0; i < count; ++i)
    written.push_back(
        {i < present.size() ? present[i] : node.AddComponent(*type), value.is_array() ? &value[i] : &value});
}

}  // namespace

std::unique_ptr<SceneNode> ReadTemplate(const ResourceFile& file) { return TemplateReader(file).ReadAll(); }

}  // namespace GantryEngine
