#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

/// A resource that may wait until the next frame. A routine waits for it with co_yield of a shared pointer to
/// it.
template <class T>
class LoadRequest final : public Stepper {
public:
  explicit LoadRequest(std::string resource) : path(std::move(resource)) {}

  bool Done() const { return GetTime().GetFrameCount() > requested; }
  /// Reads it now if that hasn't happened yet; none when there is no such resource.
  Ref<T> GetResource() const { return GetResources().Load<T>(path); }

  bool Advance() override { return !Done(); }

private:
  std::string path;
  int requested = GetTime().GetFrameCount();
};

}  // namespace GantryEngine
