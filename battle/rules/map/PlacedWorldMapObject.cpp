/*
 * Builds the entity template of a placed map object: first the world transform, filled from the
 * object's place, shape and collision fields, then whatever components the derived class adds.
 */
#include "battle/rules/map/PlacedWorldMapObject.h"

#include "simulation/world/World.h"

namespace GameBattle {

EntityTemplate PlacedWorldMapObject::GetEntityTemplate(const IBattleConfiguration& battleConfiguration,
                                                       const IBattleConstants& battleConstants) {
  EntityTemplate entityTemplate;
  // Without a world transform the object still gets the components of its kind.
  if (useWorldTransform) {
    const auto parameters = std::make_shared<WorldTransformParameters>();
    FillWorldTransformParameters(*parameters);
    entityTemplate.AddComponent<WorldTransform>(parameters);
  }
  FillEntityTemplate(entityTemplate, battleConfiguration, battleConstants);
  return entityTemplate;
}

void PlacedWorldMapObject::FillWorldTransformParameters(WorldTransformParameters& parameters) const {
  parameters.position = GetWorldPosition();
  parameters.canMove = false;
  parameters.blockCell = !walkable;
  parameters.solid = !walkable;
  parameters.dynamic = false;
  parameters.collisionMask = Mask(collisionMask);
  // Only the chosen shape's field counts: a circle with radiusBase100 of 100 has a radius of one
  // metre and ignores cellSize.
  parameters.shape = shape == WorldShapeType::Circle
                         ? WorldShape(fint::CreateFromBase100(radiusBase100))
                         : WorldShape(World::CellDistanceToWorldDistance(cellSize));
}

}  // namespace GameBattle
