#pragma once

#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

class BattleSimulation;

namespace UnitUtils {

/// Places for units that are deployed together: one in the middle, the others on a circle around it.
std::vector<FVector2> GetSpawnDeltas(int unitsAmount, fint deltaDist, fint initialRotation);
/// The rotation that looks from `position` at the unit; 0 when it is gone.
fint GetUnitLookAtAngle(const TrackUnit* unit, FVector2 position);

/// The team's first mothership.
Optional<MothershipUnit*> GetMothership(const WorldEntityManager& worldEntityManager, PlayerTeam playerTeam);
Optional<MothershipUnit*> GetMothership(const Simulation& simulation, PlayerTeam playerTeam);
Optional<MothershipUnit*> GetMothership(const BattleSimulation& battleSimulation, PlayerTeam playerTeam);
/// The first mothership of the other team.
Optional<MothershipUnit*> GetOpposingMothership(const Simulation& simulation, PlayerTeam playerTeam);

}  // namespace UnitUtils

}  // namespace GameBattle
