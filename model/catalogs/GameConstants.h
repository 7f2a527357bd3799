#pragma once

// The tunable numbers of the game. The session's one object starts with the built-in values; each installed
// catalog overwrites those whose keys it carries and leaves the others as they are. Times are seconds.

#include <string>
#include <vector>

#include "battle/rules/definitions/BattleDefinitions.h"

namespace GameCatalog {

using DeterministicSimulation::fint;

class GameConstantDefinition;
class GameConstantsCatalog;

class GameConstants final : public GameBattle::IBattleConstants {
public:
  /// Takes over the catalog's values. One that cannot be read is logged and changes nothing.
  void Init(const GameConstantsCatalog& catalog);

  /// The unit id of each team's main ship.
  const std::string& GetMainTrackUnitId() const { return mainTrackUnitId; }
  int GetNumberOfCompanionTrackUnits() const override { return numberOfCompanionTrackUnits; }
  int GetCompanionDistanceToMain() const override { return companionDistanceToMain; }
  const std::vector<std::string>& GetCompanionTrackUnitIds() const { return companionTrackUnitIds; }
  fint GetTrackWidth() const override { return trackWidth; }
  /// The pause after a chat reaction of the computer opponent.
  fint GetBotReactionsCooldown() const { return botReactionsCooldown; }
  /// A chosen reaction is shown after a delay between this and the maximum.
  fint GetMinBotReactionDelay() const { return minBotReactionDelay; }
  fint GetMaxBotReactionDelay() const { return maxBotReactionDelay; }
  /// From the first step of a battle to its start.
  fint GetStartTimeDelay() const { return startTimeDelay; }
  int GetStartingEnergy() const { return startingEnergy; }
  int GetMaxEnergy() const { return maxEnergy; }
  fint GetEnergyPerSecond() const { return energyPerSecond; }
  int GetNumberOfCardsInDeck() const { return numberOfCardsInDeck; }
  /// The final phase of a battle, in which energy comes faster.
  fint GetLastMinuteDuration() const { return lastMinuteDuration; }
  fint GetLastMinuteEnergyMultiplier() const { return lastMinuteEnergyMultiplier; }
  /// The final phase that the battle screen's timer and messages mark.
  fint GetLast30SecsDuration() const { return last30SecsDuration; }
  /// The number of the player's chest slots.
  int GetMaxChests() const { return maxChests; }
  int GetMaxOpeningChests() const { return maxOpeningChests; }
  fint GetCardCastDelay() const override { return cardCastDelay; }
  /// The regular battle time, without sudden death.
  int GetBattleDuration() const { return battleDuration; }
  int GetSuddenDeathDuration() const { return suddenDeathDuration; }
  /// The gems that each started block of opening time costs to skip.
  int GetOpeningChestSpeedupCostGems() const { return openingChestSpeedupCostGems; }
  /// The length of such a block.
  int GetOpeningChestSpeedupCostSeconds() const { return openingChestSpeedupCostSeconds; }
  const std::string& GetFreeChestId() const { return freeChestId; }
  const std::string& GetQuestChestId() const { return questChestId; }
  int GetTimeBetweenFreeChestsInSeconds() const { return timeBetweenFreeChestsInSeconds; }
  int GetMaxFreeChests() const { return maxFreeChests; }
  /// The computer opponent's wait before its first card.
  fint GetAiFirstTurnDelay() const { return aiFirstTurnDelay; }
  fint GetAiMinDelayBetweenTurns() const { return aiMinDelayBetweenTurns; }
  fint GetAiMaxDelayBetweenTurns() const { return aiMaxDelayBetweenTurns; }
  /// The step whose completion ends the tutorial.
  const std::string& GetLastTutorialStepId() const { return lastTutorialStepId; }
  const std::string& GetTrainingMapId() const { return trainingMapId; }
  bool TutorialAvailable() const { return tutorialAvailable; }

private:
  void Read(const GameConstantDefinition& constant);

  // Fixed in the client.
  std::string mainTrackUnitId = "Mothership";
  int numberOfCompanionTrackUnits = 2;
  int companionDistanceToMain = 325;
  std::vector<std::string> companionTrackUnitIds = {"CompanionShipFront", "CompanionShipBack"};
  fint trackWidth = fint::CreateFromFraction(3, 4);
  fint botReactionsCooldown = fint::CreateFromInt(3);
  fint minBotReactionDelay = fint::CreateFromBase100(20);
  fint maxBotReactionDelay = fint::CreateFromBase100(120);
  fint startTimeDelay = fint::CreateFromInt(4);
  fint last30SecsDuration = fint::CreateFromInt(30);
  std::string lastTutorialStepId = "ThirdBattle";

  // Overwritten by the catalog.
  int startingEnergy = 5;
  int maxEnergy = 10;
  fint energyPerSecond = fint::CreateFromFraction(10, 28);
  int numberOfCardsInDeck = 8;
  fint lastMinuteDuration = fint::CreateFromInt(60);
  fint lastMinuteEnergyMultiplier = fint::CreateFromInt(2);
  int maxChests = 4;
  int maxOpeningChests = 1;
  fint cardCastDelay = fint::one;
  int battleDuration = 180;
  int suddenDeathDuration = 60;
  int openingChestSpeedupCostGems = 1;
  int openingChestSpeedupCostSeconds = 600;
  std::string freeChestId = "courier_Free";
  std::string questChestId = "courier_Quest";
  int timeBetweenFreeChestsInSeconds = 28800;
  int maxFreeChests = 2;
  fint aiFirstTurnDelay = fint::CreateFromBase100(250);
  fint aiMinDelayBetweenTurns = fint::CreateFromBase100(500);
  fint aiMaxDelayBetweenTurns = fint::CreateFromBase100(800);
  std::string trainingMapId = "MapTraining";
  bool tutorialAvailable = true;
};

}  // namespace GameCatalog
