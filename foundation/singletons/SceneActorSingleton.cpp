/*
 * Reports a missing singleton under its short class name, taken from the registry or else from the
 * type information.
 */
#include "foundation/singletons/SceneActorSingleton.h"

#include <cstdlib>
#include <cxxabi.h>

#include "engine/registry/Type.h"

namespace Solvane {

namespace {

/// The name of a class without its namespaces.
std::string GetClassName(const std::type_info& identity) {
  if (const Type* type = RegisteredClass(identity)) return std::string(type->GetShortName());
  char* const text = abi::__cxa_demangle(identity.name(), nullptr, nullptr, nullptr);
  // Demangling gives null on failure; the raw name then serves, and free accepts null.
  const std::string name = text == nullptr ? identity.name() : text;
  std::free(text);
  // Without a colon npos + 1 wraps to 0 and the whole name stays.
  return name.substr(name.rfind(':') + 1);
}

}  // namespace

void LogMissingSingleton(const std::type_info& identity) {
  GetLog().Error("Missing Singleton '" + GetClassName(identity) + "'");
}

}  // namespace Solvane
