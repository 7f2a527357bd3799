#pragma once

// The battle's clock, and the rules by which it ends. Regular time ends at once when a team has lost every
// ship. When it runs out the leader wins, and a level score goes into sudden death.

#include "battle/rules/BattleResult.h"
#include "battle/rules/BattleStats.h"
#include "battle/rules/Forward.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

/// Whole seconds.
struct BattleManagerParameters : SimulationParameters {
  fint battleDuration;  // sudden death included
  fint suddenDeathDuration;
};

class BattleManager final : public SimulationManager {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.BattleManager";

  bool Finished() const { return finished; }
  fint GetForceEndTime() const { return forceEndTime; }
  /// Ends the battle in the first step whose clock reaches this time.
  void SetForceEndTime(fint endTime) { forceEndTime = endTime; }

  // Seconds of simulated time.
  fint GetBattleTime() const;
  /// Negative once regular time is over.
  fint GetRemainingBattleTime() const;
  fint GetRemainingSuddenDeathTime() const;
  fint GetSuddenDeathDuration() const { return suddenDeathDuration; }
  /// Stays true through sudden death.
  bool PlayingLastMinute() const;
  bool PlayingSuddenDeath() const { return playingSuddenDeath; }
  /// What is left of the start delay, at least 0.
  fint GetBattleStartTime() const;
  bool BattleStarted() const { return GetBattleStartTime() == fint::zero; }

  BattleStats& GetBattleStats() { return battleStats; }
  /// A default result until the battle finishes.
  const BattleResult& GetBattleResult() const { return battleResult; }

  /// 100 a mothership, 10 a companion ship.
  int GetPlayerTeamScore(PlayerTeam team) const;
  /// The first of equal teams.
  PlayerTeam GetPlayerTeamWithHighestScore() const;
  /// None when both teams have the same score.
  PlayerTeam GetWinningTeam() const;
  int GetKilledMainShips(PlayerTeam killerTeam) const;
  bool AllMothershipsAreAlive() const;
  bool IsThereATeamFullyDestroyed() const;
  bool ShouldStartSuddenDeath() const;
  void StartSuddenDeath() { playingSuddenDeath = true; }

  /// The lower corner of the position's world cell.
  FVector2 ConvertWorldPositionToDeployUnitsPosition(FVector2 position, const IUnitDefinition* unit) const;
  /// Nothing when the map has no main track.
  Optional<FVector2> GetClosestTrackPosition(FVector2 originalWorldPos, const IUnitDefinition* unit) const;
  bool IsPositionInTrack(FVector2 originalWorldPos, const IUnitDefinition& unitDefinition) const;
  bool CanDeployUnitsInTrackAtWorldPosition(PlayerTeam playerTeam, FVector2 worldPos,
                                            const IUnitDefinition* unit) const;
  bool CanDeployUnitsNearMotherShipAtWorldPosition(PlayerTeam playerTeam, FVector2 worldPos, fint radius,
                                                   const IUnitDefinition& unitDefinition,
                                                   bool excludeTrack) const;

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdate() override;

private:
  bool IsBattleEndReached() const;
  void FinishBattle();
  void UpdateBattleResult();
  void UpdateBattleStats();

  bool finished = false;
  fint battleDuration;
  fint suddenDeathDuration;
  bool playingSuddenDeath = false;
  fint forceEndTime = fint::MaxValue;
  WorldEntityManager* worldEntityManager = nullptr;
  TrackManager* trackManager = nullptr;
  PlayersManager* playersManager = nullptr;
  BattleStats battleStats;
  World* world = nullptr;
  BattleResult battleResult;
  BattleContext* context = nullptr;
};

}  // namespace GameBattle
