/*
 * Finds members and methods by name in the type that the registry holds for a value. Reading and
 * writing both go through GetObjectMemberInfo, which follows a dotted path and returns the last
 * member with the object holding it. A path that leads nowhere gives an empty result, so a read
 * yields an empty Value and a write does nothing.
 */
#include "foundation/reflection/ReflectionHelper.h"

#include "engine/registry/Registry.h"

namespace Solvane::ReflectionHelper {

namespace {

const Method* FindMethod(const Value& target, std::string_view name, bool isPublic) {
  if (!target.HasValue()) return nullptr;
  for (const Method& method : target.GetType()->methods)
    if (method.name == name && !method.takesText && method.isPublic == isPublic) return &method;
  return nullptr;
}

}  // namespace

const Type* GetCustomType(std::string_view typeName) { return Registry::Instance().Find(typeName); }

Optional<ObjectMemberInfo> GetObjectMemberInfo(const Value& obj, std::string_view propertyName,
                                               unsigned bindingFlags) {
  if (!obj.HasValue()) return {};
  const std::size_t end = propertyName.find('.');
  // Without a dot, end is npos and substr takes the whole name.
  const Member* member = obj.GetType()->FindMember(propertyName.substr(0, end));
  // The flags need one of each pair: Public alone finds nothing.
  if (member == nullptr || !(bindingFlags & (member->isStatic ? Static : Instance)) ||
      !(bindingFlags & (member->isPublic ? Public : NonPublic)))
    return {};
  if (end == std::string_view::npos) return Just(ObjectMemberInfo{obj, member});
  // For "player.deck.name" this reads player and goes on with "deck.name"; the same flags apply at
  // each step.
  return GetObjectMemberInfo(member->Get(obj), propertyName.substr(end + 1), bindingFlags);
}

Value GetProperty(const Value& obj, std::string_view propertyName) {
  return GetObjectMemberInfo(obj, propertyName, Instance | Static | Public)
      .Map([](const ObjectMemberInfo& found) { return found.memberInfo->Get(found.obj); })
      .ValueOrDefault();
}

void SetProperty(const Value& obj, std::string_view propertyName, const Value& value) {
  GetObjectMemberInfo(obj, propertyName, Instance | Static | Public | NonPublic)
      .IfPresent([&](const ObjectMemberInfo& found) {
        found.memberInfo->Set(found.obj, Convert(value, found.memberInfo->type()));
      });
}

std::vector<std::string> GetPropertiesNames(const Value& obj) {
  std::vector<std::string> names;
  if (!obj.HasValue()) return names;
  // Two passes put properties before fields and keep the registered order within each group.
  for (const bool property : {true, false})
    for (const Member& member : obj.GetType()->members)
      if (member.isProperty == property && member.isPublic) names.push_back(member.name);
  return names;
}

const Method* FindEmptyMethod(const Value& target, std::string_view methodName) {
  return FindMethod(target, methodName, true);
}
const Method* FindPrivateEmptyMethod(const Value& target, std::string_view methodName) {
  return FindMethod(target, methodName, false);
}

}  // namespace Solvane::ReflectionHelper
