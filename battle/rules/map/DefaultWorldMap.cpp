/*
 * Builds the fixed battle map: two looped tracks around one centre, blocks in the four corners and
 * an obstacle in the middle. The constructor creates the map objects from integer coordinates in
 * hundredths. Later, FillEntityTemplate turns an object into simulation components; for a track it
 * also converts the hundredths to fixed point and looks up the ship definitions, so a wrong unit
 * id shows up there and not while the map is constructed.
 */
#include "battle/rules/map/DefaultWorldMap.h"

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/map/Decoration.h"
#include "battle/rules/map/Track.h"
#include "simulation/world/World.h"

namespace GameBattle {

// Scaling by snapSubPrecision before the conversion, and dividing by it again in GetWorldPosition,
// snaps positions to a grid that many times finer than the world's cells. The result is therefore
// a cell of that finer grid, and equals a world cell only when the factor is 1.
IntVector2 DefaultWorldMapObject::GetCellPosition() const {
  return World::WorldPositionToCellPosition(positionBase100.ToFVector2() *
                                            fint::CreateFromInt(snapSubPrecision) / fint::hundred);
}

FVector2 DefaultWorldMapObject::GetWorldPosition() const {
  return World::CellPositionToWorldPosition(GetCellPosition()) / fint::CreateFromInt(snapSubPrecision);
}

void MapBlock::FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration&,
                                  const IBattleConstants&) {
  entityTemplate.AddComponent<Decoration>(std::make_shared<DecorationParameters>());
}

MapTrack::MapTrack(IntVector2 position, const IUnitsCatalog& catalog, int number, int laneWidth,
                   TrackType type)
    : DefaultWorldMapObject(position),
      unitsCatalog(catalog),
      trackNumber(number),
      laneWidthBase100(laneWidth),
      trackType(type) {}

// `normalizedPosition` is in hundredths too: 75 is stored as 0.75.
void MapTrack::AddUnit(PlayerTeam team, int normalizedPosition, int laneNumber, TrackDirection direction) {
  units.push_back({team, fint::CreateFromBase100(normalizedPosition), laneNumber, direction});
}

void MapTrack::AddLane(PlayerTeam team, bool canDeployUnits, TrackDirection direction) {
  lanes.push_back({team, canDeployUnits, direction});
}

// The position is an offset from the track's own: {-375, 0} on a track at {450, 800} is stored as
// {75, 800}.
void MapTrack::AddWaypoint(IntVector2 position, int order, int tension, int precision) {
  waypoints.emplace_back(position + positionBase100, order, tension, precision);
}

void MapTrack::FillEntityTemplate(EntityTemplate& entityTemplate,
                                  const IBattleConfiguration& battleConfiguration,
                                  const IBattleConstants& battleConstants) {
  // Resolves a configured id or throws, so the track never receives a null definition or one of
  // the wrong type. `role` and `typeText` only word the messages.
  const auto find = [&](const std::string& id, UnitType type, const std::string& role, const char* typeText) {
    const IUnitDefinition* definition = unitsCatalog.FindUnitById(id);
    if (definition == nullptr)
      throw BattleSimulationException(role + " track unit id not found in units catalog: " + id);
    if (definition->GetUnitType() != type)
      throw BattleSimulationException(role + " track unit id " + id + " is not a UnitType." + typeText);
    return definition;
  };
  const auto parameters = std::make_shared<TrackParameters>();
  parameters->trackNumber = trackNumber;
  parameters->laneWidth = fint::CreateFromBase100(laneWidthBase100);
  parameters->trackType = trackType;
  // Only the address is kept, so the constants must outlive these parameters.
  parameters->battleConstants = &battleConstants;
  parameters->mainTrackUnitDefinition =
      find(battleConfiguration.GetMainTrackUnitId(), UnitType::Mothership, "Main", "MotherShip");
  for (const std::string& id : battleConfiguration.GetCompanionTrackUnitIds())
    parameters->companionTrackUnitsDefinitions.push_back(
        find(id, UnitType::CompanionShip, "Companion", "CompanionShip"));
  // Waypoints are passed on in the order they were added, without sorting by their order number,
  // so the AddWaypoint calls have to follow the loop.
  for (const MapTrackWaypoint& waypoint : waypoints) {
    parameters->waypoints.push_back({waypoint.GetWorldPosition(), fint::CreateFromBase100(waypoint.tension),
                                     fint::CreateFromBase100(waypoint.precision)});
  }
  parameters->trackLanes = lanes;
  parameters->trackUnits = units;
  entityTemplate.AddComponent<Track>(parameters);
}

DefaultWorldMap::DefaultWorldMap(const IUnitsCatalog& unitsCatalog) {
  AddMainTrack(unitsCatalog);
  AddInnerTrack(unitsCatalog);
  AddBoundaryBlocks();
  worldMapObjects.push_back(std::make_unique<MapCenterObstacle>(IntVector2{500, 800}));
}

// The pointers are borrowed: the map keeps ownership, and they are valid only as long as it holds
// the objects.
std::vector<WorldMapObject*> DefaultWorldMap::GetWorldMapObjects() {
  std::vector<WorldMapObject*> objects;
  for (const auto& object : worldMapObjects) objects.push_back(object.get());
  return objects;
}

// The offsets are uneven because the track's position is not the centre of its loop. In map
// coordinates x runs from 75 to 925 and y from 175 to 1425, so the loop is centred on {500, 800},
// the middle of the map. The two teams' units start at 0.75 and 0.25, the same distance from 0.5.
void DefaultWorldMap::AddMainTrack(const IUnitsCatalog& unitsCatalog) {
  auto track = std::make_unique<MapTrack>(IntVector2{450, 800}, unitsCatalog, 0, 100, TrackType::MainShips);
  track->AddLane(PlayerTeam::None, true, TrackDirection::Forward);
  track->AddUnit(PlayerTeam::Team1, 75, 0, TrackDirection::Forward);
  track->AddUnit(PlayerTeam::Team2, 25, 0, TrackDirection::Forward);
  track->AddWaypoint({-375, 0}, 4, 50, 78);
  track->AddWaypoint({-200, 625}, 5, 66, 78);
  track->AddWaypoint({300, 625}, 6, 66, 78);
  track->AddWaypoint({475, 0}, 7, 50, 78);
  track->AddWaypoint({300, -625}, 8, 66, 78);
  track->AddWaypoint({-200, -625}, 9, 66, 78);
  worldMapObjects.push_back(std::move(track));
}

// Shares the main loop's centre, with x from 375 to 625 and y from 550 to 1050. It starts without
// units, and its one lane allows no deployment.
void DefaultWorldMap::AddInnerTrack(const IUnitsCatalog& unitsCatalog) {
  auto track = std::make_unique<MapTrack>(IntVector2{450, 800}, unitsCatalog, 1, 50, TrackType::DynamicLanes);
  track->AddLane(PlayerTeam::None, false, TrackDirection::Forward);
  track->AddWaypoint({-75, 0}, 4, 50, 30);
  track->AddWaypoint({-25, 250}, 5, 66, 25);
  track->AddWaypoint({125, 250}, 6, 66, 30);
  track->AddWaypoint({175, 0}, 7, 50, 30);
  track->AddWaypoint({125, -250}, 8, 66, 25);
  track->AddWaypoint({-25, -250}, 9, 66, 30);
  worldMapObjects.push_back(std::move(track));
}

void DefaultWorldMap::AddBoundaryBlocks() {
  struct Block {
    IntVector2 position, size;
  };
  // Describes one corner; the loops below mirror it into all four, which makes 24 blocks.
  constexpr Block corner[] = {{{125, 50}, {5, 2}},  {{300, 25}, {2, 1}},  {{50, 225}, {2, 5}},
                              {{150, 125}, {2, 1}}, {{125, 175}, {1, 1}}, {{25, 450}, {1, 4}}};
  constexpr IntVector2 mapSize{1000, 1600};
  for (const bool top : {false, true}) {
    for (const bool right : {false, true}) {
      for (const auto& [position, size] : corner) {
        // Only positions are mirrored while sizes stay, which relies on a position being the
        // block's centre. {125, 50} becomes {875, 50} on the right, {125, 1550} at the top and
        // {875, 1550} for both.
        const IntVector2 mirrored{right ? mapSize.x - position.x : position.x,
                                  top ? mapSize.y - position.y : position.y};
        worldMapObjects.push_back(std::make_unique<MapNonWalkable>(mirrored, size));
      }
    }
  }
}

}  // namespace GameBattle
