/*
 * Lists transforms in the grid cells around them and answers spatial questions from those cells or
 * by a scan of the whole list. Registration picks a footprint of cell offsets, and moving and
 * unregistering walk that same footprint, so that they reach the cells filled before. Registration
 * numbers give the lists a fixed order when they are read. In an update the moving circles are
 * pushed apart first, and the pairs that met are told afterwards.
 */
#include "simulation/world/World.h"

#include <algorithm>
#include <limits>

#include "simulation/kernel/Simulation.h"
#include "simulation/world/CellWalk.h"

namespace DeterministicSimulation {

void World::OnInit(const SimulationParameters* parameters) {
  size = ParametersAs<WorldParameters>(parameters).size;
  sizeMeters = {fint::CreateFromInt(size.x) / CELLS_PER_METER_FINT,
                fint::CreateFromInt(size.y) / CELLS_PER_METER_FINT};
  const auto invalid = [&](const char* message) {
    return Solvane::ArgumentOutOfRangeException(message, "size", size.ToString());
  };
  if (size.x < 0 || size.y < 0) throw invalid("Invalid size (size < 0) ");
  if (size.x > MAX_SIZE || size.y > MAX_SIZE) throw invalid("Invalid size (size > MAX_SIZE)");
  // Cells link to one another by pointer, so the vector must not reallocate once they are
  // connected. The checks above keep the product at 128 * 128 = 16384 or less.
  cells.reserve(size.x * size.y);
  for (int y = 0; y < size.y; y++) {
    for (int x = 0; x < size.x; x++) cells.emplace_back(IntVector2{x, y});
  }
  ConnectAllCells();
  collisions.reserve(512);
}

// The size goes to zero with the cells, so that IsValidPosition refuses every position and a
// transform unregistered later touches no cell.
void World::OnDestroy() {
  cells.clear();
  size = IntVector2::zero;
}

void World::ConnectAllCells() {
  for (WorldCell& cell : cells) {
    // Without this, a second run would write past the eight neighbour slots.
    cell.ClearNeighbors();
    for (int dy = -1; dy <= 1; dy++) {
      for (int dx = -1; dx <= 1; dx++) {
        const IntVector2 position = cell.GetPosition() + IntVector2{dx, dy};
        if (position != cell.GetPosition() && IsValidPosition(position)) cell.AddNeighbor(GetCell(position));
      }
    }
  }
}

WorldCell& World::GetCell(int x, int y) {
  if (!IsValidPosition(x, y)) {
    const bool wrongX = x < 0 || x >= size.x;
    throw Solvane::ArgumentOutOfRangeException("Invalid position", wrongX ? "x" : "y",
                                               std::to_string(wrongX ? x : y));
  }
  return cells[x + y * size.x];
}

// --- Registration ---

void World::RegisterComponentInCells(WorldTransform& transform) {
  // A mover tests only the cell below its new centre, so whatever it must not run into is listed some cells
  // beyond its own edge.
  const bool wall = transform.solid && !transform.canMove;
  // The pointer leads into the generator's cache, a map whose lists stay in place as it grows. A
  // wall circle with a radius of 2 cells is listed up to 7 cells out, any other circle of that
  // radius up to 3.
  transform.footprint = transform.shape.GetType() == WorldShapeType::Circle
                            ? &GetCellsCovered(transform.shape, wall ? 5 : 1)
                            : &GetCellsCovered(transform.shape, wall ? 4 : 0);
  ForEachCellOf(transform, &WorldCell::AddWorldTransform);
  if (!IsValidPosition(transform.position)) {
    GetSimulation()->GetLog().Warning("The WorldTransform " + transform.ToString() +
                                      " is outside the world!!");
  }
  transform.registration = nextRegistration++;
  registeredTransforms.push_back(&transform);
  NotifyListener(&IWorldListener::TransformRegistered, transform);
}

void World::UnregisterComponentFromCells(WorldTransform& transform) {
  if (transform.footprint == nullptr) return;  // its entity failed to start
  ForEachCellOf(transform, &WorldCell::RemoveWorldTransform);
  std::erase(registeredTransforms, &transform);
  NotifyListener(&IWorldListener::TransformUnregistered, transform);
}

// The order matters: the listener and the removal need the old position, the adding needs the new
// one. A move within one cell leaves the cell lists alone but still takes a new registration
// number, which puts the transform last in order.
void World::MoveRegisteredComponent(WorldTransform& transform, FVector2 newPosition) {
  NotifyListener(&IWorldListener::TransformUnregistered, transform);
  const bool sameCells = WorldPositionToCellPosition(newPosition) == transform.GetCellPosition();
  if (!sameCells) ForEachCellOf(transform, &WorldCell::RemoveWorldTransform);
  transform.position = newPosition;
  if (!sameCells) ForEachCellOf(transform, &WorldCell::AddWorldTransform);
  transform.registration = nextRegistration++;
  NotifyListener(&IWorldListener::TransformRegistered, transform);
}

const std::vector<IntVector2>& World::GetCellsCovered(const WorldShape& shape, int margin) {
  if (shape.GetType() == WorldShapeType::Circle)
    return pointsGenerator.GetPointsInsideRadius(0, shape.GetCircleRadiusCell() + margin);
  // Rounds up to an even number of cells: 3 gives 2 * (1 + 1) = 4, and 4 stays 4.
  const auto even = [](int cellCount) { return 2 * (cellCount / 2 + (cellCount & 1)); };
  const IntVector2 size = shape.GetRectangleSizeCell();
  return pointsGenerator.GetPointsInsideRectangle({even(size.x), even(size.y)}, 0, margin);
}

// Offsets outside the grid are skipped, so a transform at the border is listed in part of its
// footprint and one far outside in no cell at all.
void World::ForEachCellOf(WorldTransform& transform, void (WorldCell::*change)(WorldTransform&)) {
  for (const IntVector2 offset : *transform.footprint) {
    const IntVector2 position = transform.GetCellPosition() + offset;
    if (IsValidPosition(position)) (GetCell(position).*change)(transform);
  }
}

void World::NotifyListener(void (IWorldListener::*call)(WorldTransform&), WorldTransform& transform) const {
  GetSimulation()->Notify(worldListener, [&](auto& listener) { (listener.*call)(transform); });
}

// A move changes a transform's number but not its place in this list, so the order is restored
// here.
const std::vector<WorldTransform*>& World::GetRegisteredTransforms() {
  std::sort(registeredTransforms.begin(), registeredTransforms.end(), WorldTransform::RegisteredBefore);
  return registeredTransforms;
}

// --- Separation ---

void World::OnUpdateComponents() {
  SeparateCircles();
  for (const auto& [first, second] : collisions) {
    if (IsLive(first) && IsLive(second)) first->CollisionHit(*second);
    // The test is repeated because the first hit may have ended either of the two.
    if (IsLive(first) && IsLive(second)) second->CollisionHit(*first);
  }
  collisions.clear();
}

// Works on copied positions that PushApart updates, so later pairs see earlier pushes. A pair is
// tested once per step; when a push causes a new overlap with a circle already passed, that waits
// for the next step.
void World::SeparateCircles() {
  movingCircles.clear();
  for (WorldTransform* transform : components) {
    if (transform->dynamic && transform->solid && transform->shape.GetType() == WorldShapeType::Circle) {
      movingCircles.push_back(
          {transform->position, transform->GetCircleRadius(), transform->collisionMask, transform});
    }
  }
  for (std::size_t i = 0; i < movingCircles.size(); i++) {
    MovingCircle& a = movingCircles[i];
    for (std::size_t j = i + 1; j < movingCircles.size(); j++) {
      MovingCircle& b = movingCircles[j];
      // Two circles of radius 0.5 are wanted 1.1 apart. Comparing squares, 1.21 here, spares the
      // root for pairs that are far enough apart.
      const fint distance = a.radius + b.radius + MIN_DISTANCE;
      const fint sqrDistance = (a.position - b.position).GetSqrMagnitude();
      if (sqrDistance < distance * distance && (a.collisionMask & b.collisionMask) != 0)
        PushApart(a, b, distance, sqrDistance);
    }
  }
}

void World::PushApart(MovingCircle& a, MovingCircle& b, fint wantedDistance, fint sqrDistance) {
  constexpr fint SAME_PLACE = fint::CreateFromFraction(1, 100);
  constexpr FVector2 DIAGONAL = FVector2::one.GetNormalized();

  fint distance = FMath::Sqrt(sqrDistance);
  FVector2 direction = DIAGONAL;
  // Circles this close give no usable direction, and a distance of zero would be a divisor, so
  // they part along the diagonal.
  if (distance < SAME_PLACE) {
    distance = fint::zero;
  } else {
    direction = (a.position - b.position) / distance;
  }
  // The larger circle moves less.
  const fint weightA = FMath::PowSqr(a.radius);
  const fint weightB = FMath::PowSqr(b.radius);
  const bool weighted = weightA > fint::zero || weightB > fint::zero;
  // Radii 1 and 2 weigh 1 and 4, so a takes 4/5 of the overlap: of 0.5 it is pushed 0.4 and b 0.1.
  // When both weights are zero, the halves avoid a division by zero.
  const fint shareA = weighted ? weightB / (weightA + weightB) : fint::half;
  const fint overlap = wantedDistance - distance;
  const fint pushA = shareA * overlap;
  // Taken as the remainder, so that both parts add up to the overlap whatever the rounding of the
  // share.
  const fint pushB = overlap - pushA;
  const auto push = [](MovingCircle& circle, FVector2 delta) {
    circle.transform->Move(delta, true);
    // Read back rather than computed, so that the copy matches the position Move left.
    circle.position = circle.transform->position;
  };
  push(a, direction * pushA);
  push(b, -direction * pushB);
  collisions.emplace_back(a.transform, b.transform);
}

// --- Queries ---

void World::GetTransformsInRadius(FVector2 position, fint radius, std::vector<WorldTransform*>& toReturn) {
  // With so few transforms, a linear scan is several times faster than a walk through the cells.
  const WorldRadiusQuery query(size, position, radius);
  WorldRadiusQuery::Hit hit;
  hits.clear();
  for (WorldTransform* transform : registeredTransforms)
    if (query.Finds(*transform, hit)) hits.push_back(hit);
  std::sort(hits.begin(), hits.end(), [](const auto& a, const auto& b) { return a.IsBefore(b); });
  toReturn.clear();
  for (const auto& found : hits) toReturn.push_back(found.transform);
}

void World::GetTransformsInPath(FVector2 fromPosition, FVector2 toPosition,
                                std::vector<WorldTransform*>& toReturn) {
  toReturn.clear();
  const IntVector2 from = WorldPositionToCellPosition(fromPosition);
  const IntVector2 to = WorldPositionToCellPosition(toPosition);
  if (from == to || !IsValidPosition(from) || !IsValidPosition(to)) return;
  WalkCells(fromPosition, toPosition, [&](int x, int y) {
    for (WorldTransform* transform : GetCell(x, y).GetChildren()) {
      // A footprint can span several cells, so the walk may meet a transform again; it keeps the
      // place of its first meeting.
      if (std::find(toReturn.begin(), toReturn.end(), transform) == toReturn.end())
        toReturn.push_back(transform);
    }
    return true;
  });
}

bool World::Collides(int collisionMask, int targetLayer, FVector2 worldPosition, const WorldShape& shape,
                     bool ignoreDynamicEntities) {
  const IntVector2 center = WorldPositionToCellPosition(worldPosition);
  const int margin = shape.GetType() == WorldShapeType::Circle ? 1 : 0;
  const auto& offsets = GetCellsCovered(shape, margin);
  return std::any_of(offsets.begin(), offsets.end(), [&](IntVector2 offset) {
    const IntVector2 cell = center + offset;
    // Cells outside the grid are no hit: a shape over the border collides only with what is listed
    // inside.
    return IsValidPosition(cell) &&
           GetCell(cell).Collides(collisionMask, targetLayer, worldPosition, shape, ignoreDynamicEntities);
  });
}

FVector2 World::GetClosestWalkablePositionToCenter(int collisionMask, int targetLayer, FVector2 worldPosition,
                                                   const WorldShape& shape, bool ignoreDynamicEntities,
                                                   int maxRadius) {
  const IntVector2 start = WorldPositionToCellPosition(worldPosition);
  IntVector2 best = start;
  int bestScore = std::numeric_limits<int>::max();
  // The untouched maximum also means that nothing was found yet, so the search ends after the
  // first ring with a free cell. With a `maxRadius` of 0 no cell is tested and the starting one is
  // returned.
  for (int ring = 1; ring <= maxRadius && bestScore == std::numeric_limits<int>::max(); ring++) {
    const auto& offsets =
        shape.GetType() == WorldShapeType::Circle
            ? pointsGenerator.GetPointsInsideRadius(ring - 1, ring)
            : pointsGenerator.GetPointsInsideRectangle(shape.GetRectangleSizeCell(), ring - 1, ring);
    for (const IntVector2 offset : offsets) {
      const IntVector2 cell = start + offset;
      const int score = offset.GetSqrMagnitude();
      // An offset of (1, 2) scores 5. This cheap comparison comes before the collision test, and
      // of equal scores the first in the list wins.
      if (score >= bestScore || !IsValidPosition(cell)) continue;
      if (Collides(collisionMask, targetLayer, CellPositionToWorldPositionCenter(cell), shape,
                   ignoreDynamicEntities))
        continue;
      best = cell;
      bestScore = score;
    }
  }
  return CellPositionToWorldPositionCenter(best);
}

void World::GetSolidRaycastShapesAt(int x, int y, int collisionMask, int targetLayer,
                                    std::vector<WorldRaycastShape>& toReturn) {
  toReturn.clear();
  WorldCell& cell = GetCell(x, y);
  if (cell.IsSolid(collisionMask, targetLayer)) {
    // Centred on the cell's corner, not its middle: rays stop only in the lower-left quarter of the cell.
    toReturn.push_back({WorldShape(FVector2::one * CELL_SIZE), CellPositionToWorldPosition(x, y), nullptr});
  }
  for (WorldTransform* transform : cell.GetChildren()) {
    // Bodies are chosen by their own mask, dynamic ones included; `targetLayer` counts only for
    // the blocked cell above.
    if (transform->solid && (transform->collisionMask & collisionMask) != 0)
      toReturn.push_back({transform->shape, transform->position, transform});
  }
}

}  // namespace DeterministicSimulation
