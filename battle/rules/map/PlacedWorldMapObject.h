#pragma once

#include "battle/rules/map/WorldMap.h"
#include "simulation/world/WorldTransform.h"

namespace GameBattle {

/// A map object with a place and a shape: the base of the built-in map's objects and of those in a scene.
class PlacedWorldMapObject : public WorldMapObject {
public:
  EntityTemplate GetEntityTemplate(const IBattleConfiguration& battleConfiguration,
                                   const IBattleConstants& battleConstants) final;
  /// The object's snapped position in the battle.
  virtual FVector2 GetWorldPosition() const = 0;

  int snapSubPrecision = 2;  // at least 1; positions snap to 1 / (2 * this) metres
  bool useWorldTransform = true;
  WorldShapeType shape = WorldShapeType::Rectangle;
  IntVector2 cellSize = IntVector2::one;  // of a rectangle
  int radiusBase100 = 0;                  // of a circle
  bool walkable = true;                   // false: solid, and the cells below are blocked
  CollisionMaskType collisionMask = CollisionMaskType::Ground;

protected:
  virtual void FillWorldTransformParameters(WorldTransformParameters& parameters) const;
  /// Adds the components of the object's kind.
  virtual void FillEntityTemplate(EntityTemplate&, const IBattleConfiguration&, const IBattleConstants&) {}
};

}  // namespace GameBattle
