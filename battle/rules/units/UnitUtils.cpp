/*
 * Answers small questions about units: where a group is placed, how to face a track unit, and
 * which mothership stands for a team. The GetMothership overloads end in the one that reads the
 * entity manager, and a simulation that is not ready gives an empty result.
 */
#include "battle/rules/units/UnitUtils.h"

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/units/TrackUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle::UnitUtils {

std::vector<FVector2> GetSpawnDeltas(int unitsAmount, fint deltaDist, fint initialRotation) {
  std::vector<FVector2> deltas(static_cast<std::size_t>(std::max(unitsAmount, 0)));
  const fint radius = deltaDist + fint::CreateFromFraction(1, 10);
  // The first unit keeps the zero delta, so the others share the circle: 5 units give steps of 90
  // degrees, at 0, 90, 180 and 270 less the initial rotation.
  const fint step = FMath::TwoPI / fint::CreateFromInt(unitsAmount - 1);
  for (int i = 1; i < unitsAmount; i++) {
    const fint angle = step * fint::CreateFromInt(i - 1) + FMath::Deg2Rad * -initialRotation;
    deltas[i] = FVector2{FMath::Cos(angle), FMath::Sin(angle)} * radius;
  }
  return deltas;
}

fint GetUnitLookAtAngle(const TrackUnit* unit, FVector2 position) {
  return IsLive(unit) ? FVector2::GetRotationToLookAt(position, unit->GetPosition()) : fint::zero;
}

Optional<MothershipUnit*> GetMothership(const WorldEntityManager& worldEntityManager, PlayerTeam playerTeam) {
  const auto& motherships = worldEntityManager.GetPlayerTeamMotherships(playerTeam);
  // A team without motherships gives null here, which FromNullable turns into an empty Optional.
  return Solvane::FromNullable(motherships.empty() ? nullptr : motherships.front());
}

Optional<MothershipUnit*> GetMothership(const Simulation& simulation, PlayerTeam playerTeam) {
  if (!simulation.Initialized()) return {};
  return GetMothership(*simulation.GetManager<WorldEntityManager>(), playerTeam);
}

Optional<MothershipUnit*> GetMothership(const BattleSimulation& battleSimulation, PlayerTeam playerTeam) {
  if (battleSimulation.GetEntitiesManager() == nullptr) return {};
  return GetMothership(*battleSimulation.GetEntitiesManager(), playerTeam);
}

Optional<MothershipUnit*> GetOpposingMothership(const Simulation& simulation, PlayerTeam playerTeam) {
  return GetMothership(simulation, Player::GetTargetTeam(playerTeam, TargetTeamType::OpponentTeam));
}

}  // namespace GameBattle::UnitUtils
