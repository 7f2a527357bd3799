/*
 * Assembles the entity of a track unit from a world body, a place on the track and the unit
 * itself. The three public functions differ in the unit class, its parameters and whether it is
 * solid on the track, and all go through one template. Each adds the entity to the simulation and
 * returns its unit component, which the simulation's entity holds.
 */
#include "battle/rules/units/TrackUnitFactory.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle::TrackUnitFactory {

namespace {

// T is the unit component and Parameters its parameter type, which must offer SetUnit as
// UnitParameters does. The caller fills in extra fields beforehand, since SetUnit leaves them
// alone.
template <class T, class Parameters>
T* Build(Simulation& simulation, Track& track, PlayerTeam team, const IUnitDefinition& unitDefinition,
         const IUnitLevelDefinition& unitLevelDefinition, fint deployTime, const TrackStart& start,
         bool solid, const std::shared_ptr<Parameters>& parameters) {
  auto body = std::make_shared<WorldTransformParameters>();
  body->shape = WorldShape(unitDefinition.GetSize());
  // Blocking is decided on the track, by the solid flag of the place below. A body that is not
  // solid in the world is also ignored by FlowFieldManager, so ground units do not steer around
  // ships.
  body->solid = false;
  body->collisionMask = unitDefinition.GetMovementCollisionMask();

  auto place = std::make_shared<TrackTransformParameters>();
  place->track = &track;
  place->trackPositionNormalized = start.positionNormalized;
  place->trackLane = start.lane;
  place->trackDirection = start.direction;
  place->solid = solid;
  place->collisionMask = unitDefinition.GetMovementCollisionMask();

  parameters->SetUnit(team, unitDefinition, unitLevelDefinition, deployTime);

  // TrackUnit fetches its TrackTransform from the same entity during initialization, so both must
  // be in the template.
  EntityTemplate entityTemplate;
  entityTemplate.AddComponent<WorldTransform>(body);
  entityTemplate.AddComponent<TrackTransform>(place);
  entityTemplate.AddComponent<T>(parameters);
  return simulation.AddEntity(entityTemplate)->template GetComponent<T>();
}

}  // namespace

TrackUnit* BuildTrackUnit(Simulation& simulation, Track& track, PlayerTeam team,
                          const IUnitDefinition& unitDefinition,
                          const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                          const TrackStart& start) {
  return Build<TrackUnit>(simulation, track, team, unitDefinition, unitLevelDefinition, deployTime, start,
                          true, std::make_shared<TrackUnitParameters>());
}

MothershipUnit* BuildMothership(Simulation& simulation, Track& track, PlayerTeam team,
                                const IUnitDefinition& unitDefinition,
                                const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                                const TrackStart& start) {
  // A mothership needs no data beyond a track unit's, so it shares the parameter type.
  return Build<MothershipUnit>(simulation, track, team, unitDefinition, unitLevelDefinition, deployTime,
                               start, true, std::make_shared<TrackUnitParameters>());
}

CompanionShipUnit* BuildCompanionShip(Simulation& simulation, Track& track, PlayerTeam team,
                                      const IUnitDefinition& unitDefinition,
                                      const IUnitLevelDefinition& unitLevelDefinition, fint deployTime,
                                      const TrackStart& start, MothershipUnit& mothershipToFollow) {
  auto parameters = std::make_shared<CompanionShipUnitParameters>();
  // This is a plain pointer that owns nothing, so the mothership has to be built before its
  // companions.
  parameters->mothershipToFollow = &mothershipToFollow;
  return Build<CompanionShipUnit>(simulation, track, team, unitDefinition, unitLevelDefinition, deployTime,
                                  start, false, parameters);
}

}  // namespace GameBattle::TrackUnitFactory
