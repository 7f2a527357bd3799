#pragma once

#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The persistent scene node from which a watcher with static state is updated once a frame. When the node is
/// destroyed while something is pending, a new one takes its place.
struct WatcherNode {
  /// Creates the node unless it exists.
  void Start();

  const char* name;
  void (*update)();
  bool (*pending)();
  void (*clear)();  // drops what is pending when the host ends
  Ref<SceneNode> node = nullptr;
};

}  // namespace Solvane
