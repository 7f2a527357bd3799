#include "engine/registry/Value.h"

namespace GantryEngine {

template const Type& TypeOf<bool>();
template const Type& TypeOf<std::int32_t>();
template const Type& TypeOf<std::int64_t>();
template const Type& TypeOf<float>();
template const Type& TypeOf<double>();
template const Type& TypeOf<std::string>();
template const Type& TypeOf<Value>();
template const Type& TypeOf<Vector2>();
template const Type& TypeOf<Vector3>();
template const Type& TypeOf<Color>();
template const Type& TypeOf<std::vector<std::string>>();

void ClassBase::SetJsonForm(JsonForm form) {
  if (type.members.size() > inherited)
    throw Solvane::InvalidOperationException("The JSON form comes before members");
  jsonForm = form;
}

void ClassBase::AddBase(const Type& base, std::ptrdiff_t offset) {
  if (type.members.size() > inherited)
    throw Solvane::InvalidOperationException("Base classes come before members");
  type.AddBase(base, offset);
  inherited = type.members.size();
}

void ClassBase::AddField(std::string_view name, TypeFn fieldType, bool isStatic, decltype(Member::at) at) {
  Member& member = AddMember(name, fieldType, false, isStatic);
  member.authored = true;
  member.at = at;
}

void ClassBase::AddProperty(std::string_view name, TypeFn propertyType, bool isStatic,
                            decltype(Member::get) get, decltype(Member::set) set) {
  Member& member = AddMember(name, propertyType, true, isStatic);
  member.get = get;
  member.set = set;
}

void ClassBase::AddMethod(std::string_view name, bool isPublic, bool takesText, decltype(Method::call) call) {
  type.methods.push_back(
      {.name = std::string(name), .isPublic = isPublic, .takesText = takesText, .call = call});
}

Member& ClassBase::Last() {
  if (type.members.size() == inherited) throw Solvane::InvalidOperationException("Name a member first");
  return type.members.back();
}

Member& ClassBase::AddMember(std::string_view name, TypeFn memberType, bool isProperty, bool isStatic) {
  if (type.FindMember(name) != nullptr)
    throw Solvane::DuplicateKeyException(type.name + "." + std::string(name));
  Member& member = type.members.emplace_back();
  member.name = name;
  member.type = memberType;
  member.isProperty = isProperty;
  member.isStatic = isStatic;
  const bool everyField = jsonForm == JsonForm::Fields;
  if (!isStatic && (everyField ? !isProperty : jsonForm == JsonForm::Plain)) {
    member.jsonKey = name;
    member.clearedFirst = everyField;
  }
  return member;
}

}  // namespace GantryEngine
