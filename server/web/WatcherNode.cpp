#include "server/web/WatcherNode.h"

namespace Solvane {

namespace {

class WebRequestsWatcherBehavior final : public Component {
public:
  void OnUpdate() override { watcher->update(); }
  void OnApplicationQuit() override { watcher->clear(); }
  void OnDestroy() override {
    watcher->node = nullptr;
    if (watcher->pending()) watcher->Start();
  }

  WatcherNode* watcher = nullptr;
};

}  // namespace

void WatcherNode::Start() {
  if (node) return;
  node = SceneNode::Create(name);
  node->AddComponent<WebRequestsWatcherBehavior>()->watcher = this;
}

}  // namespace Solvane
