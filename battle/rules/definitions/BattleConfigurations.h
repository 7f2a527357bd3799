#pragma once

// One battle's information and configuration; the battle session implements these interfaces. Scripts change
// a configuration while its battle runs, so the rules ask for a value each time they need it and keep none.

#include <string>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

class IBattlePlayerInfo {
public:
  virtual ~IBattlePlayerInfo() = default;
  virtual int GetLevel() const = 0;
  virtual PlayerTeam GetPlayerTeam() const = 0;
  virtual PlayerType GetPlayerType() const = 0;
};

/// The settings of one battle, as the battle server sends them.
class IBattleInfo {
public:
  virtual ~IBattleInfo() = default;
  virtual const std::string& GetBattleId() const = 0;
  /// Steps per second, before the speed multiplier is applied.
  virtual int GetStepsPerSecond() const = 0;
  /// Steps from one state hash to the next; 0 or less turns hashing off.
  virtual int GetStepsBetweenHashes() const = 0;
  /// The duration of the whole battle, sudden death included.
  virtual int GetDurationInSteps() const = 0;
  virtual int GetSuddenDeathDurationInSteps() const = 0;
  virtual int GetDelayBetweenTimeCommandsInSteps() const = 0;
  virtual int GetSeed() const = 0;
  virtual const std::string& GetMapId() const = 0;
  virtual std::vector<const IBattlePlayerInfo*> GetPlayers() const = 0;
};

class IBattleConfiguration {
public:
  virtual ~IBattleConfiguration() = default;
  /// Seconds from the first step until the battle starts.
  virtual fint GetStartTimeDelay() const = 0;
  virtual fint GetLastMinuteDuration() const = 0;
  /// Unit ids of the motherships and of the companion ships.
  virtual const std::string& GetMainTrackUnitId() const = 0;
  virtual const std::vector<std::string>& GetCompanionTrackUnitIds() const = 0;
  /// Scales the length of a step: above 1 there are fewer steps per second.
  virtual fint GetBattleSpeedMultiplier() const = 0;
  virtual fint GetMainshipSpeedMultiplier() const = 0;
  virtual fint GetUnitsSpeedMultiplier() const = 0;
  virtual BattleType GetBattleType() const = 0;
};

class IBattleDeckConfiguration {
public:
  virtual ~IBattleDeckConfiguration() = default;
  virtual int GetStartingEnergy() const = 0;
  /// The maximum that the energy bar shows; GetEnergyCap is the actual limit.
  virtual int GetMaxEnergy() const = 0;
  virtual int GetEnergyCap() const = 0;
  virtual fint GetEnergyPerSecond() const = 0;
  virtual fint GetLastMinuteEnergyMultiplier() const = 0;
  virtual fint GetEnergyCostMultiplier() const = 0;
  /// The card ids of the starting hand: the player's is Team1's, the opponent's that of any other team.
  virtual const std::vector<std::string>& GetPlayerStartingHand() const = 0;
  virtual const std::vector<std::string>& GetOpponentStartingHand() const = 0;
};

class IBattleAiConfiguration {
public:
  virtual ~IBattleAiConfiguration() = default;
  virtual bool UseAi() const = 0;
  /// Seconds from the battle's start to the first turn.
  virtual fint GetAiFirstTurnDelay() const = 0;
  virtual fint GetAiMinDelayBetweenTurns() const = 0;
  virtual fint GetAiMaxDelayBetweenTurns() const = 0;
};

/// Switches for developers and tutorials.
class IBattleCheatsConfiguration {
public:
  virtual ~IBattleCheatsConfiguration() = default;
  /// The master switch for ImmuneMainShips and DummyUnits; DummyMainShips works without it.
  virtual bool CheatsEnabled() const = 0;
  /// Motherships and companion ships take no damage.
  virtual bool ImmuneMainShips() const = 0;
  /// Motherships and companion ships neither move nor attack.
  virtual bool DummyMainShips() const = 0;
  /// Units neither move nor attack.
  virtual bool DummyUnits() const = 0;
};

}  // namespace GameBattle
