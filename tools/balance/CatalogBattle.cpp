/*
 * Runs a battle from the catalogs without a client, one fixed step at a time. The constructor sets
 * up the simulation, AddComputer attaches players to it, and Run or RunToEnd repeat Step. A
 * computer's decision comes back through UseCard and PlayCard, which hand it to the battle as a
 * player event for the following step. Computers must be added before running, or nobody plays.
 */
#include "tools/balance/CatalogBattle.h"

#include "battle/rules/players/Card.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GameBalance {

using GamePlayer::GameData;

CatalogBattle::CatalogBattle(const Catalogs& catalogs, int seed, int playerLevel)
    : rules(BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants())),
      map(catalogs.GetUnits()),
      computerSeeds(DeterministicRandom::CreateStandAloneRandom(seed)) {
  info.seed = seed;
  info.stepsPerSecond = STEPS_PER_SECOND;
  info.suddenDeathDurationInSteps = rules->suddenDeathDuration * STEPS_PER_SECOND;
  // The total includes sudden death: 180 seconds of battle and 60 of sudden death give 240
  // seconds' worth of steps.
  info.durationInSteps = rules->battleDuration * STEPS_PER_SECOND + info.suddenDeathDurationInSteps;
  BattleInfoData::Players players;
  for (const PlayerTeam team : {PlayerTeam::Team1, PlayerTeam::Team2}) {
    const auto& player = players.emplace_back(std::make_shared<BattlePlayerData>());
    player->playerTeam = team;
    player->level = playerLevel;
  }
  info.players = Just(players);

  // The battle gets this object as its log, together with the profiler, map and rules held here.
  // AddComputer needs the simulation, so Init has to come first.
  battle.Init(
      {.log = *this,
       .profiler = profiler,
       .debugConfiguration = {},
       .battleInfo = info,
       .worldMap = map,
       .mainPlayerDeckConfiguration = GetEnabledCards(catalogs, 0),  // a battle needs one; it is not played
       .mainPlayerTeam = PlayerTeam::Team1,
       .opponentDeckConfiguration = {},
       .playerEventsHandlerListener = nullptr,
       .simulationListener = nullptr,
       .playerListener = nullptr,
       .powerUpCreatedListener = nullptr,
       .unitsCatalog = catalogs.GetUnits(),
       .cardsCatalog = catalogs.GetCards(),
       .battleConfiguration = *rules,
       .battleAiConfiguration = *rules,
       .battleDeckConfiguration = *rules,
       .battleCheatsConfiguration = *rules,
       .battleConstants = GameData::GetGameConstants()});
}

void CatalogBattle::AddComputer(PlayerTeam team, const DeckConfiguration& deck) {
  IPlayerAiEventsDispatcher& dispatcher = *this;
  // Both computers are given the same computerSeeds, which derive from the constructor's seed, so
  // a battle can be repeated.
  computers.push_back(std::make_unique<PlayerAI>(team, *battle.GetSimulation(), dispatcher, computerSeeds,
                                                 deck, *rules, *rules));
}

void CatalogBattle::PlayCard(PlayerTeam team, const std::string& cardId, int level, FVector2 position,
                             int entityId) {
  BattlePlayerEventData event;
  event.type = BattlePlayerEventDataType::UseCard;
  // The current step has already run, so a card decided after step 41 is stamped 42.
  event.step = battle.GetSimulation()->GetSimulationTime().GetStep() + 1;
  event.playerTeam = team;
  event.cardId = cardId;
  event.cardLevel = level;
  event.position = position;
  event.entityId = entityId;
  battle.HandlePlayerEventCommand(event);
}

// Called by a computer during its Update. The last argument is not used.
void CatalogBattle::UseCard(PlayerTeam team, const ICardDefinition& card, const ICardLevelDefinition& level,
                            const CardCastInfo& cast, int) {
  PlayCard(team, card.GetId(), level.GetLevel(), cast.targetPosition, cast.targetEntityId);
}

void CatalogBattle::Run(int seconds) {
  // Stops early when the battle finishes, so fewer seconds may pass than asked for.
  for (int step = 0; step < seconds * STEPS_PER_SECOND && !battle.BattleFinished(); step++) Step();
}

void CatalogBattle::RunToEnd() {
  while (!battle.BattleFinished()) Step();
}

void CatalogBattle::Step() {
  const SimulationTime& time = battle.GetSimulation()->GetSimulationTime();
  // The battle is told of the next step before it is updated by one step's time. The computers
  // come last: they see the state after the step, and their cards are stamped for the one that
  // follows.
  battle.HandleTimeCommand(time.GetStep() + 1);
  battle.Update(time.GetDeltaTime());
  for (const auto& computer : computers) computer->Update(time.GetDeltaTime());
}

DeckConfiguration GetEnabledCards(const Catalogs& catalogs, int level) {
  DeckConfiguration deck;
  for (const auto& card : catalogs.GetCards().GetEntries())
    if (card->Enabled()) deck.selectedCards.push_back({card.get(), card->GetLevelDefinition(level)});
  return deck;
}

}  // namespace GameBalance
