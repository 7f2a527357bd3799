#pragma once

// Finds paths from cell to cell in eight directions, never past a blocked corner. Diagonal steps cost more
// than the estimate assumes, so a path is good but not always the shortest; which one is found is the same on
// every device.

#include <span>
#include <vector>

#include "simulation/kernel/SimulationManager.h"
#include "simulation/world/PriorityQueuePathFinder.h"
#include "simulation/world/WorldShape.h"

namespace DeterministicSimulation {

class World;

/// Finds paths between cells. Needs a world of at least 3 by 3 cells, created before it.
class WorldPathFinder final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "DeterministicSimulation.WorldPathFinder";

  /// Fills `path` with the cells after `from` up to `to`; empty when there is no way, or nowhere to go.
  void FindPathTo(IntVector2 from, IntVector2 to, const WorldShape& shape, std::vector<WorldCell*>& path,
                  int collisionMask, std::span<SimulationEntity* const> entitiesToIgnore,
                  bool ignoreDynamicEntities);

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;

private:
  static constexpr int MAX_OPEN_CELLS = 4096;

  struct Mover {
    const WorldShape& shape;
    int collisionMask;
    std::span<SimulationEntity* const> entitiesToIgnore;

    bool Collides(const WorldCell& cell, bool ignoreDynamicEntities) const;
  };

  /// Runs the search, leaving in each visited cell the link to its predecessor.
  bool Search(WorldCell& start, WorldCell& goal, const Mover& mover, bool ignoreDynamicEntities);

  World* world = nullptr;
  PriorityQueuePathFinder openSet{MAX_OPEN_CELLS};
  int pathQueryId = 0;
};

}  // namespace DeterministicSimulation
