#pragma once

#include <vector>

#include "simulation/world/WorldCell.h"

namespace DeterministicSimulation {

/// A fixed-capacity min-heap of cells, each of which stores its own index. Ties leave in an order that the
/// heap's shape decides, the same on every device.
class PriorityQueuePathFinder {
public:
  explicit PriorityQueuePathFinder(int maxSize) : maximum(maxSize) { queue.reserve(maxSize); }

  int GetCount() const { return static_cast<int>(queue.size()); }
  bool IsEmpty() const { return queue.empty(); }
  bool IsFull() const { return GetCount() == maximum; }

  /// Adds a cell; the queue must not be full.
  void Enqueue(WorldCell& element, fint priority);
  /// Removes the cell of lowest priority; null when the queue is empty.
  WorldCell* Dequeue();
  void UpdatePriority(WorldCell& element, fint newPriority);
  void Clear() { queue.clear(); }

private:
  struct Entry {
    fint priority;
    WorldCell* value;
  };

  void BubbleUp(int place);
  void BubbleDown(int place);
  void Swap(int a, int b);

  std::vector<Entry> queue;
  int maximum;
};

}  // namespace DeterministicSimulation
