/*
 * Keeps a binary heap in a vector, where the children of index i sit at 2i + 1 and 2i + 2, and
 * writes every change of place back into the cell. That stored index lets a priority change start
 * at the right entry without a search. New and cheaper entries climb; costlier ones sink.
 */
#include "simulation/world/PriorityQueuePathFinder.h"

#include <utility>

namespace DeterministicSimulation {

void PriorityQueuePathFinder::Enqueue(WorldCell& element, fint priority) {
  element.path.priorityQueuePosition = GetCount();
  queue.push_back({priority, &element});
  BubbleUp(GetCount() - 1);
}

WorldCell* PriorityQueuePathFinder::Dequeue() {
  if (IsEmpty()) return nullptr;
  // The last entry takes the top place, so that removal leaves no gap, and then sinks.
  Swap(0, GetCount() - 1);
  WorldCell* top = queue.back().value;
  top->path.priorityQueuePosition = -1;
  queue.pop_back();
  BubbleDown(0);
  return top;
}

// The cell must be in the queue, since a dequeued one has position -1.
void PriorityQueuePathFinder::UpdatePriority(WorldCell& element, fint newPriority) {
  const int place = element.path.priorityQueuePosition;
  const fint oldPriority = std::exchange(queue[place].priority, newPriority);
  if (newPriority > oldPriority) BubbleDown(place);
  if (newPriority < oldPriority) BubbleUp(place);
}

void PriorityQueuePathFinder::BubbleUp(int place) {
  while (place > 0) {
    const int parent = (place - 1) / 2;
    if (queue[place].priority >= queue[parent].priority) return;
    Swap(place, parent);
    place = parent;
  }
}

void PriorityQueuePathFinder::BubbleDown(int place) {
  while (true) {
    int best = place;
    for (const int child : {2 * place + 1, 2 * place + 2}) {
      if (child < GetCount() && queue[child].priority < queue[best].priority) best = child;
    }
    if (best == place) return;
    Swap(place, best);
    place = best;
  }
}

void PriorityQueuePathFinder::Swap(int a, int b) {
  std::swap(queue[a], queue[b]);
  queue[a].value->path.priorityQueuePosition = a;
  queue[b].value->path.priorityQueuePosition = b;
}

}  // namespace DeterministicSimulation
