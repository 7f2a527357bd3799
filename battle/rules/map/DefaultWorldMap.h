#pragma once

// The built-in map: a main track for the big ships, an inner track that units follow around the obstacle in
// the middle, and blocks along the edges. Its numbers are hundredths of a metre.

#include <memory>
#include <vector>

#include "battle/rules/map/PlacedWorldMapObject.h"
#include "battle/rules/map/TrackTypes.h"

namespace GameBattle {

class DefaultWorldMapObject : public PlacedWorldMapObject {
public:
  explicit DefaultWorldMapObject(IntVector2 position) : positionBase100(position) {}

  void InitFromEntity(SimulationEntity*) override {}

  // The position in cells, rounded down to quarters of a metre.
  IntVector2 GetCellPosition() const;
  FVector2 GetWorldPosition() const final;

protected:
  IntVector2 positionBase100;
};

/// An obstacle that is solid on every layer.
class MapBlock : public DefaultWorldMapObject {
protected:
  explicit MapBlock(IntVector2 position) : DefaultWorldMapObject(position) {
    walkable = false;
    collisionMask = CollisionMaskType::Any;
  }

  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                          const IBattleConstants&) final;
};

class MapNonWalkable final : public MapBlock {
public:
  MapNonWalkable(IntVector2 position, IntVector2 sizeInCells) : MapBlock(position) { cellSize = sizeInCells; }
};

/// A round block of one metre radius.
class MapCenterObstacle final : public MapBlock {
public:
  explicit MapCenterObstacle(IntVector2 position) : MapBlock(position) {
    shape = WorldShapeType::Circle;
    radiusBase100 = 100;
  }
};

/// A point of a MapTrack; not an object of the map itself.
class MapTrackWaypoint final : public DefaultWorldMapObject {
public:
  MapTrackWaypoint(IntVector2 position, int waypointOrder, int tensionBase100, int precisionBase100)
      : DefaultWorldMapObject(position),
        order(waypointOrder),
        tension(tensionBase100),
        precision(precisionBase100) {}

  int order;
  int tension;
  int precision;
};

class MapTrack final : public DefaultWorldMapObject {
public:
  MapTrack(IntVector2 position, const IUnitsCatalog& catalog, int number, int laneWidth, TrackType type);

  /// Places a mothership; the position is in hundredths of the loop.
  void AddUnit(PlayerTeam team, int normalizedPosition, int laneNumber, TrackDirection direction);
  void AddLane(PlayerTeam team, bool canDeployUnits, TrackDirection direction);
  /// Appends a waypoint at a position relative to the track's. Waypoints keep the order in which they are
  /// added.
  void AddWaypoint(IntVector2 position, int order, int tension, int precision);

protected:
  /// A main or companion unit id that the catalog does not know, or that names another kind of unit, raises a
  /// BattleSimulationException.
  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration& battleConfiguration,
                          const IBattleConstants& battleConstants) override;

private:
  const IUnitsCatalog& unitsCatalog;
  int trackNumber;
  int laneWidthBase100;
  TrackType trackType;
  std::vector<TrackUnitConfiguration> units;
  std::vector<TrackLaneConfiguration> lanes;
  std::vector<MapTrackWaypoint> waypoints;
};

class DefaultWorldMap final : public IWorldMap {
public:
  explicit DefaultWorldMap(const IUnitsCatalog& unitsCatalog);

  IntVector2 GetSize() override { return SIZE; }
  std::vector<WorldMapObject*> GetWorldMapObjects() override;

private:
  static constexpr IntVector2 SIZE{20, 32};

  void AddMainTrack(const IUnitsCatalog& unitsCatalog);
  void AddInnerTrack(const IUnitsCatalog& unitsCatalog);
  void AddBoundaryBlocks();

  std::vector<std::unique_ptr<WorldMapObject>> worldMapObjects;
};

}  // namespace GameBattle
