/*
 * Describes the rules of a battle to the registry and builds the set that an ordinary battle
 * starts from. The description names the fields first and then the getters as properties, with
 * keys that are spelled out and so do not follow a renamed C++ member. DefaultConfiguration copies
 * the tuned values from the game constants and fixes others itself: the multipliers, the battle
 * type, the AI flag, the end task and the quick chat. What it does not set keeps the initial value
 * from the header.
 */
#include "model/battle/BattleConfigurationData.h"

#include "model/catalogs/GameConstants.h"

namespace GameBattle {

// A new rule needs a Field line here to be known to the registry, and a Property line as well if
// peers are to get it under its getter's name. battleEndTask and reactionsEnabled have no getter
// and so appear among the fields only.
void BattleConfigurationData::Describe(GantryEngine::Class<BattleConfigurationData>& c) {
  using Rules = BattleConfigurationData;
  c.Name("GameBattle.Model.BattleConfigurationData")
      .Field<&Rules::startTimeDelay>("startTimeDelay")
      .Field<&Rules::startingEnergy>("startingEnergy")
      .Field<&Rules::maxEnergy>("maxEnergy")
      .Field<&Rules::energyCap>("energyCap")
      .Field<&Rules::energyPerSecond>("energyPerSecond")
      .Field<&Rules::numberOfCardsInDeck>("numberOfCardsInDeck")
      .Field<&Rules::lastMinuteDuration>("lastMinuteDuration")
      .Field<&Rules::lastMinuteEnergyMultiplier>("lastMinuteEnergyMultiplier")
      .Field<&Rules::battleDuration>("battleDuration")
      .Field<&Rules::suddenDeathDuration>("suddenDeathDuration")
      .Field<&Rules::mainTrackUnitId>("mainTrackUnitId")
      .Field<&Rules::companionTrackUnitIds>("companionTrackUnitIds")
      .Field<&Rules::energyCostMultiplier>("energyCostMultiplier")
      .Field<&Rules::battleSpeedMultiplier>("battleSpeedMultiplier")
      .Field<&Rules::mainshipSpeedMultiplier>("mainshipSpeedMultiplier")
      .Field<&Rules::unitsSpeedMultiplier>("unitsSpeedMultiplier")
      .Field<&Rules::playerStartingHand>("playerStartingHand")
      .Field<&Rules::opponentStartingHand>("opponentStartingHand")
      .Field<&Rules::battleType>("battleType")
      .Field<&Rules::cheatsEnabled>("cheatsEnabled")
      .Field<&Rules::useAI>("useAI")
      .Field<&Rules::immuneMainShips>("immuneMainShips")
      .Field<&Rules::dummyMainShips>("dummyMainShips")
      .Field<&Rules::dummyUnits>("dummyUnits")
      .Field<&Rules::aiFirstTurnDelay>("aiFirstTurnDelay")
      .Field<&Rules::aiMinDelayBetweenTurns>("aiMinDelayBetweenTurns")
      .Field<&Rules::aiMaxDelayBetweenTurns>("aiMaxDelayBetweenTurns")
      .Field<&Rules::battleEndTask>("battleEndTask")
      .Field<&Rules::reactionsEnabled>("reactionsEnabled");
  // Peers get every value a second time under its property's name; reading ignores those keys.
  c.Property<&Rules::GetStartTimeDelay>("StartTimeDelay")
      .Property<&Rules::GetStartingEnergy>("StartingEnergy")
      .Property<&Rules::GetMaxEnergy>("MaxEnergy")
      .Property<&Rules::GetEnergyCap>("EnergyCap")
      .Property<&Rules::GetEnergyPerSecond>("EnergyPerSecond")
      .Property<&Rules::GetNumberOfCardsInDeck>("NumberOfCardsInDeck")
      .Property<&Rules::GetLastMinuteDuration>("LastMinuteDuration")
      .Property<&Rules::GetLastMinuteEnergyMultiplier>("LastMinuteEnergyMultiplier")
      .Property<&Rules::GetBattleDuration>("BattleDuration")
      .Property<&Rules::GetSuddenDeathDuration>("SuddenDeathDuration")
      .Property<&Rules::GetMainTrackUnitId>("MainTrackUnitId")
      .Property<&Rules::GetCompanionTrackUnitIds>("CompanionTrackUnitIds")
      .Property<&Rules::GetEnergyCostMultiplier>("EnergyCostMultiplier")
      .Property<&Rules::GetBattleSpeedMultiplier>("BattleSpeedMultiplier")
      .Property<&Rules::GetMainshipSpeedMultiplier>("MainshipSpeedMultiplier")
      .Property<&Rules::GetUnitsSpeedMultiplier>("UnitsSpeedMultiplier")
      .Property<&Rules::GetPlayerStartingHand>("PlayerStartingHand")
      .Property<&Rules::GetOpponentStartingHand>("OpponentStartingHand")
      .Property<&Rules::GetBattleType>("BattleType")
      .Property<&Rules::CheatsEnabled>("CheatsEnabled")
      .Property<&Rules::UseAi>("UseAi")
      .Property<&Rules::ImmuneMainShips>("ImmuneMainShips")
      .Property<&Rules::DummyMainShips>("DummyMainShips")
      .Property<&Rules::DummyUnits>("DummyUnits")
      .Property<&Rules::GetAiFirstTurnDelay>("AiFirstTurnDelay")
      .Property<&Rules::GetAiMinDelayBetweenTurns>("AiMinDelayBetweenTurns")
      .Property<&Rules::GetAiMaxDelayBetweenTurns>("AiMaxDelayBetweenTurns");
}

// Every call makes a fresh object, so a script that changes the rules of one battle does not alter
// the defaults of the next. Strings and lists are copied from the constants. The cheat, immunity
// and dummy flags stay false, and both starting hands stay empty.
std::shared_ptr<BattleConfigurationData> BattleConfigurationData::DefaultConfiguration(
    const GameCatalog::GameConstants& gameConstants) {
  const auto rules = std::make_shared<BattleConfigurationData>();
  rules->startTimeDelay = gameConstants.GetStartTimeDelay();
  rules->startingEnergy = gameConstants.GetStartingEnergy();
  rules->maxEnergy = gameConstants.GetMaxEnergy();
  // Cap and maximum come from the same constant, so they start out equal: a maximum of 10 gives a
  // cap of 10. They are separate fields, and a later change to one does not move the other.
  rules->energyCap = gameConstants.GetMaxEnergy();
  rules->energyPerSecond = gameConstants.GetEnergyPerSecond();
  rules->numberOfCardsInDeck = gameConstants.GetNumberOfCardsInDeck();
  rules->lastMinuteDuration = gameConstants.GetLastMinuteDuration();
  rules->lastMinuteEnergyMultiplier = gameConstants.GetLastMinuteEnergyMultiplier();
  rules->battleDuration = gameConstants.GetBattleDuration();
  rules->suddenDeathDuration = gameConstants.GetSuddenDeathDuration();
  rules->mainTrackUnitId = gameConstants.GetMainTrackUnitId();
  rules->companionTrackUnitIds = gameConstants.GetCompanionTrackUnitIds();
  rules->aiFirstTurnDelay = gameConstants.GetAiFirstTurnDelay();
  rules->aiMinDelayBetweenTurns = gameConstants.GetAiMinDelayBetweenTurns();
  rules->aiMaxDelayBetweenTurns = gameConstants.GetAiMaxDelayBetweenTurns();
  // One is the neutral factor: a cost of 4 times one stays 4. The header gives these four
  // multipliers no value, so they are set here before a simulation reads them.
  rules->energyCostMultiplier = rules->battleSpeedMultiplier = fint::one;
  rules->mainshipSpeedMultiplier = rules->unitsSpeedMultiplier = fint::one;
  // Has to be set, because a new object starts as BattleType::Tutorial.
  rules->battleType = BattleType::Multiplayer;
  rules->useAI = true;
  // The task is known by its name alone, so this text has to change along with the name of the
  // scripted task.
  rules->battleEndTask = "ShowBattleEndPopup";
  rules->reactionsEnabled = true;
  return rules;
}

}  // namespace GameBattle
