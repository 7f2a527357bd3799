// The part of Track that places the motherships of both sides and their companions.

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/TrackUnitFactory.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// Builds one mothership for each configured track unit, then its companions. All motherships share
// one definition, which must be set if there are track units, while the level comes from the
// side's player.
void Track::AddMainTrackUnits(const TrackParameters& parameters) {
  // This is reported but does not stop the setup: the motherships are still built, and
  // AddCompanionUnits returns early.
  if (parameters.companionTrackUnitsDefinitions.empty() && !parameters.trackUnits.empty() &&
      parameters.battleConstants->GetNumberOfCompanionTrackUnits() > 0)
    LogError("There are no companion ships: no unit is configured for them");
  for (const TrackUnitConfiguration& unit : parameters.trackUnits) {
    const Player* player = playersManager->GetPlayer(unit.playerTeam);
    // A side without a player gets neither a mothership nor companions.
    if (player == nullptr) continue;
    const IUnitDefinition& definition = *parameters.mainTrackUnitDefinition;
    const int level = player->GetPlayerLevel();
    MothershipUnit* mothership = TrackUnitFactory::BuildMothership(
        *GetSimulation(), *this, unit.playerTeam, definition, *definition.GetLevelDefinition(level),
        fint::zero, {unit.normalizedPosition, fint::CreateFromInt(unit.laneNumber), unit.direction});
    AddCompanionUnits(parameters, *mothership, level);
  }
}

void Track::AddCompanionUnits(const TrackParameters& parameters, MothershipUnit& mothership,
                              int playerLevel) {
  const auto& definitions = parameters.companionTrackUnitsDefinitions;
  if (definitions.empty()) return;
  const int count = parameters.battleConstants->GetNumberOfCompanionTrackUnits();
  const TrackTransform& leader = mothership.GetTrackTransform();
  for (int i = 0; i < count; i++) {
    // The definitions are reused in turn: with two of them and three companions, the third
    // companion gets the first definition again.
    const IUnitDefinition& definition = *definitions[static_cast<std::size_t>(i) % definitions.size()];
    // The offset is a fraction of the track's length, like the leader's normalized position to
    // which it is added. Lane and direction are copied from the leader.
    const fint offset = GetCompanionPositionNormalizedOffset(i, *parameters.battleConstants);
    TrackUnitFactory::BuildCompanionShip(
        *GetSimulation(), *this, mothership.GetPlayerTeam(), definition,
        *definition.GetLevelDefinition(playerLevel), fint::zero,
        {leader.GetTrackPositionNormalized() + offset, leader.GetTrackLane(), leader.GetTrackDirection()},
        mothership);
  }
}

fint Track::GetCompanionPositionNormalizedOffset(int companion,
                                                 const IBattleConstants& battleConstants) const {
  // Companions alternate between ahead of the mothership and behind it.
  const fint rank = fint::CreateFromInt(companion / 2 + 1);
  // With a configured distance of 325, which is 3.25 m, companions 0 to 3 stand at +3.25, -3.25,
  // +6.5 and -6.5 m. On a track of 65 m the first offset is 0.05. Plus means towards higher track
  // positions, whichever way the mothership flies.
  const fint sign = companion % 2 == 0 ? fint::one : -fint::one;
  const fint distance = fint::CreateFromBase100(battleConstants.GetCompanionDistanceToMain());
  return sign * (rank * distance) / GetLength();
}

}  // namespace GameBattle
