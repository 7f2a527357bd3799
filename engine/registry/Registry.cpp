/*
 * Keeps types findable in two ways: by name within one Registry, and by C++ identity in a table
 * that all registries share. The private Add fills both. They hold bare pointers, so a Type must
 * outlive its registration.
 */
#include "engine/registry/Registry.h"

#include <typeindex>
#include <unordered_map>

namespace GantryEngine {

namespace {

/// One for all registries: what a class is doesn't depend on who knows its name.
std::unordered_map<std::type_index, const Type*>& ClassesByIdentity() {
  // Made on first use, so it is ready whenever the first registry is built.
  static std::unordered_map<std::type_index, const Type*> classes;
  return classes;
}

}  // namespace

const Type* RegisteredClass(const std::type_info& identity) {
  const auto& classes = ClassesByIdentity();
  const auto place = classes.find(identity);
  return place == classes.end() ? nullptr : place->second;
}

Registry& Registry::Instance() {
  static Registry registry;
  return registry;
}

Registry::Registry() {
  Add<bool>();
  Add<std::int8_t>();
  Add<std::uint8_t>();
  Add<std::int16_t>();
  Add<std::uint16_t>();
  Add<std::int32_t>();
  Add<std::uint32_t>();
  Add<std::int64_t>();
  Add<std::uint64_t>();
  Add<float>();
  Add<double>();
  // Entered directly, since Add would use the name in the description and meet double again.
  types["decimal"] = &TypeOf<double>();
  Add<std::string>();
  Add<Value>();
  Add<Vector2>();
  Add<Vector3>();
  Add<Vector4>();
  Add<Quaternion>();
  Add<Rect>();
  Add<Color>();
  Add<Curve>();
  Add<Gradient>();
}

void Registry::Add(const Type& type, const std::type_info& identity) {
  if (type.name.empty())
    throw Solvane::ArgumentException("A class without a full name can't be registered", identity.name());
  // Throws before the shared table is touched.
  if (!types.emplace(type.name, &type).second) throw Solvane::DuplicateKeyException(type.name);
  // Assigned rather than inserted, since a second registry adds the same classes again.
  ClassesByIdentity()[identity] = &type;
}

const Type* Registry::Find(std::string_view name) const {
  const auto place = types.find(name);
  return place == types.end() ? nullptr : place->second;
}

}  // namespace GantryEngine
