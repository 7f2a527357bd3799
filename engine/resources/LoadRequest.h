#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

/// An asynchronous load, done in the next frame. A routine waits for it by yielding a shared pointer to it.
template <class T>
class LoadRequest final : public Stepper {
public:
  explicit LoadRequest(std::string resource) : path(std::move(resource)) {}

  bool Done() const { return GetTime().GetFrameCount() > requested; }
  /// The resource, read now if need be; none when it does not exist.
  Ref<T> GetResource() const { return GetResources().Load<T>(path); }

  bool Advance() override { return !Done(); }

private:
  std::string path;
  int requested = GetTime().GetFrameCount();
};

}  // namespace GantryEngine
