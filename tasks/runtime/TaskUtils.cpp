/*
 * Turns the untyped values of scripts into enumerators, scene objects, vectors, rotations and
 * lists. The scene lookups rest on GetNode, which tries a value as a node and then as a component.
 * The position and rotation conversions try their own type first and fall back on that node's
 * transform. GetEnumerator and RequireNode throw for a value that doesn't fit.
 */
#include "tasks/runtime/TaskUtils.h"

#include "base/NumberText.h"

namespace Solvane::TaskUtils {

std::int64_t GetEnumerator(const Value& value, const Type& type) {
  const std::string text = value.ToString();
  // Works on the text, so the number 2 and the string "2" are both looked up by number. A number
  // without a member isn't tried as a name.
  const auto number = ReadInteger(text);
  const Enumerator* member =
      number.IsPresent() ? type.FindEnumerator(number.ValueOrDefault()) : type.FindEnumerator(text);
  if (member == nullptr) throw ArgumentException("'" + text + "' is not a member of " + type.GetText());
  return member->value;
}

Ref<SceneNode> GetNode(const Value& value) {
  if (auto* node = value.As<SceneNode>()) return node;
  auto* component = value.As<Component>();
  return component == nullptr ? nullptr : &component->GetNode();
}

Ref<Transform> GetTransform(const Value& value) {
  const auto node = GetNode(value);
  return node ? &node->GetTransform() : nullptr;
}

Ref<SceneNode> RequireNode(const Value& value) {
  const auto node = GetNode(value);
  // An empty value throws, while one whose object is no longer alive gets past this check and
  // returns none.
  if (!node && (!value.HasValue() || value.Alive()))
    throw InvalidCastException("'" + value.ToString() + "' is neither a node nor a component");
  return node;
}

Optional<Vector3> GetVector3(const Value& value) {
  if (const auto* vector = value.As<Vector3>()) return Just(*vector);
  const auto transform = GetTransform(value);
  return transform ? Just(transform->GetPosition()) : Nothing<Vector3>();
}

Quaternion GetRotation(const Value& value) {
  if (const auto* rotation = value.As<Quaternion>()) return *rotation;
  const auto transform = GetTransform(value);
  return transform ? transform->GetRotation() : Quaternion{};
}

std::optional<std::vector<Value>> GetItems(const Value& value) {
  if (!value.Alive() || value.GetType()->kind != Kind::List) return {};
  return Convert<std::vector<Value>>(value);
}

std::vector<std::string> SplitNames(std::string_view names, char separator) {
  std::vector<std::string> pieces;
  // With <=, a separator at the end still yields its empty piece: "a," gives "a" and "", and ""
  // gives one empty piece. After the last piece, start is size + 1 and the loop ends.
  for (std::size_t start = 0; start <= names.size();) {
    const std::size_t end = std::min(names.find(separator, start), names.size());
    pieces.emplace_back(names.substr(start, end - start));
    start = end + 1;
  }
  return pieces;
}

}  // namespace Solvane::TaskUtils
