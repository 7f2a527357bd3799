#pragma once

// All types that texts may name. Each folder has one function that lists its classes, and main calls them
// all: what registers itself would be dropped by the linker.
//
//   void RegisterPlayerModel(Registry& r) {
//     r.Add<ChestData>();
//     r.Add<ChestState>("GamePlayer.Model.Inventory.Chest.ChestState");
//   }

#include <map>

#include "engine/registry/Value.h"

namespace GantryEngine {

class Registry {
public:
  /// The global registry. It starts with the built-in names (int, float, string, object and so on) and the
  /// engine's vectors, rotations and colours.
  static Registry& Instance();

  Registry();
  Registry(const Registry&) = delete;
  Registry& operator=(const Registry&) = delete;

  /// Registers a class under the name in its description. A duplicate raises a DuplicateKeyException.
  template <class T>
  void Add() {
    Add(TypeOf<T>(), typeid(T));
  }
  /// Registers an enumeration under its full name.
  template <Solvane::NamedEnum E>
  void Add(std::string name) {
    DescriptionOf<E>().name = std::move(name);
    Add(TypeOf<E>(), typeid(E));
  }

  /// Finds a type by its full name or alias, case-sensitively; null when there is none.
  const Type* Find(std::string_view name) const;

private:
  void Add(const Type& type, const std::type_info& identity);

  std::map<std::string, const Type*, std::less<>> types;
};

}  // namespace GantryEngine
