/*
 * Finds a way between two cells with an A* search over the neighbour links. The search keeps its
 * scores and back links in the cells themselves, marked with a query id, and the path is then read
 * backwards from the goal. That state lasts until the next search, so two searches cannot overlap.
 */
#include "simulation/world/WorldPathFinder.h"

#include <algorithm>

#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

namespace DeterministicSimulation {

namespace {

// A diagonal step counts 2 here but costs about 1.41 in the search, so the estimate can exceed the
// real cost and a path need not be the shortest.
fint Heuristic(const WorldCell& from, const WorldCell& to) {
  return fint::CreateFromInt(from.GetPosition().ManhattanDistanceTo(to.GetPosition()));
}

}  // namespace

void WorldPathFinder::OnInitDependencies() { world = GetManager<World>(); }

void WorldPathFinder::OnInit(const SimulationParameters*) {
  // The first search of a battle should not be slower than the others.
  std::vector<WorldCell*> path;
  // Both cells must exist by now, as GetCell throws outside the grid.
  FindPathTo({1, 1}, {2, 2}, WorldShape(fint::one), path, 0, {}, true);
}

void WorldPathFinder::FindPathTo(IntVector2 from, IntVector2 to, const WorldShape& shape,
                                 std::vector<WorldCell*>& path, int collisionMask,
                                 std::span<SimulationEntity* const> entitiesToIgnore,
                                 bool ignoreDynamicEntities) {
  path.clear();
  WorldCell& start = world->GetCell(from);
  WorldCell& goal = world->GetCell(to);
  const ProfilerSample sample(*GetSimulation(), "WorldPathFinder.FindPathTo");
  const Mover mover{shape, collisionMask, entitiesToIgnore};
  if (Search(start, goal, mover, ignoreDynamicEntities)) {
    // The walk stops before the start, so the path holds the goal but not the start.
    for (WorldCell* cell = &goal; cell != &start; cell = cell->path.cameFrom) path.push_back(cell);
    std::reverse(path.begin(), path.end());
  }
}

bool WorldPathFinder::Mover::Collides(const WorldCell& cell, bool ignoreDynamicEntities) const {
  return cell.Collides(collisionMask, collisionMask,
                       World::CellPositionToWorldPositionCenter(cell.GetPosition()), shape, entitiesToIgnore,
                       ignoreDynamicEntities);
}

bool WorldPathFinder::Search(WorldCell& start, WorldCell& goal, const Mover& mover,
                             bool ignoreDynamicEntities) {
  // Dynamic bodies are left out of this early test. Unless the caller ignores them, one on the
  // goal still makes the search fail, but only once the open set runs empty.
  if (&start == &goal || mover.Collides(start, true) || mover.Collides(goal, true)) return false;
  pathQueryId++;
  // Cached, since a cell is tested from up to eight neighbours.
  const auto collides = [&](WorldCell& cell) {
    auto& known = cell.ResetPathFinderFlags(pathQueryId).collides;
    if (!known) known = mover.Collides(cell, ignoreDynamicEntities);
    return *known;
  };

  openSet.Clear();
  // The reset must come before Enqueue, because it would wipe the queue position stored in the
  // same state.
  start.ResetPathFinderFlags(pathQueryId).inOpenSet = true;
  openSet.Enqueue(start, Heuristic(start, goal));
  while (WorldCell* current = openSet.Dequeue()) {
    if (current == &goal) return true;
    current->path.inOpenSet = false;
    current->path.inClosedSet = true;
    const IntVector2 here = current->GetPosition();
    for (WorldCell* next : current->GetNeighbors()) {
      const IntVector2 there = next->GetPosition();
      // This call also resets a state left from an earlier search, so it must come before the
      // state is read below.
      if (collides(*next)) continue;
      const bool diagonal = here.x != there.x && here.y != there.y;
      // A diagonal step needs both side cells free, so that the mover cuts no corner: from (1, 1)
      // to (2, 2) these are (1, 2) and (2, 1).
      if (diagonal &&
          (collides(world->GetCell(here.x, there.y)) || collides(world->GetCell(there.x, here.y))))
        continue;

      WorldCell::PathState& state = next->path;
      const fint score = current->path.scoreFromStart + (diagonal ? FMath::RootSquareTwo : fint::one);
      if ((state.inOpenSet || state.inClosedSet) && score >= state.scoreFromStart) continue;
      const fint priority = score + Heuristic(*next, goal);
      if (state.inOpenSet) {
        openSet.UpdatePriority(*next, priority);
      } else if (openSet.IsFull()) {
        // The cell is passed over with its scores unwritten, so another neighbour may still queue
        // it when there is room.
        continue;
      } else {
        openSet.Enqueue(*next, priority);
      }
      state.scoreFromStart = score;
      state.cameFrom = current;
      state.inOpenSet = true;
    }
  }
  return false;
}

}  // namespace DeterministicSimulation
