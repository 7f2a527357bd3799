#pragma once

#include <utility>

#include "engine/scene/Statics.h"

namespace Solvane {

/// The base of a plain singleton, created on first use and kept until the host ends.
template <class T>
class Singleton {
public:
  static T& Instance() {
    if (instance == nullptr) {
      instance = new T();  // before Initialize, which may ask for the instance
      GantryEngine::ResetWhenHostEnds(
          [] { delete static_cast<Singleton*>(std::exchange(instance, nullptr)); });
      static_cast<Singleton*>(instance)->Initialize();
    }
    return *instance;
  }

protected:
  virtual ~Singleton() = default;
  virtual void Initialize() {}

private:
  inline static T* instance = nullptr;
};

}  // namespace Solvane
