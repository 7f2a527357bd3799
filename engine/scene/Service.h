#pragma once

// A service is the one object of its kind that the Host owns. Its header offers a short accessor:
//
//   inline Input& GetInput() { return GetService<Input>(); }

#include <string>
#include <typeinfo>

#include "base/Exceptions.h"

namespace GantryEngine {

/// The current instance of a service, or null.
template <class T>
inline T* currentService = nullptr;

template <class T>
T& GetService() {
  if (currentService<T> == nullptr)
    throw Solvane::InvalidOperationException(std::string("No host owns the service ") + typeid(T).name());
  return *currentService<T>;
}

}  // namespace GantryEngine
