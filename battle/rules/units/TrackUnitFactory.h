/*
 * Declares the functions that build ships on a track. All take the definition, the level and the
 * deploy time separately from the start place, and return a unit that the simulation holds.
 */
#pragma once

#include "battle/rules/map/TrackTypes.h"

namespace GameBattle {

/// Where on a track a unit starts.
struct TrackStart {
  // A fraction of the track's length: 0.25 on a track of 200 m is 50 m.
  fint positionNormalized;
  // A fixed-point number, so whole lane numbers are converted before they are stored here.
  fint lane;
  TrackDirection direction = TrackDirection::Forward;
};

namespace TrackUnitFactory {

TrackUnit* BuildTrackUnit(Simulation& simulation, Track& track, PlayerTeam team,
                          const IUnitDefinition& unitDefinition,
                          const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                          const TrackStart& start);
// The mothership must exist before BuildCompanionShip can be called for its companions.
MothershipUnit* BuildMothership(Simulation& simulation, Track& track, PlayerTeam team,
                                const IUnitDefinition& unitDefinition,
                                const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                                const TrackStart& start);
/// Builds a companion ship, which blocks nothing and is never blocked.
CompanionShipUnit* BuildCompanionShip(Simulation& simulation, Track& track, PlayerTeam team,
                                      const IUnitDefinition& unitDefinition,
                                      const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                                      const TrackStart& start, MothershipUnit& mothershipToFollow);

}  // namespace TrackUnitFactory

}  // namespace GameBattle
