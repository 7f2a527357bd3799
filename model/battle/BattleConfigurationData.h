/*
 * Holds the rules of one battle in public fields and serves them through the getters of four
 * interfaces. A getter returns its field as it is at that moment, without a cache, a check or a
 * conversion, so a write to a field shows in the next call. A new object has zero energy and zero
 * battle durations until DefaultConfiguration or a reader that uses the registered fields fills
 * it.
 */
#pragma once

#include "battle/rules/definitions/BattleConfigurations.h"
#include "engine/registry/Value.h"
#include "foundation/simulation/FixedPointTypes.h"

namespace GameCatalog {
// Declared only, since a reference in a signature needs no definition; the source file includes
// the real header.
class GameConstants;
}

namespace GameBattle {

/// The rules of one battle; the four interfaces explain the values. It is one shared object, which the
/// running simulation reads live: a script that changes a field changes the battle.
class BattleConfigurationData : public IBattleConfiguration,
                                public IBattleCheatsConfiguration,
                                public IBattleDeckConfiguration,
                                public IBattleAiConfiguration {
public:
  static void Describe(GantryEngine::Class<BattleConfigurationData>& c);
  /// The rules of an ordinary battle.
  static std::shared_ptr<BattleConfigurationData> DefaultConfiguration(
      const GameCatalog::GameConstants& gameConstants);

  fint GetStartTimeDelay() const override { return startTimeDelay; }
  int GetStartingEnergy() const override { return startingEnergy; }
  int GetMaxEnergy() const override { return maxEnergy; }
  int GetEnergyCap() const override { return energyCap; }
  fint GetEnergyPerSecond() const override { return energyPerSecond; }
  // The override marks let the compiler reject a getter whose signature has drifted from its
  // interface. This one, GetBattleDuration and GetSuddenDeathDuration carry no mark and so get no
  // such check.
  int GetNumberOfCardsInDeck() const { return numberOfCardsInDeck; }
  fint GetLastMinuteDuration() const override { return lastMinuteDuration; }
  fint GetLastMinuteEnergyMultiplier() const override { return lastMinuteEnergyMultiplier; }
  int GetBattleDuration() const { return battleDuration; }
  int GetSuddenDeathDuration() const { return suddenDeathDuration; }
  // Returns a reference to the field, so it is valid only as long as this object and shows later
  // changes; copy the string to keep an old value. The getters of the lists work the same way.
  const std::string& GetMainTrackUnitId() const override { return mainTrackUnitId; }
  const std::vector<std::string>& GetCompanionTrackUnitIds() const override { return companionTrackUnitIds; }
  fint GetEnergyCostMultiplier() const override { return energyCostMultiplier; }
  fint GetBattleSpeedMultiplier() const override { return battleSpeedMultiplier; }
  fint GetMainshipSpeedMultiplier() const override { return mainshipSpeedMultiplier; }
  fint GetUnitsSpeedMultiplier() const override { return unitsSpeedMultiplier; }
  const std::vector<std::string>& GetPlayerStartingHand() const override { return playerStartingHand; }
  const std::vector<std::string>& GetOpponentStartingHand() const override { return opponentStartingHand; }
  BattleType GetBattleType() const override { return battleType; }
  bool CheatsEnabled() const override { return cheatsEnabled; }
  bool UseAi() const override { return useAI; }
  bool ImmuneMainShips() const override { return immuneMainShips; }
  bool DummyMainShips() const override { return dummyMainShips; }
  bool DummyUnits() const override { return dummyUnits; }
  fint GetAiFirstTurnDelay() const override { return aiFirstTurnDelay; }
  fint GetAiMinDelayBetweenTurns() const override { return aiMinDelayBetweenTurns; }
  fint GetAiMaxDelayBetweenTurns() const override { return aiMaxDelayBetweenTurns; }

  // The fint fields carry no initializer here, unlike the integers and flags; DefaultConfiguration
  // sets each of them.
  fint startTimeDelay;
  int startingEnergy = 0;
  int maxEnergy = 0;
  int energyCap = 0;
  fint energyPerSecond;
  int numberOfCardsInDeck = 0;
  fint lastMinuteDuration;
  fint lastMinuteEnergyMultiplier;
  int battleDuration = 0;       // regular time, in seconds
  int suddenDeathDuration = 0;  // in seconds
  std::string mainTrackUnitId;
  std::vector<std::string> companionTrackUnitIds;
  fint energyCostMultiplier;
  fint battleSpeedMultiplier;
  fint mainshipSpeedMultiplier;
  fint unitsSpeedMultiplier;
  std::vector<std::string> playerStartingHand;
  std::vector<std::string> opponentStartingHand;
  // Differs from an ordinary battle: DefaultConfiguration replaces this with Multiplayer, and
  // turns on useAI and reactionsEnabled, which start out false.
  BattleType battleType = BattleType::Tutorial;
  bool cheatsEnabled = false;
  bool useAI = false;
  bool immuneMainShips = false;
  bool dummyMainShips = false;
  bool dummyUnits = false;
  fint aiFirstTurnDelay;
  fint aiMinDelayBetweenTurns;
  fint aiMaxDelayBetweenTurns;
  std::string battleEndTask;      // the scripted task that runs when the battle is over
  bool reactionsEnabled = false;  // whether the battle screen offers the quick chat
};

}  // namespace GameBattle
