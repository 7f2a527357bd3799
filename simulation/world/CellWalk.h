#pragma once

#include "simulation/world/WorldConversions.h"

namespace DeterministicSimulation {

/// Visits the cells from one point to another, at most 256, until `visit` returns false. The walk takes the
/// borders after the first ones as a metre apart, not as a cell, so it now and then cuts a corner, and it
/// ends where it would pass the last cell's row or column. Both phones walk alike, which is what counts.
template <class Visit>
void WalkCells(FVector2 fromPosition, FVector2 toPosition, Visit&& visit) {
  constexpr int MAX_CELLS = 256;

  struct Axis {
    int cell, end, step = 0;
    fint border = fint::MaxValue, perMeter;  // as parts of the way

    Axis(fint from, fint to)
        : cell(WorldConversions::WorldPositionToCellPosition(from)),
          end(WorldConversions::WorldPositionToCellPosition(to)) {
      if (from == to) return;
      step = to > from ? 1 : -1;
      perMeter = fint::one / FMath::Abs(to - from);
      const fint lower = WorldConversions::CellPositionToWorldPosition(cell);
      border = (step < 0 ? from - lower : lower + WorldConversions::CELL_SIZE - from) * perMeter;
    }
    bool Advance() {
      if (cell == end) return false;
      border += perMeter;
      cell += step;
      return true;
    }
  };

  Axis x(fromPosition.x, toPosition.x);
  Axis y(fromPosition.y, toPosition.y);
  for (int i = 0; i < MAX_CELLS; i++) {
    if (!visit(x.cell, y.cell) || !(x.border > y.border ? y : x).Advance()) return;
  }
}

}  // namespace DeterministicSimulation
