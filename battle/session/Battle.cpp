/*
 * Runs one battle at a time and passes on what happens in it. StartBattle ends the previous
 * battle, finds the screen, gathers what the rules refer to and initializes a simulation with this
 * object as a listener; the simulation's calls then go on to the view, the screen and the event
 * subscribers. The view is looked up for each call, while the screen is remembered from the start
 * of the battle. Either may be absent, so both are tested before use.
 */
#include "battle/session/Battle.h"

#include "battle/rules/map/DefaultWorldMap.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "foundation/simulation/SimulationGantry.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {

namespace {

/// What a simulation refers to without owning it.
struct BattleSurroundings {
  std::shared_ptr<BattleInfoData> battleInfo;
  std::shared_ptr<BattleConfigurationData> rules;
  // A shared reference, so the catalogs live at least as long as this object.
  std::shared_ptr<GameCatalog::Catalogs> catalogs = GameCatalog::Catalogs::Instance().shared_from_this();
  // Must stay below catalogs: members are initialized in the order of their declaration, and this
  // one reads it.
  DefaultWorldMap worldMap{catalogs->GetUnits()};
  SimulationLogGantry log = {};
  SimulationProfilerGantry profiler = {};
};

void ReportBattleStarted(const BattleInfoData& battleInfo) {
  const auto& player = GamePlayer::GameData::GetPlayer();
  // Without a player or analytics the report is skipped, and the battle goes on regardless.
  if (player == nullptr || !GameAnalytics::AnalyticsManager::IsAvailable()) return;
  GameAnalytics::AnalyticsManager::Instance()->BattleStarted(
      *player, BattleConnectionClient::Instance()->GetConnectorType(), battleInfo);
}

}  // namespace

void Battle::StartBattle(std::shared_ptr<BattleInfoData> battleInfoData,
                         const DeckConfiguration& playerDeckConfiguration, PlayerTeam playerTeam,
                         const DeckConfiguration& opponentDeckConfiguration,
                         std::shared_ptr<BattleConfigurationData> battleConfiguration) {
  // Comes before the screen is replaced, so calls that arrive while the old battle ends still
  // reach the old screen.
  EndBattle();
  battleScreen = nullptr;
  if (UIManager::IsReady()) battleScreen = FindActiveScreen<IBattleScreen>();
  const std::shared_ptr<BattleSurroundings> around(
      new BattleSurroundings{battleInfoData, battleConfiguration});
  // The member is set before Init, so code called during Init can already find the battle. The
  // local copy keeps the simulation alive even if such code clears the member.
  const auto battle = battleSimulation = std::make_shared<BattleSimulation>();
  try {
    IBattleView* view = GetBattleSimulationView();
    if (view != nullptr) view->StartBattle();
    // One rules object fills four roles here: battle, AI, deck and cheats configuration.
    battle->Init({.log = around->log,
                  .profiler = around->profiler,
                  .debugConfiguration = {},
                  .battleInfo = *around->battleInfo,
                  .worldMap = around->worldMap,
                  .mainPlayerDeckConfiguration = playerDeckConfiguration,
                  .mainPlayerTeam = playerTeam,
                  .opponentDeckConfiguration = opponentDeckConfiguration,
                  .playerEventsHandlerListener = this,
                  .simulationListener = view,
                  .playerListener = this,
                  .powerUpCreatedListener = this,
                  .unitsCatalog = around->catalogs->GetUnits(),
                  .cardsCatalog = around->catalogs->GetCards(),
                  .battleConfiguration = *around->rules,
                  .battleAiConfiguration = *around->rules,
                  .battleDeckConfiguration = *around->rules,
                  .battleCheatsConfiguration = *around->rules,
                  .battleConstants = GamePlayer::GameData::GetGameConstants()});
  } catch (...) {
    // Init can fail before or after the Simulation object exists. If it exists, it must hold its
    // surroundings even now, since someone may have copied the pointer and keep it beyond this
    // function.
    if (battle->GetSimulation() != nullptr) battle->GetSimulation()->Keep(around);
    battleSimulation = nullptr;
    throw;
  }
  // Hands over a share of the surroundings, which would otherwise be destroyed when this function
  // returns. It follows Init because there may be no Simulation object before that.
  battle->GetSimulation()->Keep(around);
  ReportBattleStarted(*battleInfoData);
}

void Battle::EndBattle() {
  // The copy keeps the simulation alive until End returns, and the member stays set meanwhile for
  // whoever asks during it. With no battle running, nothing happens.
  if (const auto battle = battleSimulation) battle->End();
  battleSimulation = nullptr;
}

bool Battle::IsPlayingAgainstBot() const {
  const auto flow = BattleLogic::Instance();
  if (flow->IsSinglePlayer()) return true;
  if (battleSimulation == nullptr || battleSimulation->GetSimulation() == nullptr) return false;
  // Outside single player the opponent can still be a computer player inside the simulation,
  // recognized by an AI registered for the opponent's team.
  const auto* computerPlayers = battleSimulation->GetSimulation()->GetManager<PlayerAIManager>();
  return computerPlayers != nullptr && computerPlayers->GetAI(flow->GetOpponentPlayerTeam()) != nullptr;
}

void Battle::OnBattleEnded() {
  if (battleSimulation != nullptr)
    onBattleEnded.Raise(*this, BattleEndedEventArgs(battleSimulation->GetBattleResult().winningPlayerTeam));
}

void Battle::OnEffectActivated(Player&, PlayerEffect* effect) {
  if (battleScreen) battleScreen->OnEffectActivated(effect);
}

void Battle::OnEffectDeactivated(Player&, PlayerEffect* effect) {
  if (battleScreen) battleScreen->OnEffectDeactivated(effect);
}

// Subscribers come last, so they find the view and the screen already informed.
void Battle::OnCardActivated(Player& player, ActiveCard& activeCard) {
  if (IBattleView* view = GetBattleSimulationView()) view->CardActivated(player, activeCard);
  if (battleScreen) battleScreen->OnCardActivated(activeCard);
  onCardActivated.Raise(*this, {player, activeCard});
}

void Battle::OnCardDeactivated(Player&, ActiveCard& activeCard) {
  if (battleScreen) battleScreen->OnCardDeactivated(activeCard);
}

// A failed cast raises no event, so subscribers do not learn of it from here.
void Battle::OnCardCastFailed(Player& player, ActiveCard& activeCard, int clientEventId) {
  if (battleScreen) battleScreen->OnCardCastFailed(activeCard);
  if (IBattleView* view = GetBattleSimulationView()) view->CardCastFailed(player, activeCard, clientEventId);
}

void Battle::OnCardCasted(Player& player, ActiveCard& activeCard, int clientEventId) {
  if (IBattleView* view = GetBattleSimulationView()) view->CardCasted(player, activeCard, clientEventId);
  onCardCasted.Raise(*this, {player, activeCard, clientEventId});
}

void Battle::PowerUpCreated(PowerUp& powerUp) {
  if (IBattleView* view = GetBattleSimulationView()) view->PowerUpCreated(powerUp);
}

}  // namespace GameBattle
