/*
 * Works out times and scores on demand from the simulation clock and the ships still present, and
 * stores little more than the durations, the phase flags and the final records. Each update tests
 * for the end first and for sudden death second. Finishing happens once: it fixes the result,
 * derives the stats from it and then informs the players manager. The deployment checks are
 * separate queries that combine the world grid, the main track and the mothership positions.
 */
#include "battle/rules/BattleManager.h"

#include <array>

#include "battle/rules/BattleContext.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/world/World.h"

namespace GameBattle {

namespace {
constexpr std::array TEAMS{PlayerTeam::Team1, PlayerTeam::Team2};
}

void BattleManager::OnInitDependencies() {
  context = GetManager<BattleContext>();
  worldEntityManager = GetManager<WorldEntityManager>();
  world = GetManager<World>();
  trackManager = GetManager<TrackManager>();
  playersManager = GetManager<PlayersManager>();
}

void BattleManager::OnInit(const SimulationParameters* parameters) {
  const auto& durations = ParametersAs<BattleManagerParameters>(parameters);
  battleDuration = durations.battleDuration;
  suddenDeathDuration = durations.suddenDeathDuration;
}

fint BattleManager::GetBattleTime() const { return GetSimulationTime().GetTime(); }

fint BattleManager::GetRemainingBattleTime() const {
  // With a battle of 240 seconds, 60 of them sudden death, second 200 gives -20 here, while the
  // sudden death getter still gives 40.
  return battleDuration - suddenDeathDuration - GetBattleTime();
}

fint BattleManager::GetRemainingSuddenDeathTime() const { return battleDuration - GetBattleTime(); }

bool BattleManager::PlayingLastMinute() const {
  return GetRemainingBattleTime() < context->GetBattleConfiguration().GetLastMinuteDuration();
}

fint BattleManager::GetBattleStartTime() const {
  // BattleStarted compares this with exactly zero, so the clamp is needed: with a delay of 3,
  // second 5 must give 0 and not -2.
  return FMath::Max(context->GetBattleConfiguration().GetStartTimeDelay() - GetBattleTime(), fint::zero);
}

int BattleManager::GetPlayerTeamScore(PlayerTeam team) const {
  const auto motherships = worldEntityManager->GetPlayerTeamMotherships(team).size();
  const auto companionShips = worldEntityManager->GetPlayerTeamCompanionShips(team).size();
  // A lone mothership scores 100 and so leads a team that has only two companions left, at 20.
  return static_cast<int>(100 * motherships + 10 * companionShips);
}

PlayerTeam BattleManager::GetPlayerTeamWithHighestScore() const {
  const bool secondLeads = GetPlayerTeamScore(PlayerTeam::Team2) > GetPlayerTeamScore(PlayerTeam::Team1);
  return secondLeads ? PlayerTeam::Team2 : PlayerTeam::Team1;
}

PlayerTeam BattleManager::GetWinningTeam() const {
  // The tie has to be tested here, because the helper names Team1 when the scores are equal.
  const bool level = GetPlayerTeamScore(PlayerTeam::Team1) == GetPlayerTeamScore(PlayerTeam::Team2);
  return level ? PlayerTeam::None : GetPlayerTeamWithHighestScore();
}

int BattleManager::GetKilledMainShips(PlayerTeam killerTeam) const {
  // The 1 stands for the mothership. With two companion track units a side has three main ships,
  // so one survivor on the other side means two kills.
  return context->GetBattleConstants().GetNumberOfCompanionTrackUnits() + 1 -
         worldEntityManager->GetNonPlayerTeamMothershipAndCompanionShipsCount(killerTeam);
}

bool BattleManager::AllMothershipsAreAlive() const {
  return std::none_of(TEAMS.begin(), TEAMS.end(), [this](PlayerTeam team) {
    return worldEntityManager->GetPlayerTeamMotherships(team).empty();
  });
}

bool BattleManager::IsThereATeamFullyDestroyed() const {
  return std::any_of(TEAMS.begin(), TEAMS.end(),
                     [this](PlayerTeam team) { return GetPlayerTeamScore(team) == 0; });
}

bool BattleManager::ShouldStartSuddenDeath() const {
  // Both flags are needed: the remaining time stays at or below zero from here on, and would
  // otherwise ask for sudden death again in each step.
  return !finished && !playingSuddenDeath && GetRemainingBattleTime() <= fint::zero;
}

void BattleManager::OnUpdate() {
  if (finished) return;
  // The end is handled first. It sets the finished flag, which keeps the next line from starting
  // sudden death in the same step.
  if (IsBattleEndReached()) FinishBattle();
  if (ShouldStartSuddenDeath()) StartSuddenDeath();
}

bool BattleManager::IsBattleEndReached() const {
  // Until an end time is forced, this holds the largest value and the test does not fire.
  if (GetBattleTime() >= forceEndTime) return true;
  // If both teams lose their last ship in the same step, the battle ends here too, and the equal
  // scores make it a draw.
  if (GetRemainingBattleTime() > fint::zero && IsThereATeamFullyDestroyed()) return true;
  const bool hasWinner = GetWinningTeam() != PlayerTeam::None;
  // This is the moment regular time runs out. A score of 120 to 110 ends the battle, while 110 to
  // 110 falls through and lets OnUpdate start sudden death.
  if (ShouldStartSuddenDeath() && hasWinner) return true;
  if (!playingSuddenDeath) return false;
  // A team that has lost its mothership fights on to the end of sudden death, as long as a companion flies.
  if (hasWinner && (AllMothershipsAreAlive() || IsThereATeamFullyDestroyed())) return true;
  // At 120 to 20 one mothership is gone but companions remain, so the battle runs until this clock
  // is out and the leader wins then. A level score at that point is a draw.
  return GetRemainingSuddenDeathTime() <= fint::zero;
}

void BattleManager::FinishBattle() {
  finished = true;
  // The result must come before the stats, which copy the winning team from it.
  UpdateBattleResult();
  UpdateBattleStats();
  playersManager->OnBattleFinished();
}

void BattleManager::UpdateBattleResult() {
  // The empty list replaces the two default entries. If they stayed, the lookup by team would stop
  // at them and report 0 kills.
  battleResult = {GetWinningTeam(), GetSimulationTime().GetStep(), {}};
  for (const PlayerTeam team : TEAMS) battleResult.playerResults.push_back({team, GetKilledMainShips(team)});
}

void BattleManager::UpdateBattleStats() {
  battleStats.duration = GetBattleTime().ToInt();
  battleStats.playingLastMinute = PlayingLastMinute();
  battleStats.playingSuddenDeath = playingSuddenDeath;
  battleStats.remainingSuddenDeathTime = GetRemainingSuddenDeathTime().ToInt();
  battleStats.battleType = context->GetBattleConfiguration().GetBattleType();
  battleStats.winningTeam = battleResult.winningPlayerTeam;
}

FVector2 BattleManager::ConvertWorldPositionToDeployUnitsPosition(FVector2 position,
                                                                  const IUnitDefinition*) const {
  return World::CellPositionToWorldPosition(World::WorldPositionToCellPosition(position));
}

Optional<FVector2> BattleManager::GetClosestTrackPosition(FVector2 originalWorldPos,
                                                          const IUnitDefinition*) const {
  // Without a closest point the optional stays empty, and the callers turn that into false.
  return trackManager->GetClosestTrackPosition(TrackType::MainShips, originalWorldPos, fint::zero)
      .Map([](const TrackPosition& closest) { return closest.worldPosition; });
}

bool BattleManager::HasRoomForUnit(FVector2 worldPos, const IUnitDefinition& unitDefinition) const {
  const int mask = unitDefinition.GetMovementCollisionMask();
  // The position is validated first, so a cell is looked up only for a valid one.
  return world->IsValidPosition(worldPos) &&
         !world->GetCell(worldPos).Collides(mask, mask, worldPos, WorldShape(unitDefinition.GetSize()), true);
}

bool BattleManager::IsPositionInTrack(FVector2 originalWorldPos,
                                      const IUnitDefinition& unitDefinition) const {
  const auto isNear = [&](FVector2 closest) {
    // Subtracting the unit's size measures from its edge: at distance 3, a unit of size 1 still
    // counts as inside a track width of 2.
    return FVector2::Distance(originalWorldPos, closest) - unitDefinition.GetSize() <=
           context->GetBattleConstants().GetTrackWidth();
  };
  return GetClosestTrackPosition(originalWorldPos, &unitDefinition).Map(isNear).ValueOr(false);
}

bool BattleManager::CanDeployUnitsInTrackAtWorldPosition(PlayerTeam, FVector2 worldPos,
                                                         const IUnitDefinition* unit) const {
  // Strictly less, so a point exactly 1 away from the track is refused.
  const auto isNear = [&](FVector2 closest) { return FVector2::Distance(worldPos, closest) < fint::one; };
  return GetClosestTrackPosition(worldPos, unit).Map(isNear).ValueOr(false);
}

bool BattleManager::CanDeployUnitsNearMotherShipAtWorldPosition(PlayerTeam playerTeam, FVector2 worldPos,
                                                                fint radius,
                                                                const IUnitDefinition& unitDefinition,
                                                                bool excludeTrack) const {
  if (!HasRoomForUnit(worldPos, unitDefinition)) return false;
  if (excludeTrack && IsPositionInTrack(worldPos, unitDefinition)) return false;
  const auto& motherships = worldEntityManager->GetPlayerTeamMotherships(playerTeam);
  // A team without motherships gets false, as there is nothing to be near to.
  return std::any_of(motherships.begin(), motherships.end(), [&](const MothershipUnit* mothership) {
    return FVector2::Distance(worldPos, mothership->GetPosition()) <= radius;
  });
}

}  // namespace GameBattle
