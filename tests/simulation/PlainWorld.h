/*
 * Keeps a second, simple index of a world's transforms and answers questions about movement,
 * search and rays from it. The world reports transforms as they are registered and unregistered;
 * both hooks work out the cells and update one list per cell, and the queries read these lists.
 * The order within a list therefore decides the order of the answers. The field's size and its
 * closed cells still come from the real world. Pushing bodies apart needs no lists: it moves the
 * given transforms themselves.
 */
#pragma once

// The rules of the world in their plainest form: every move takes a transform out of its cells' lists and
// appends it again, and every question walks the cells. Slow, and easy to check by eye. The world itself must
// give the same answers in the same order.

#include <algorithm>
#include <map>

#include "simulation/world/World.h"

namespace DeterministicSimulation {

class PlainWorld final : public IWorldListener, public WorldRaycastTarget {
public:
  using Transforms = std::vector<WorldTransform*>;

  // The world now points to this object, so it must stay at its address for as long as the world
  // reports to it.
  explicit PlainWorld(World& original) : world(original) { world.worldListener = this; }

  void TransformRegistered(WorldTransform& transform) override {
    registered.push_back(&transform);
    for (const IntVector2 cell : CellsOf(transform)) children[{cell.x, cell.y}].push_back(&transform);
  }
  // The cells are worked out again here, so position, shape and solidity must still be what they
  // were at registration. Otherwise Remove would search lists that don't hold the transform.
  void TransformUnregistered(WorldTransform& transform) override {
    Remove(registered, transform);
    for (const IntVector2 cell : CellsOf(transform)) Remove(children[{cell.x, cell.y}], transform);
  }

  bool CanMoveTo(const WorldTransform& mover, FVector2 position, bool ignoreDynamicEntities) {
    if (!mover.CanMove() || !world.IsValidPosition(position)) return false;
    if (!mover.IsSolid()) return true;
    // Only the cell under the new position is searched. A wall beside it is found there because
    // CellsOf lists walls some cells beyond their own size.
    const IntVector2 cell = World::WorldPositionToCellPosition(position);
    if (mover.GetCollisionMask() != 0 && world.GetCell(cell).GetNeighbors().empty()) return false;
    for (const WorldTransform* other : children[{cell.x, cell.y}]) {
      if (!other->IsSolid() || (other->GetCollisionMask() & mover.GetCollisionMask()) == 0) continue;
      if (other == &mover || (ignoreDynamicEntities && other->IsDynamic())) continue;
      if (other->CollidesWith(position, mover.GetShape())) return false;
    }
    return true;
  }

  // The edge counts as inside: with radius 2 and a circle radius of 0.5, reach is 2.5, and a
  // squared distance of 6.25 is still in. Results are ordered by x, then y, then place in the
  // cell's list.
  Transforms GetTransformsInRadius(FVector2 position, fint radius) {
    Transforms found;
    const IntVector2 min = World::WorldPositionToCellPosition(position - FVector2{radius, radius});
    const IntVector2 max = World::WorldPositionToCellPosition(position + FVector2{radius, radius});
    for (int x = std::max(min.x, 0); x <= std::min(max.x, world.GetSize().x - 1); x++) {
      for (int y = std::max(min.y, 0); y <= std::min(max.y, world.GetSize().y - 1); y++) {
        for (WorldTransform* transform : children[{x, y}]) {
          const fint reach = radius + transform->GetCircleRadius();
          if ((transform->GetPosition() - position).GetSqrMagnitude() <= reach * reach)
            AddOnce(found, transform);
        }
      }
    }
    return found;
  }

  // Walks the grid from cell to cell along the line. maxX and maxY hold the share of the way at
  // which the next border in x and in y is crossed; the nearer one is taken. A path within one
  // cell finds nothing, not even what stands there.
  Transforms GetTransformsInPath(FVector2 from, FVector2 to) {
    Transforms found;
    const IntVector2 end = World::WorldPositionToCellPosition(to);
    IntVector2 cell = World::WorldPositionToCellPosition(from);
    if (!world.IsValidPosition(cell) || !world.IsValidPosition(end) || cell == end) return found;
    const fint dx = FMath::Abs(to.x - from.x), dy = FMath::Abs(to.y - from.y);
    const fint deltaX = dx.raw ? fint::one / dx : fint::zero, deltaY = dy.raw ? fint::one / dy : fint::zero;
    const auto first = [](fint start, fint stop, int index, fint delta) {
      // An axis without movement gets the largest value, so that only the other one steps. For x
      // from 2.25 to 6.25, with cell 2 beginning at 2 and cells one unit wide, delta is 0.25: the
      // first border comes at 0.75 * 0.25 = 0.1875, the next at 0.4375.
      if (start == stop) return fint::MaxValue;
      const fint lower = World::CellPositionToWorldPosition(index);
      return (stop < start ? start - lower : lower + World::CELL_SIZE - start) * delta;
    };
    fint maxX = first(from.x, to.x, cell.x, deltaX), maxY = first(from.y, to.y, cell.y, deltaY);
    for (int i = 0; i < 256; i++) {
      for (WorldTransform* transform : children[{cell.x, cell.y}]) AddOnce(found, transform);
      if (maxX > maxY) {
        // The axis due to step is already in its end cell, so the walk is over. Equal values step
        // in x first.
        if (cell.y == end.y) break;
        maxY += deltaY;
        cell.y += to.y > from.y ? 1 : -1;
      } else {
        if (cell.x == end.x) break;
        maxX += deltaX;
        cell.x += to.x > from.x ? 1 : -1;
      }
    }
    return found;
  }

  // For WorldRaycast, which asks this world in place of the real one.
  bool IsValidPosition(int x, int y) const override { return world.IsValidPosition(x, y); }
  void GetSolidRaycastShapesAt(int x, int y, int collisionMask, int targetLayer,
                               std::vector<WorldRaycastShape>& shapes) override {
    shapes.clear();
    if ((collisionMask & targetLayer) != 0 && world.GetCell(x, y).GetNeighbors().empty())
      shapes.push_back({WorldShape(FVector2::half), World::CellPositionToWorldPosition(x, y), nullptr});
    for (WorldTransform* transform : children[{x, y}]) {
      if (transform->IsSolid() && (transform->GetCollisionMask() & collisionMask) != 0)
        shapes.push_back({transform->GetShape(), transform->GetPosition(), transform});
    }
  }

  /// What the world does in its turn of a step.
  static void PushApart(const Transforms& components) {
    const auto takesPart = [](const WorldTransform* transform) {
      return transform->IsDynamic() && transform->IsSolid() &&
             transform->GetShape().GetType() == WorldShapeType::Circle;
    };
    for (std::size_t i = 0; i < components.size(); i++) {
      WorldTransform* a = components[i];
      if (!takesPart(a)) continue;
      for (std::size_t j = i + 1; j < components.size(); j++) {
        WorldTransform* b = components[j];
        if (!takesPart(b) || (a->GetCollisionMask() & b->GetCollisionMask()) == 0) continue;
        const FVector2 diff = a->GetPosition() - b->GetPosition();
        const fint sum = a->GetCircleRadius() + b->GetCircleRadius() + World::MIN_DISTANCE;
        if (diff.GetSqrMagnitude() >= sum * sum) continue;
        fint distance = FMath::Sqrt(diff.GetSqrMagnitude());
        // Centres this close give no dependable direction, and a distance of zero must not become
        // a divisor. A fixed diagonal is used instead, with the full sum as overlap.
        const bool samePlace = distance < fint::CreateFromFraction(1, 100);
        const FVector2 direction = samePlace ? FVector2::one.GetNormalized() : diff / distance;
        if (samePlace) distance = fint::zero;
        const fint weightA = FMath::PowSqr(a->GetCircleRadius());
        const fint weightB = FMath::PowSqr(b->GetCircleRadius());
        const fint weights = weightA + weightB;
        // The smaller body gives way more. Radii 0.5 and 1 weigh 0.25 and 1, so a moves 1 / 1.25 =
        // 0.8 of the overlap and b takes what is left. If both weights are zero, they share
        // equally.
        const fint share = weights > fint::zero ? weightB / weights : fint::half;
        const fint overlap = sum - distance;
        const fint push = share * overlap;
        a->Move(direction * push, true);
        b->Move(-direction * (overlap - push), true);
      }
    }
  }

  Transforms registered;

private:
  /// The cells in which a transform is listed.
  std::vector<IntVector2> CellsOf(const WorldTransform& transform) const {
    std::vector<IntVector2> cells;
    const bool wall = !transform.CanMove() && transform.IsSolid();
    const bool circle = transform.GetShape().GetType() == WorldShapeType::Circle;
    const IntVector2 size = transform.GetRectangleSizeCell();
    const int margin = circle ? (wall ? 5 : 1) : (wall ? 4 : 0);
    const int radius = transform.GetCircleRadiusCell() + margin;
    // The range is half open: a width of 3 cells gives halfX 2 and offsets -2 to 1, while a wall
    // of that width gets 6 and offsets -6 to 5.
    const int halfX = size.x / 2 + (size.x & 1) + margin, halfY = size.y / 2 + (size.y & 1) + margin;
    for (int x = circle ? -radius : -halfX; x < (circle ? radius + 1 : halfX); x++) {
      for (int y = circle ? -radius : -halfY; y < (circle ? radius + 1 : halfY); y++) {
        const fint limit = World::CellDistanceToWorldDistance(radius);
        if (circle && World::CellPositionToWorldPositionCenter(x, y).GetSqrMagnitude() > FMath::PowSqr(limit))
          continue;
        const IntVector2 cell = transform.GetCellPosition() + IntVector2{x, y};
        if (world.IsValidPosition(cell)) cells.push_back(cell);
      }
    }
    return cells;
  }

  static void Remove(Transforms& list, WorldTransform& transform) {
    // The transform must be in the list, as erasing at end() is undefined. The others keep their
    // order.
    list.erase(std::find(list.begin(), list.end(), &transform));
  }
  static void AddOnce(Transforms& list, WorldTransform* transform) {
    if (std::find(list.begin(), list.end(), transform) == list.end()) list.push_back(transform);
  }

  World& world;
  std::map<std::pair<int, int>, Transforms> children;  // by cell
};

}  // namespace DeterministicSimulation
