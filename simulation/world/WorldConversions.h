#pragma once

// How metres, cells and the 3D scene relate. Cells are squares of half a metre; cell (0, 0) touches the
// origin.

#include "simulation/math/FVector3.h"
#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

/// Conversions between metres and cells. Use them through `World`, which inherits them.
struct WorldConversions {
  static constexpr int CELL_SIZE_BITS = 1;
  static constexpr int HALF_CELL_SIZE_BITS = 2;
  static constexpr int CELLS_PER_METER = 2;
  static constexpr fint CELLS_PER_METER_FINT = fint::CreateFromInt(CELLS_PER_METER);
  static constexpr int MAX_SIZE = 128;  // cells along either axis
  static constexpr fint CELL_SIZE = fint::CreateFromFraction(1, 2);
  static constexpr fint HALF_CELL_SIZE = fint::CreateFromFraction(1, 4);
  static constexpr FVector2 CELL_OFFSET{HALF_CELL_SIZE, HALF_CELL_SIZE};
  static constexpr fint MIN_DISTANCE = fint::CreateFromFraction(1, 10);  // kept between separated circles

  static constexpr int WorldPositionToCellPosition(fint x) {
    return static_cast<int>(x.raw >> (fint::SHIFT_AMOUNT - CELL_SIZE_BITS));
  }
  static constexpr IntVector2 WorldPositionToCellPosition(FVector2 position) {
    return {WorldPositionToCellPosition(position.x), WorldPositionToCellPosition(position.y)};
  }

  /// The lower edge of a cell.
  static constexpr fint CellPositionToWorldPosition(int x) { return CellDistanceToWorldDistance(x); }
  static constexpr FVector2 CellPositionToWorldPosition(int x, int y) {
    return {CellPositionToWorldPosition(x), CellPositionToWorldPosition(y)};
  }
  static constexpr FVector2 CellPositionToWorldPosition(IntVector2 cellPosition) {
    return CellPositionToWorldPosition(cellPosition.x, cellPosition.y);
  }
  static constexpr FVector2 CellPositionToWorldPositionCenter(int x, int y) {
    return CellPositionToWorldPosition(x, y) + CELL_OFFSET;
  }
  static constexpr FVector2 CellPositionToWorldPositionCenter(IntVector2 cellPosition) {
    return CellPositionToWorldPositionCenter(cellPosition.x, cellPosition.y);
  }

  static constexpr fint CellDistanceToWorldDistance(int cellDistance) {
    return fint{Wrap::ShiftLeft(cellDistance, fint::SHIFT_AMOUNT - CELL_SIZE_BITS)};
  }
  static constexpr FVector2 CellDistanceToWorldDistance(IntVector2 cellDistance) {
    return {CellDistanceToWorldDistance(cellDistance.x), CellDistanceToWorldDistance(cellDistance.y)};
  }
  /// A distance in cells, rounded up.
  static constexpr int WorldDistanceToCellDistance(fint distance) {
    return (distance * CELLS_PER_METER_FINT).Ceil().ToInt();
  }
  /// A vector in cells, rounded down, unlike a single distance.
  static constexpr IntVector2 WorldDistanceToCellDistance(FVector2 distance) {
    return WorldPositionToCellPosition(distance);
  }

  static constexpr FVector3 ToFVector3(FVector2 position) { return {position.x, fint::zero, position.y}; }
  static constexpr FVector2 ToFVector2(FVector3 position) { return {position.x, position.z}; }
};

}  // namespace DeterministicSimulation
