/*
 * Builds a battle from its configuration and then drives it within a time limit that the server's
 * commands move. Init validates the inputs through the template builder, starts the simulation and
 * caches raw pointers to its managers, which depend on the simulation staying alive. Update spends
 * at most the time between what was already received and maxBattleTime. A finished battle or a
 * forced end lifts that limit, and from then on further server commands are dropped. Ending during
 * Init is postponed through two flags, so that setup is not torn down under its own feet.
 */
#include "battle/rules/BattleSimulation.h"

#include <algorithm>

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/map/WorldMap.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/rules/units/FlowField.h"
#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/SimulationBehaviorManager.h"
#include "simulation/world/WorldPathFinder.h"

namespace GameBattle {

void BattleSimulation::Init(const BattleSimulationConfiguration& configuration) {
  // Comes before any member changes, so a configuration rejected here leaves this object as it
  // was.
  const SimulationTemplate simulationTemplate = BattleSimulationTemplateBuilder::Build(configuration);
  maxBattleTime = fint::zero;
  delayBetweenTimeDispatchInSteps = configuration.battleInfo.GetDelayBetweenTimeCommandsInSteps();
  simulation = std::make_shared<Simulation>(configuration.log, configuration.profiler,
                                            configuration.debugConfiguration);
  // While this is set, End only records the request; a listener called during setup may ask for
  // it.
  initializing = true;
  endRequested = false;
  try {
    simulation->Init(simulationTemplate);
    playerEventsHandler = simulation->GetManager<BattlePlayerEventsHandler>();
    battleManager = simulation->GetManager<BattleManager>();
    worldEntityManager = simulation->GetManager<WorldEntityManager>();
    world = simulation->GetManager<World>();
    trackManager = simulation->GetManager<TrackManager>();

    AddWorldMapEntities(configuration);
    deck = simulation->Keep(std::make_shared<Deck>(configuration.mainPlayerDeckConfiguration, *simulation,
                                                   configuration.battleDeckConfiguration,
                                                   configuration.mainPlayerTeam));
    InitBattleStats(configuration);
  } catch (...) {
    // Must be cleared before End, which would otherwise just note the request and leave the
    // simulation undestroyed.
    initializing = false;
    End();  // half a battle must not run
    throw;
  }
  initializing = false;
  if (endRequested) End();
}

void BattleSimulation::AddWorldMapEntities(const BattleSimulationConfiguration& configuration) {
  for (WorldMapObject* object : configuration.worldMap.GetWorldMapObjects()) {
    object->InitFromEntity(simulation->AddEntity(
        object->GetEntityTemplate(configuration.battleConfiguration, configuration.battleConstants)));
  }
}

void BattleSimulation::InitBattleStats(const BattleSimulationConfiguration& configuration) {
  const std::vector<const IBattlePlayerInfo*> players = configuration.battleInfo.GetPlayers();
  // Fills the part of the stats that is known at the start; BattleManager adds the duration, the
  // winner and the rest when the battle finishes.
  BattleStats& stats = battleManager->GetBattleStats();
  stats.isBotBattle = std::any_of(players.begin(), players.end(), [](const IBattlePlayerInfo* player) {
    return player->GetPlayerType() == PlayerType::AI;
  });
  stats.battleId = configuration.battleInfo.GetBattleId();
  stats.mapId = configuration.battleInfo.GetMapId();
  stats.mainPlayerTeam = configuration.mainPlayerTeam;
  stats.deckConfiguration = configuration.mainPlayerDeckConfiguration;
}

void BattleSimulation::End() {
  if (initializing)
    endRequested = true;
  else if (simulation != nullptr)
    simulation->Destroy();
}

const BattleStats& BattleSimulation::GetBattleStats() const {
  // A reference is returned, so the empty record has to outlive the call.
  static const BattleStats none;
  return battleManager == nullptr ? none : battleManager->GetBattleStats();
}

const BattleResult& BattleSimulation::GetBattleResult() const {
  static const BattleResult none;
  return battleManager == nullptr ? none : battleManager->GetBattleResult();
}

fint BattleSimulation::GetReceivedTime() const {
  return simulation->GetSimulationTime().GetTime() + simulation->GetSubstepDeltaTime();
}

void BattleSimulation::Update(fint deltaTime) {
  if (!Running()) return;
  // Once the battle is finished no more time is granted by commands, so the limit is lifted and
  // the simulation can keep running.
  if (BattleFinished()) maxBattleTime = fint::MaxValue;
  // With 2 seconds granted and 1.95 received, a frame of 0.1 advances by 0.05. If nothing is left,
  // the result is zero or negative and the frame is skipped.
  deltaTime = FMath::Min(deltaTime, maxBattleTime - GetReceivedTime());
  if (deltaTime <= fint::zero) return;
  // A view may end the battle during the update and release this object.
  const std::shared_ptr<Simulation> running = simulation;
  // Taken before the update, because the member may be gone afterwards; the local shared pointer
  // keeps the deck alive.
  Deck& ownDeck = *deck;
  running->Update(deltaTime);
  ownDeck.Update(deltaTime);
}

bool BattleSimulation::ShouldAcceptIncomingCommands() const {
  return Running() && !BattleFinished() && !BattleFinishing();
}

void BattleSimulation::HandleTimeCommand(int timeStep) {
  if (!ShouldAcceptIncomingCommands()) return;
  const fint stepLength = simulation->GetSimulationTime().GetDeltaTime();
  // With steps of 0.05 seconds, step 10 grants 0.55 less fint::step. Without the subtraction,
  // received time could reach 0.55, where step 11 begins.
  maxBattleTime = stepLength * fint::CreateFromInt(timeStep) + stepLength - fint::step;
}

void BattleSimulation::HandlePlayerEventCommand(const BattlePlayerEventData& eventData) {
  if (ShouldAcceptIncomingCommands()) playerEventsHandler->AddEvent(eventData);
}

void BattleSimulation::HandleEndBattleCommand(int timeStep) {
  if (!ShouldAcceptIncomingCommands()) return;
  // Converts the step to seconds: step 300 at 20 steps per second ends the battle at 15.
  ForceEndBattleTime(fint::CreateFromInt(timeStep) / fint::CreateFromInt(simulation->GetStepsPerSecond()));
}

void BattleSimulation::ForceEndBattleTime(fint endTime) {
  if (!Running()) return;
  // A forced end makes ShouldAcceptIncomingCommands false, so no later time command could grant
  // the rest; the battle would stop short of its end.
  maxBattleTime = fint::MaxValue;
  battleManager->SetForceEndTime(endTime);
}

void BattleSimulation::ForceWin(PlayerTeam team) {
  if (!Running()) return;
  const PlayerTeam loser = Player::GetTargetTeam(team, TargetTeamType::OpponentTeam);
  // Held in a separate vector, since a mothership's destruction may change the manager's own list
  // during the loop.
  const std::vector<MothershipUnit*> motherships = worldEntityManager->GetPlayerTeamMotherships(loser);
  for (MothershipUnit* mothership : motherships) mothership->Suicide();
}

FVector2 BattleSimulation::ConvertWorldPositionToDeployUnitsPosition(FVector2 position,
                                                                     const IUnitDefinition* unit) const {
  if (!Running()) return position;
  return battleManager->ConvertWorldPositionToDeployUnitsPosition(position, unit);
}

fint BattleSimulation::GetBattleTimeSpeed() const {
  // The delay is also checked because a command period of zero would be a divisor below.
  if (!ShouldAcceptIncomingCommands() || delayBetweenTimeDispatchInSteps <= 0) return fint::one;
  // With 4 steps between commands at 20 steps per second the period is 0.2. Then 1.5 seconds
  // granted ahead gives a speed of 1.5 / 0.2 = 7.5, 0.5 gives 1.5 / 1.2 = 1.25, and 0.25 stays at
  // 1, because less than one period remains after the tolerance.
  const fint commandPeriod =
      fint::CreateFromFraction(delayBetweenTimeDispatchInSteps, simulation->GetStepsPerSecond());
  const fint granted = maxBattleTime - GetReceivedTime();
  const fint ahead = granted - MaxLagSpikeTolerance;
  if (ahead > fint::one) return granted / commandPeriod;
  if (ahead > commandPeriod) return (fint::one + granted) / (fint::one + commandPeriod);
  return fint::one;
}

namespace {

// A server may ask for any pace, but a phone that cannot keep up with it stands still.
constexpr int MOST_STEPS_PER_SECOND = 120;
constexpr int MOST_HASHES_PER_SECOND = 30;

int GetAdjustedStepsPerSecond(const BattleSimulationConfiguration& configuration) {
  const int stepsPerSecond = configuration.battleInfo.GetStepsPerSecond();
  const fint speedMultiplier = configuration.battleConfiguration.GetBattleSpeedMultiplier();
  // Whole percents keep the pace in integers: 20 steps per second at a multiplier of 1.5 become
  // 2000 / 150 = 13, and at 0.5 they become 40.
  const int percent = (speedMultiplier * fint::hundred).ToInt();
  const auto possible = [](int steps) { return steps >= 1 && steps <= MOST_STEPS_PER_SECOND; };
  // Has to precede the division by percent, which could be zero.
  if (percent < 1)
    throw BattleSimulationException("Invalid battle speed multiplier: " + speedMultiplier.ToString());
  // The server's pace is tested first, which also bounds it before it is multiplied by 100. The
  // adjusted pace can still fail, for instance by rounding down to 0 at a very high multiplier.
  if (!possible(stepsPerSecond) || !possible(stepsPerSecond * 100 / percent)) {
    throw BattleSimulationException("Impossible pace: " + std::to_string(stepsPerSecond) +
                                    " steps per second at a battle speed of " + std::to_string(percent) +
                                    " %");
  }
  return stepsPerSecond * 100 / percent;
}

/// Counted, like the durations, in the server's own steps.
void CheckHashRate(const IBattleInfo& battleInfo) {
  // The wide type keeps the multiplication below from overflowing.
  const std::int64_t steps = battleInfo.GetStepsPerSecond(), between = battleInfo.GetStepsBetweenHashes();
  // At 60 steps per second a hash every 2 steps is just allowed, as 60 is not more than 2 * 30,
  // while one in every step is refused. Zero or less skips the check.
  if (between > 0 && steps > between * MOST_HASHES_PER_SECOND) {
    throw BattleSimulationException("Too many hashes: every " + std::to_string(between) + " of " +
                                    std::to_string(steps) + " steps per second");
  }
}

std::shared_ptr<BattleContextParameters> GetContextParameters(
    const BattleSimulationConfiguration& configuration) {
  auto context = std::make_shared<BattleContextParameters>();
  // These addresses come from references, which gives BattleContext the non-null pointers that its
  // unchecked getters need.
  context->battleConfiguration = &configuration.battleConfiguration;
  context->battleCheatsConfiguration = &configuration.battleCheatsConfiguration;
  context->battleAiConfiguration = &configuration.battleAiConfiguration;
  context->battleDeckConfiguration = &configuration.battleDeckConfiguration;
  context->battleConstants = &configuration.battleConstants;
  context->unitsCatalog = &configuration.unitsCatalog;
  context->cardsCatalog = &configuration.cardsCatalog;
  return context;
}

/// The durations in whole seconds of the server's own steps, whatever the speed multiplier.
std::shared_ptr<BattleManagerParameters> GetDurations(const IBattleInfo& battleInfo) {
  // The integer division drops a part of a second: 3650 steps at 20 per second give 182, not
  // 182.5.
  const auto seconds = [&](int steps) { return fint::CreateFromInt(steps / battleInfo.GetStepsPerSecond()); };
  auto durations = std::make_shared<BattleManagerParameters>();
  durations->battleDuration = seconds(battleInfo.GetDurationInSteps());
  durations->suddenDeathDuration = seconds(battleInfo.GetSuddenDeathDurationInSteps());
  return durations;
}

}  // namespace

SimulationTemplate BattleSimulationTemplateBuilder::Build(
    const BattleSimulationConfiguration& configuration) {
  const IBattleInfo& battleInfo = configuration.battleInfo;
  Deck::CheckSize(configuration.mainPlayerDeckConfiguration);

  auto playerEvents = std::make_shared<BattlePlayerEventsHandlerParameters>();
  playerEvents->listener = configuration.playerEventsHandlerListener;
  auto powerUps = std::make_shared<PowerUpManagerParameters>();
  powerUps->powerUpCreatedListener = configuration.powerUpCreatedListener;
  auto players = std::make_shared<PlayerManagerParameters>();
  auto computerPlayers = std::make_shared<PlayerAIManagerParameters>();
  for (const IBattlePlayerInfo* player : battleInfo.GetPlayers()) {
    const PlayerTeam team = player->GetPlayerTeam();
    // A range check on the raw enum value; None itself passes.
    if (team < PlayerTeam::None || team > PlayerTeam::Team2)
      throw BattleSimulationException("Invalid team of a player: " + std::to_string(static_cast<int>(team)));
    players->players.push_back(
        std::make_shared<Player>(team, player->GetLevel(), configuration.playerListener));
    // A computer player is entered twice: as a player like the others, and here with a deck. All
    // of them draw on the same opponent configuration.
    if (player->GetPlayerType() == PlayerType::AI) {
      computerPlayers->ais.push_back({team, PlayerAI::FillUpDeck(configuration.opponentDeckConfiguration)});
    }
  }

  SimulationTemplate result;
  // Must run before GetDurations, which divides by the server's steps per second and relies on
  // this call to have refused zero.
  result.stepsPerSecond = GetAdjustedStepsPerSecond(configuration);
  CheckHashRate(battleInfo);
  result.stepsBetweenHashes = battleInfo.GetStepsBetweenHashes();
  result.simulationListener = configuration.simulationListener;
  result.AddManager<DeterministicRandom>(
      std::make_shared<DeterministicRandomParameters>(battleInfo.GetSeed()));
  result.AddManager<World>(std::make_shared<WorldParameters>(configuration.worldMap.GetSize()));
  result.AddManager<SimulationBehaviorManager>();
  result.AddManager<BattleContext>(GetContextParameters(configuration));
  // BattleManager uses managers that are added after it, such as TrackManager, and fetches them in
  // OnInitDependencies.
  result.AddManager<BattleManager>(GetDurations(battleInfo));
  result.AddManager<WorldPathFinder>();
  result.AddManager<BattlePlayerEventsHandler>(playerEvents);
  result.AddManager<PowerUpManager>(powerUps);
  result.AddManager<WorldEntityManager>();
  result.AddManager<TrackManager>();
  result.AddManager<FlowFieldManager>();
  result.AddManager<PlayersManager>(players);
  result.AddManager<PlayerAIManager>(computerPlayers);
  return result;
}

}  // namespace GameBattle
