#pragma once

#include <functional>
#include <queue>

namespace GameBattle {

/// Warms up what the coming battle shows first. It takes one item a frame, so that the waiting screen stays
/// responsive.
class AssetsPreloadStrategy {
public:
  /// Queues the player's selected cards, the main ships, the marks that guide a dragged card and the result
  /// popup, in this order.
  void InitPreLoadPlayerCards();
  /// Warms up at most one item.
  void Update();
  bool IsDone() const { return pending.empty(); }

private:
  std::queue<std::function<void()>> pending;
  bool preloading = false;
  double startTime = 0;  // unscaled
};

}  // namespace GameBattle
