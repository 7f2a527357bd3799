#pragma once

// One battle, from its configuration, two decks and a stream of player events to its result. It runs only as
// far as the battle server has granted time, so that no phone gets ahead of what the other one does.

#include <memory>

#include "battle/rules/BattleManager.h"
#include "battle/rules/players/BattlePlayerEvents.h"
#include "battle/rules/players/Deck.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

class IPlayerListener;
class IPowerUpCreatedListener;

/// The inputs of a battle. The caller owns them and keeps them as long as the simulation lives.
struct BattleSimulationConfiguration {
  ISimulationLog& log;
  ISimulationProfiler& profiler;
  SimulationDebugConfiguration debugConfiguration;
  const IBattleInfo& battleInfo;
  IWorldMap& worldMap;
  DeckConfiguration mainPlayerDeckConfiguration;
  PlayerTeam mainPlayerTeam;                    // of the local player
  DeckConfiguration opponentDeckConfiguration;  // of every computer player inside the simulation
  IBattlePlayerEventsHandlerListener* playerEventsHandlerListener;
  ISimulationListener* simulationListener;
  IPlayerListener* playerListener;
  IPowerUpCreatedListener* powerUpCreatedListener;
  const IUnitsCatalog& unitsCatalog;
  const ICardsCatalog& cardsCatalog;
  const IBattleConfiguration& battleConfiguration;
  const IBattleAiConfiguration& battleAiConfiguration;
  const IBattleDeckConfiguration& battleDeckConfiguration;
  const IBattleCheatsConfiguration& battleCheatsConfiguration;
  const IBattleConstants& battleConstants;
};

class BattleSimulation {
public:
  /// Builds and starts the battle. An invalid configuration throws a BattleSimulationException; every other
  /// operation then does nothing.
  void Init(const BattleSimulationConfiguration& configuration);
  /// Destroys the simulation. Called from a listener it is deferred: during Init until Init returns, and
  /// during Simulation::Announce until the current manager's update ends.
  void End();

  /// Advances by the frame time, as far as time is granted.
  void Update(fint deltaTime);

  // Commands of the battle server; ignored once the battle is finished or finishing.
  /// Grants time up to the end of this step.
  void HandleTimeCommand(int timeStep);
  /// Queues a player's event, whose step must be set already.
  void HandlePlayerEventCommand(const BattlePlayerEventData& eventData);
  void HandleEndBattleCommand(int timeStep);
  bool ShouldAcceptIncomingCommands() const;

  /// Ends the battle at this time, and grants all time until then.
  void ForceEndBattleTime(fint endTime);
  /// For developers: the other side's motherships destroy themselves.
  void ForceWin(PlayerTeam team);
  FVector2 ConvertWorldPositionToDeployUnitsPosition(FVector2 position, const IUnitDefinition* unit) const;

  /// How much faster the presentation should run to catch up with the granted time.
  fint GetBattleTimeSpeed() const;

  const std::shared_ptr<Simulation>& GetSimulation() const { return simulation; }
  BattleManager* GetManager() const { return battleManager; }
  /// The local player's deck. It lives as long as the simulation.
  Deck* GetDeck() const { return deck; }
  WorldEntityManager* GetEntitiesManager() const { return worldEntityManager; }
  TrackManager* GetTrackManager() const { return trackManager; }
  World* GetWorld() const { return world; }

  // These forward to BattleManager. After a failed Init they return false, zero or an empty record.
  const BattleStats& GetBattleStats() const;
  const BattleResult& GetBattleResult() const;
  fint GetBattleTime() const { return Ask(&BattleManager::GetBattleTime); }
  fint GetRemainingBattleTime() const { return Ask(&BattleManager::GetRemainingBattleTime); }
  fint GetRemainingSuddenDeathBattleTime() const { return Ask(&BattleManager::GetRemainingSuddenDeathTime); }
  bool PlayingLastMinute() const { return Ask(&BattleManager::PlayingLastMinute); }
  bool PlayingSuddenDeath() const { return Ask(&BattleManager::PlayingSuddenDeath); }
  fint GetBattleStartTime() const { return Ask(&BattleManager::GetBattleStartTime); }
  bool BattleStarted() const { return Ask(&BattleManager::BattleStarted); }
  bool BattleFinished() const { return Ask(&BattleManager::Finished); }
  /// Whether an end time has been forced.
  bool BattleFinishing() const {
    return battleManager != nullptr && battleManager->GetForceEndTime() != fint::MaxValue;
  }

private:
  template <class T>
  T Ask(T (BattleManager::*getter)() const) const {
    return battleManager == nullptr ? T() : (battleManager->*getter)();
  }
  bool Running() const { return simulation != nullptr && simulation->Initialized(); }
  void AddWorldMapEntities(const BattleSimulationConfiguration& configuration);
  void InitBattleStats(const BattleSimulationConfiguration& configuration);
  /// Simulated time, and what is received but not simulated yet.
  fint GetReceivedTime() const;

  static constexpr fint MaxLagSpikeTolerance = fint::CreateFromFraction(100, 1000);  // seconds

  std::shared_ptr<Simulation> simulation;
  bool initializing = false;
  bool endRequested = false;  // by a listener during Init
  int delayBetweenTimeDispatchInSteps = 0;
  fint maxBattleTime;  // the granted time
  BattlePlayerEventsHandler* playerEventsHandler = nullptr;
  BattleManager* battleManager = nullptr;
  WorldEntityManager* worldEntityManager = nullptr;
  TrackManager* trackManager = nullptr;
  Deck* deck = nullptr;
  World* world = nullptr;
};

/// Lists the thirteen managers of a battle, in their fixed order.
class BattleSimulationTemplateBuilder {
public:
  static SimulationTemplate Build(const BattleSimulationConfiguration& configuration);
};

}  // namespace GameBattle
