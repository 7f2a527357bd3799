#include "engine/scene/Statics.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Log.h"

namespace GantryEngine {

namespace {
std::vector<void (*)()>& GetResets() {
  static std::vector<void (*)()> resets;
  return resets;
}
}  // namespace

void ResetWhenHostEnds(void (*reset)()) {
  if (std::ranges::count(GetResets(), reset) == 0) GetResets().push_back(reset);
}

void ResetStatics() {
  // By index, since a reset may name another one.
  for (std::size_t left = GetResets().size(); left > 0; --left) {
    const auto reset = GetResets()[left - 1];
    GetLog().Guard(nullptr, reset);
  }
}

}  // namespace GantryEngine
