/*
 * Ties a static watcher to a scene node whose component forwards each frame's update. OnDestroy
 * clears the pointer before it calls Start, because Start returns at once while a node is set.
 */
#include "server/web/WatcherNode.h"

#include "engine/scene/Statics.h"

namespace Solvane {

namespace {

class WebRequestsWatcherBehavior final : public Component {
public:
  void OnUpdate() override { watcher->update(); }
  void OnDestroy() override {
    watcher->node = nullptr;
    if (watcher->pending()) watcher->Start();
  }

  WatcherNode* watcher = nullptr;
};

}  // namespace

void WatcherNode::Start() {
  if (node) return;
  ResetWhenHostEnds(clear);
  node = SceneNode::Create(name);
  node->AddComponent<WebRequestsWatcherBehavior>()->watcher = this;
}

}  // namespace Solvane
