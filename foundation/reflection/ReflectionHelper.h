#pragma once

// Types and members by name, as scripts write them. Everything here stands on the engine's registry.

#include "base/Optional.h"
#include "engine/registry/Conversion.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A member, and the object that holds it.
struct ObjectMemberInfo {
  Value obj;
  const Member* memberInfo = nullptr;
};

namespace ReflectionHelper {

/// Selects the members to look at: Instance or Static, combined with Public or NonPublic.
enum BindingFlags : unsigned { Instance = 4, Static = 8, Public = 16, NonPublic = 32 };

/// Looks up a type by full name or short alias ("int", "string"); null when there is none.
const Type* GetCustomType(std::string_view typeName);

// A path goes through members: "player.deck.name". It ends with nothing where a name fits no member or a
// member holds none.

Optional<ObjectMemberInfo> GetObjectMemberInfo(const Value& obj, std::string_view propertyName,
                                               unsigned bindingFlags);
/// Reads a public member.
Value GetProperty(const Value& obj, std::string_view propertyName);
template <class T>
T GetProperty(const Value& obj, std::string_view propertyName) {
  const Value value = GetProperty(obj, propertyName);
  return value.HasValue() ? value.Get<T>() : T();
}
inline Value GetParameterValue(const Value& obj, std::string_view fullname) {
  return GetProperty(obj, fullname);
}
/// Writes a member, even a private one, converting the value. The setter's exceptions propagate.
void SetProperty(const Value& obj, std::string_view propertyName, const Value& value);
/// The names of the public properties, then of the public fields.
std::vector<std::string> GetPropertiesNames(const Value& obj);

/// Converts a value; throws when a text is not a number. See Convert.
inline Value ConvertToType(const Type& type, const Value& value) { return Convert(value, type); }
inline Value GetDefaultValue(const Type& type) { return DefaultValue(type); }
/// Converts a value; a failure is logged and gives the default.
template <class T>
T ConvertTo(const Value& value) {
  try {
    return Convert<T>(value);
  } catch (const std::exception& error) {
    LogConversionError(value, TypeOf<T>(), error);
    return Convert<T>({});
  }
}

inline bool IsSubclassOfRawGeneric(const Type& generic, const Type& toCheck) { return toCheck.Is(generic); }

/// The method of that name without arguments, or null.
const Method* FindEmptyMethod(const Value& target, std::string_view methodName);
const Method* FindPrivateEmptyMethod(const Value& target, std::string_view methodName);

}  // namespace ReflectionHelper

namespace ReflectionUtils = ReflectionHelper;

}  // namespace Solvane
