/*
 * Copies catalog entries into the typed fields of GameConstants. Init walks the entries and Read
 * picks the field by the entry's id, which also decides how the text is parsed. An id that matches
 * no key changes nothing. Parsing comes before the assignment, so a value that throws leaves its
 * field as it was.
 */
#include "model/catalogs/GameConstants.h"

#include "engine/scene/Log.h"
#include "model/catalogs/GameConstantDefinition.h"

namespace GameCatalog {

namespace {

/// The home tab builds a view for each slot, so a damaged count would exhaust the memory.
int ReadSlotCount(const GameConstantDefinition& constant) {
  constexpr int MOST_SLOTS = 100;
  const int count = constant.GetInt();
  // The exception ends in Init's catch before maxChests is assigned: 100 is accepted, while 101 is
  // logged and the earlier count stays.
  if (count > MOST_SLOTS) throw ArgumentException("Too many slots: " + constant.GetString());
  return count;
}

}  // namespace

void GameConstants::Init(const GameConstantsCatalog& catalog) {
  for (const auto& constant : catalog.GetEntries()) {
    // Caught inside the loop, so that one unreadable entry does not keep the later ones from being
    // read.
    try {
      Read(*constant);
    } catch (const Exception& error) {
      GetLog().Error("Exception initializing game constant " + constant->GetId() + ": " + error.what());
    }
  }
}

void GameConstants::Read(const GameConstantDefinition& constant) {
  const std::string& key = constant.GetId();
  if (key == "StartingEnergy") startingEnergy = constant.GetInt();
  if (key == "MaxEnergy") maxEnergy = constant.GetInt();
  if (key == "EnergyPerSecond") energyPerSecond = constant.GetFint();
  if (key == "NumberOfCardsInDeck") numberOfCardsInDeck = constant.GetInt();
  if (key == "LastMinuteDuration") lastMinuteDuration = constant.GetFint();
  if (key == "LastMinuteEnergyMultiplier") lastMinuteEnergyMultiplier = constant.GetFint();
  if (key == "MaxChests") maxChests = ReadSlotCount(constant);
  if (key == "MaxOpeningChests") maxOpeningChests = constant.GetInt();
  if (key == "CardCastDelay") cardCastDelay = constant.GetFint();
  if (key == "BattleDuration") battleDuration = constant.GetInt();
  if (key == "SuddenDeathDuration") suddenDeathDuration = constant.GetInt();
  if (key == "OpeningChestSpeedupCostGems") openingChestSpeedupCostGems = constant.GetInt();
  if (key == "OpeningChestSpeedupCostSeconds") openingChestSpeedupCostSeconds = constant.GetInt();
  if (key == "FreeChestId") freeChestId = constant.GetString();
  if (key == "QuestChestId") questChestId = constant.GetString();
  if (key == "TimeBetweenFreeChestsInSeconds") timeBetweenFreeChestsInSeconds = constant.GetInt();
  if (key == "MaxFreeChests") maxFreeChests = constant.GetInt();
  // The catalog gives these three delays in hundredths of a second, so 250 becomes 2.5 seconds.
  // They are read as integers: a text such as 2.5 raises an exception and the earlier delay stays.
  if (key == "AIFirstTurnDelay") aiFirstTurnDelay = fint::CreateFromBase100(constant.GetInt());
  if (key == "AIMinDelayBetweenTurns") aiMinDelayBetweenTurns = fint::CreateFromBase100(constant.GetInt());
  if (key == "AIMaxDelayBetweenTurns") aiMaxDelayBetweenTurns = fint::CreateFromBase100(constant.GetInt());
  if (key == "TrainingMapId") trainingMapId = constant.GetString();
  // Unlike the numbers, this cannot fail: a text other than true switches the tutorial off instead
  // of keeping the earlier value.
  if (key == "TutorialAvailable") tutorialAvailable = constant.GetBoolean();
}

}  // namespace GameCatalog
