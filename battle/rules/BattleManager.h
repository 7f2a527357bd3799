#pragma once

// The battle's clock, and the rules by which it ends. Regular time ends at once when a team has lost every
// ship. When it runs out the leader wins, and a level score goes into sudden death.

#include "battle/rules/BattleResult.h"
#include "battle/rules/BattleStats.h"
#include "battle/rules/Forward.h"
#include "simulation/kernel/SimulationManager.h"

namespace GameBattle {

/// The battle's durations, in whole seconds.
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
  /// Seconds of regular time left; negative once it is over.
  fint GetRemainingBattleTime() const;
  fint GetRemainingSuddenDeathTime() const;
  fint GetSuddenDeathDuration() const { return suddenDeathDuration; }
  /// Whether the last minute has begun; stays true through sudden death.
  bool PlayingLastMinute() const;
  bool PlayingSuddenDeath() const { return playingSuddenDeath; }
  /// Seconds left of the start delay, at least 0.
  fint GetBattleStartTime() const;
  bool BattleStarted() const { return GetBattleStartTime() == fint::zero; }

  BattleStats& GetBattleStats() { return battleStats; }
  /// The battle's result; a default one until the battle finishes.
  const BattleResult& GetBattleResult() const { return battleResult; }

  /// A team's score: 100 for each mothership and 10 for each companion ship it still has.
  int GetPlayerTeamScore(PlayerTeam team) const;
  /// The team with the highest score; Team1 on a tie.
  PlayerTeam GetPlayerTeamWithHighestScore() const;
  /// The leading team; None when both have the same score.
  PlayerTeam GetWinningTeam() const;
  int GetKilledMainShips(PlayerTeam killerTeam) const;
  bool AllMothershipsAreAlive() const;
  bool IsThereATeamFullyDestroyed() const;
  bool ShouldStartSuddenDeath() const;
  void StartSuddenDeath() { playingSuddenDeath = true; }

  /// Snaps a position to the lower corner of its world cell.
  FVector2 ConvertWorldPositionToDeployUnitsPosition(FVector2 position, const IUnitDefinition* unit) const;
  /// The closest point of the main track; nothing when the map has none.
  Optional<FVector2> GetClosestTrackPosition(FVector2 originalWorldPos, const IUnitDefinition* unit) const;
  /// Whether a unit there would collide with nothing that stands still.
  bool HasRoomForUnit(FVector2 worldPos, const IUnitDefinition& unitDefinition) const;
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
