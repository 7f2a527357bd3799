/*
 * Bundles what a headless battle needs into one object that is built without arguments.
 * SampleConfiguration answers the battle's configuration interfaces from plain fields.
 * SampleBattle owns the catalog, the decks and the map, and also takes in what the battle logs and
 * reports. Set the decks and listeners first, call Start, then Run or RunToEnd, and read log,
 * hashes and handledEvents afterwards.
 */
#pragma once

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/map/DefaultWorldMap.h"
#include "battle/sample/SampleCatalog.h"

namespace GameBattle::Sample {

// One side's player as plain fields. The team has to be set, as SampleConfiguration's constructor
// does, since it starts as None.
struct SamplePlayer final : IBattlePlayerInfo {
  int level = 0;
  PlayerTeam playerTeam = PlayerTeam::None;
  PlayerType playerType = PlayerType::Human;

  int GetLevel() const override { return level; }
  PlayerTeam GetPlayerTeam() const override { return playerTeam; }
  PlayerType GetPlayerType() const override { return playerType; }
};

/// Everything that one battle reads, with values that suit most uses. Change fields before Start, or while
/// the battle runs, as scripts do.
struct SampleConfiguration final : IBattleInfo,
                                   IBattleConfiguration,
                                   IBattleDeckConfiguration,
                                   IBattleAiConfiguration,
                                   IBattleCheatsConfiguration {
  // Adds the player of Team1, then that of Team2, both human until SetComputerPlayers changes
  // them.
  SampleConfiguration();

  std::string battleId = "sample", mapId = "sample";
  // At 20 steps a second, a hash every 20 steps is one a second. RecordedBattle::Play lowers the
  // interval to 1 to get one for each step.
  int stepsPerSecond = 20, stepsBetweenHashes = 20;
  // Counted in steps, so stepsPerSecond decides how long they last: at 20 these are 240 and 60
  // seconds.
  int durationInSteps = 4800, suddenDeathDurationInSteps = 1200;
  int delayBetweenTimeCommandsInSteps = 2, seed = 1;
  std::vector<SamplePlayer> players;  // one human a team

  fint startTimeDelay, lastMinuteDuration = fint::CreateFromInt(60);
  std::string mainTrackUnitId = "Mothership";
  // The ids name units of the catalog, so EscortShip may join them only once ExtendCatalog has
  // added that unit.
  std::vector<std::string> companionTrackUnitIds{"CompanionShip"};
  fint battleSpeedMultiplier = fint::one, mainshipSpeedMultiplier = fint::one,
       unitsSpeedMultiplier = fint::one;
  BattleType battleType = BattleType::Multiplayer;

  int startingEnergy = 5, maxEnergy = 10, energyCap = 10;
  fint energyPerSecond = fint::one, lastMinuteEnergyMultiplier = fint::two, energyCostMultiplier = fint::one;
  std::vector<std::string> playerStartingHand, opponentStartingHand;

  // On by default, yet the players start as human: SetComputerPlayers is what makes them AI
  // players.
  bool useAi = true;
  fint aiFirstTurnDelay = fint::one, aiMinDelayBetweenTurns = fint::one,
       aiMaxDelayBetweenTurns = fint::CreateFromInt(5);
  bool cheatsEnabled = false, immuneMainShips = false, dummyMainShips = false, dummyUnits = false;

  // The getters read the fields on each call, so a change during the battle shows at the next one.
  // Strings and lists are returned by reference, except by GetPlayers, so this object must outlive
  // whoever keeps one.
  const std::string& GetBattleId() const override { return battleId; }
  int GetStepsPerSecond() const override { return stepsPerSecond; }
  int GetStepsBetweenHashes() const override { return stepsBetweenHashes; }
  int GetDurationInSteps() const override { return durationInSteps; }
  int GetSuddenDeathDurationInSteps() const override { return suddenDeathDurationInSteps; }
  int GetDelayBetweenTimeCommandsInSteps() const override { return delayBetweenTimeCommandsInSteps; }
  int GetSeed() const override { return seed; }
  const std::string& GetMapId() const override { return mapId; }
  std::vector<const IBattlePlayerInfo*> GetPlayers() const override;

  fint GetStartTimeDelay() const override { return startTimeDelay; }
  fint GetLastMinuteDuration() const override { return lastMinuteDuration; }
  const std::string& GetMainTrackUnitId() const override { return mainTrackUnitId; }
  const std::vector<std::string>& GetCompanionTrackUnitIds() const override { return companionTrackUnitIds; }
  fint GetBattleSpeedMultiplier() const override { return battleSpeedMultiplier; }
  fint GetMainshipSpeedMultiplier() const override { return mainshipSpeedMultiplier; }
  fint GetUnitsSpeedMultiplier() const override { return unitsSpeedMultiplier; }
  BattleType GetBattleType() const override { return battleType; }

  int GetStartingEnergy() const override { return startingEnergy; }
  int GetMaxEnergy() const override { return maxEnergy; }
  int GetEnergyCap() const override { return energyCap; }
  fint GetEnergyPerSecond() const override { return energyPerSecond; }
  fint GetLastMinuteEnergyMultiplier() const override { return lastMinuteEnergyMultiplier; }
  fint GetEnergyCostMultiplier() const override { return energyCostMultiplier; }
  const std::vector<std::string>& GetPlayerStartingHand() const override { return playerStartingHand; }
  const std::vector<std::string>& GetOpponentStartingHand() const override { return opponentStartingHand; }

  bool UseAi() const override { return useAi; }
  fint GetAiFirstTurnDelay() const override { return aiFirstTurnDelay; }
  fint GetAiMinDelayBetweenTurns() const override { return aiMinDelayBetweenTurns; }
  fint GetAiMaxDelayBetweenTurns() const override { return aiMaxDelayBetweenTurns; }

  bool CheatsEnabled() const override { return cheatsEnabled; }
  bool ImmuneMainShips() const override { return immuneMainShips; }
  bool DummyMainShips() const override { return dummyMainShips; }
  bool DummyUnits() const override { return dummyUnits; }
};

/// Makes the player event that uses a card of level 0.
BattlePlayerEventData UseCard(int step, PlayerTeam team, const std::string& cardId, FVector2 position,
                              int entityId = -1);

/// A whole battle on the sample catalog, headless. It keeps what the battle logs, the hashes it stores and
/// the cards that players used.
class SampleBattle : public ISimulationLog,
                     public ISimulationProfiler,
                     public ISimulationListener,
                     public IBattlePlayerEventsHandlerListener {
public:
  // One hash as the simulation reported it. RecordedBattle::Describe asks for the description by
  // setting includeDescriptionInHashes.
  struct StoredHash {
    int step;
    std::string hash;
    std::string description;  // when it is asked for
  };

  // Declared before the map, because members are built in this order and the map is built from the
  // catalog.
  SampleCatalog catalog;
  SampleConfiguration configuration;
  DeckConfiguration deck, opponentDeck;  // filled with cards of the catalog
  SimulationDebugConfiguration debugConfiguration;
  // Declared after the catalog, the configuration and the decks, so it is destroyed before them.
  BattleSimulation battle;
  std::vector<std::string> log;  // errors only: the one warning is of units that are deployed on the border
  std::vector<StoredHash> hashes;
  // In the order of handling; an event that was only added is not in here.
  std::vector<BattlePlayerEventData> handledEvents;
  // Not owned; null unless the caller sets it before Start.
  IPlayerListener* playerListener = nullptr;
  IPowerUpCreatedListener* powerUpCreatedListener = nullptr;

  SampleBattle();

  void SetComputerPlayers();
  void Start();
  /// Grants the time for these steps and runs them.
  void Run(int steps);
  void RunToEnd();

  // Dereferences the battle's pointer, so call it only when the battle has a simulation. Run and
  // AddUnit go through here too.
  Simulation& GetSimulation() const { return *battle.GetSimulation(); }
  /// Adds a unit that acts at once.
  Unit* AddUnit(const std::string& unitId, PlayerTeam team, FVector2 position);

  void Warning(const std::string&) override {}
  // An error does not stop the battle here; it has to be looked for in the log afterwards, as
  // RecordedBattle::Play does.
  void Error(const std::string& message) override { log.push_back(message); }
  void BeginSample(std::string_view) override {}
  void EndSample(std::string_view) override {}
  void EntityAdded(SimulationEntity&) override {}
  void EntityDestroyed(SimulationEntity&) override {}
  void SimulationInitialized() override {}
  // RecordedBattle relies on the order of arrival: Play returns the hashes as they came, and
  // Describe reads the last one.
  void SimulationHashStored(int step, const std::string& hash,
                            const std::string& objectsDescription) override {
    hashes.push_back({step, hash, objectsDescription});
  }
  void OnEventAdded(const BattlePlayerEventData&) override {}
  void OnEventHandled(const BattlePlayerEventData& playerEvent) override {
    handledEvents.push_back(playerEvent);
  }

private:
  DefaultWorldMap map{catalog};
};

}  // namespace GameBattle::Sample
