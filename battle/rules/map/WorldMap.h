#pragma once

#include <vector>

#include "battle/rules/Forward.h"
#include "simulation/kernel/SimulationTemplate.h"
#include "simulation/math/IntVectors.h"

namespace GameBattle {

/// An object of the map; it becomes one entity when the battle starts.
class WorldMapObject {
public:
  virtual ~WorldMapObject() = default;
  virtual EntityTemplate GetEntityTemplate(const IBattleConfiguration& battleConfiguration,
                                           const IBattleConstants& battleConstants) = 0;
  /// Receives the entity that was built for it, which may be null.
  virtual void InitFromEntity(SimulationEntity* entity) = 0;
};

class IWorldMap {
public:
  virtual ~IWorldMap() = default;
  /// The map's size in cells.
  virtual IntVector2 GetSize() = 0;
  /// The map's objects, in the order in which their entities are added.
  virtual std::vector<WorldMapObject*> GetWorldMapObjects() = 0;
};

}  // namespace GameBattle
