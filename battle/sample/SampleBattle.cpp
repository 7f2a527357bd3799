/*
 * Sets up a battle with two players and equal decks, starts it and moves it forward. The
 * constructors fill in the defaults, callers may change them, Start hands them to the battle, and
 * Run or RunToEnd then advance it.
 */
#include "battle/sample/SampleBattle.h"

#include "battle/rules/units/Unit.h"

namespace GameBattle::Sample {

SampleConfiguration::SampleConfiguration() {
  for (const PlayerTeam team : {PlayerTeam::Team1, PlayerTeam::Team2})
    players.emplace_back().playerTeam = team;
}

std::vector<const IBattlePlayerInfo*> SampleConfiguration::GetPlayers() const {
  std::vector<const IBattlePlayerInfo*> result;
  // The pointers lead into players, so they hold only until that vector grows or is replaced.
  for (const SamplePlayer& player : players) result.push_back(&player);
  return result;
}

BattlePlayerEventData UseCard(int step, PlayerTeam team, const std::string& cardId, FVector2 position,
                              int entityId) {
  BattlePlayerEventData event;
  event.type = BattlePlayerEventDataType::UseCard;
  event.step = step;
  event.playerTeam = team;
  event.position = position;
  event.entityId = entityId;
  event.cardId = cardId;
  return event;
}

SampleBattle::SampleBattle() {
  for (const CardRecord& card : catalog.cards)
    deck.selectedCards.push_back({&card, card.GetLevelDefinition(0)});
  // Both decks point at the same levels in this catalog. When those move, the pointers must be set
  // again, as RecordedBattle::Run does.
  opponentDeck = deck;
}

void SampleBattle::SetComputerPlayers() {
  for (SamplePlayer& player : configuration.players) player.playerType = PlayerType::AI;
}

void SampleBattle::Start() {
  // This object is the battle's log, profiler and listener at once. The two optional listeners are
  // passed as they are now, so set them before.
  battle.Init({.log = *this,
               .profiler = *this,
               .debugConfiguration = debugConfiguration,
               .battleInfo = configuration,
               .worldMap = map,
               .mainPlayerDeckConfiguration = deck,
               .mainPlayerTeam = PlayerTeam::Team1,
               .opponentDeckConfiguration = opponentDeck,
               .playerEventsHandlerListener = this,
               .simulationListener = this,
               .playerListener = playerListener,
               .powerUpCreatedListener = powerUpCreatedListener,
               .unitsCatalog = catalog,
               .cardsCatalog = catalog,
               .battleConfiguration = configuration,
               .battleAiConfiguration = configuration,
               .battleDeckConfiguration = configuration,
               .battleCheatsConfiguration = configuration,
               .battleConstants = catalog});
}

void SampleBattle::Run(int steps) {
  const SimulationTime& time = GetSimulation().GetSimulationTime();
  // Time is granted before it is used: at step 40, Run(5) grants it up to step 45 and then updates
  // five times.
  battle.HandleTimeCommand(time.GetStep() + steps);
  for (int i = 0; i < steps; i++) battle.Update(time.GetDeltaTime());
}

// Does not return while the battle goes on, so it needs a battle that can finish.
void SampleBattle::RunToEnd() {
  while (!battle.BattleFinished()) Run(1);
}

Unit* SampleBattle::AddUnit(const std::string& unitId, PlayerTeam team, FVector2 position) {
  const UnitRecord& unit = catalog.GetUnit(unitId);
  return UnitFactory::BuildUnit(GetSimulation(), team, position, fint::zero, unit,
                                *unit.GetLevelDefinition(0), fint::zero);
}

}  // namespace GameBattle::Sample
