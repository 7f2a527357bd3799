/*
 * Ties an entity's body to the cells of the World, from registration in OnInit to removal in
 * OnDestroy. OnInitDependencies has to fetch the world first, because OnInit registers with it.
 * Moves are tested against the target cell and then carried out by the world, so that position and
 * registration change together. A null world marks a transform that has ended or never started.
 */
#include "simulation/world/WorldTransform.h"

#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

namespace DeterministicSimulation {

void WorldTransform::OnInitDependencies() { world = GetManager<World>(); }

void WorldTransform::OnInit(const SimulationParameters* initParameters) {
  const auto& parameters = ParametersAs<WorldTransformParameters>(initParameters);
  position = parameters.position;
  rotation = parameters.rotation;
  canMove = parameters.canMove;
  solid = parameters.solid;
  dynamic = parameters.dynamic;
  shape = parameters.shape;
  blockCell = parameters.blockCell;
  collisionMask = parameters.collisionMask;
  // Comes last because the world receives the whole transform, whose position and shape must
  // already be set.
  world->RegisterComponentInCells(*this);
}

void WorldTransform::OnDestroy() {
  if (world == nullptr) return;  // its entity failed to start
  world->UnregisterComponentFromCells(*this);
  world = nullptr;
}

// Tests the destination only, not the way there. A body that is not solid needs no more than a
// valid position.
bool WorldTransform::CanMoveTo(FVector2 newPosition, bool ignoreDynamicEntities) const {
  // A behaviour may end its own entity and still try to walk on.
  if (!canMove || world == nullptr || !world->IsValidPosition(newPosition)) return false;
  // One cell is enough: whatever cannot be pushed is registered far beyond its own edge.
  return !solid ||
         !world->GetCell(newPosition)
              .Collides(collisionMask, collisionMask, newPosition, shape, GetEntity(), ignoreDynamicEntities);
}

bool WorldTransform::MoveTo(FVector2 newPosition, bool ignoreDynamicEntities) {
  if (!CanMoveTo(newPosition, ignoreDynamicEntities)) return false;
  world->MoveRegisteredComponent(*this, newPosition);
  return true;
}

void WorldTransform::RotateTo(fint newRotation) {
  if (canMove) rotation = FMath::NormalizeAngle(newRotation);
}

fint WorldTransform::GetRotationToLookAt(FVector2 lookAtPosition) const {
  // Its own position gives no direction, so the present heading is kept.
  return lookAtPosition == position ? rotation : FVector2::GetRotationToLookAt(position, lookAtPosition);
}

FVector2 WorldTransform::GetForward() const {
  const fint radians = rotation * FMath::Deg2Rad;
  // Sine gives x and cosine gives y because zero degrees faces +y; a rotation of 90 yields (1, 0).
  return {FMath::Sin(radians), FMath::Cos(radians)};
}

FVector2 WorldTransform::GetRight() const {
  // Right is the heading turned by a further 90 degrees, so a body that faces +y has +x on its
  // right.
  const fint radians = (rotation + fint::CreateFromInt(90)) * FMath::Deg2Rad;
  return {FMath::Sin(radians), FMath::Cos(radians)};
}

void WorldTransform::CollisionHit(WorldTransform& other) {
  GetSimulation()->Notify(worldTransformListener, [&](auto& listener) { listener.OnCollisionHit(other); });
}

// Cells outside the world are left out, so a rectangle at the border yields fewer. Needs a live
// world, as does DisconnectCellsBelow, which relies on it.
void WorldTransform::GetCellsBelow(std::vector<WorldCell*>& toReturn) const {
  toReturn.clear();
  const IntVector2 center = GetCellPosition();
  const IntVector2 sizeCell = shape.GetRectangleSizeCell();
  // An odd size of three or more covers one cell less than it says.
  const auto end = [](int cells) { return cells == 1 ? 1 : cells / 2; };
  // A size of 4 runs from -2 to 1, which is four cells; 3 runs from -1 to 0, which is two; 1 is
  // the centre cell alone, and 0 gives none.
  for (int x = -(sizeCell.x / 2); x < end(sizeCell.x); x++) {
    for (int y = -(sizeCell.y / 2); y < end(sizeCell.y); y++) {
      const IntVector2 cell = center + IntVector2{x, y};
      if (world->IsValidPosition(cell)) toReturn.push_back(&world->GetCell(cell));
    }
  }
}

void WorldTransform::DisconnectCellsBelow() {
  std::vector<WorldCell*> cells;
  GetCellsBelow(cells);
  for (WorldCell* cell : cells) cell->Disconnect();
}

// The rectangle enters by its size in cells and the circle by its exact radius. The registration
// number and the footprint stay out.
void WorldTransform::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  hashStream.SetFieldValue("position", position);
  hashStream.SetFieldValue("shapeType", static_cast<int>(shape.GetType()));
  hashStream.SetFieldValue("shapeCellSize", shape.GetRectangleSizeCell());
  hashStream.SetFieldValue("shapeRadius", shape.GetCircleRadius());
  hashStream.SetFieldValue("rotation", rotation);
  hashStream.SetFieldValue("canMove", canMove);
  hashStream.SetFieldValue("solid", solid);
  hashStream.SetFieldValue("collisionMask", collisionMask);
  hashStream.SetFieldValue("dynamic", dynamic);
  hashStream.SetFieldValue("blockCell", blockCell);
}

}  // namespace DeterministicSimulation
