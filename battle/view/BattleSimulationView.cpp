/*
 * Carries a battle on screen from its start to its removal. StartBattle clears what the last
 * battle left and picks the autoplay, SimulationInitialized ties the world and computer-opponent
 * views to the new simulation, and EndBattle takes everything down. In between, OnUpdate advances
 * the simulation first and then lets the time scale, autoplay, card previews and AI view follow
 * its new state. Server commands come in separately and go to the battle, the hash comparison or
 * the screen.
 */
#include "battle/view/BattleSimulationView.h"

#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/Autoplay.h"
#include "battle/view/BattleCamera.h"
#include "battle/view/PlayerAIView.h"
#include "battle/view/deploy/DeployDelayUI.h"
#include "battle/view/deploy/DeployFeedbackManager.h"
#include "battle/view/fx/FxFactory.h"
#include "engine/math/Math.h"
#include "engine/scene/Host.h"
#include "engine/scene/Time.h"
#include "engine/ui/input/Input.h"
#include "foundation/startup/LaunchOptions.h"
#include "model/game/GameData.h"
#include "server/account/Settings.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/widgets/InputUtils.h"
#include "ui/framework/widgets/OnGUIUtils.h"

namespace Game {

namespace {

bool IsLocalPlayer(const Player& player) {
  return player.GetPlayerTeam() == BattleLogic::Instance()->GetPlayerTeam();
}

/// Lets all that is shown keep pace with a simulation that catches up: gently, unless it is far behind.
void FollowBattleSpeed(const BattleSimulation& battle) {
  Time& time = GetTime();
  // A battle against the computer stands still in the background, and its lessons wait with it.
  if (GetHost().Paused() && BattleLogic::Instance()->IsSinglePlayer() && !battle.BattleFinished())
    return time.SetTimeScale(0);
  // A speed above 1.5 is taken over at once, so 3 gives scale 3 in this frame. Lower ones are
  // approached by at most 20 per real second: from 1.0 towards 1.4 a frame of 0.016 s reaches
  // 1.32. The step must use unscaled time, or a scale of 0 after a pause could never rise again.
  const float target = std::clamp(battle.GetBattleTimeSpeed().ToFloat(), 0.0F, 100.0F);
  time.SetTimeScale(target > 1.5F
                        ? target
                        : Math::MoveTowards(time.GetTimeScale(), target, 20 * time.GetUnscaledDeltaTime()));
}

/// Shift with W, L or T ends the battle with a win of the first team, of the second, or on time.
void UpdateEditorCheats(BattleSimulation& battle) {
  const BattleLogic& flow = *BattleLogic::Instance();
  const Input& input = GetInput();
  // The check for a focused input field keeps a capital W, L or T typed as text from ending the
  // battle.
  if (!input.KeyHeld(Key::Shift) || !flow.CheatsEnabled() || flow.GetState() == BattleState::Ended ||
      InputUtils::IsInputFieldFocused())
    return;
  if (input.KeyPressed(Key{'w'}))
    battle.ForceWin(PlayerTeam::Team1);
  else if (input.KeyPressed(Key{'l'}))
    battle.ForceWin(PlayerTeam::Team2);
  else if (input.KeyPressed(Key{'t'}))
    battle.ForceEndBattleTime(battle.GetBattleTime());
}

}  // namespace

// The dummy is there from the beginning, so UpdateBattle can call the autoplay without a null
// check.
BattleSimulationView::BattleSimulationView()
    : autoplayLogic(std::make_unique<AutoplayDummy>()),
      deployFeedbackManager(std::make_unique<DeployFeedbackManager>()) {}

// Defined here because the header only forward-declares the types held by unique_ptr, and deleting
// them needs their full definitions.
BattleSimulationView::~BattleSimulationView() = default;

void BattleSimulationView::Describe(Class<BattleSimulationView>& c) {
  c.Name("Game.View.BattleSimulationView").Extends<Component>();
  c.Field<&BattleSimulationView::worldView>("worldView");
}

// --- Start and end ---

void BattleSimulationView::StartBattle() {
  hashes = {};
  deployFeedbackManager->Clear();
  BattleCamera::Instance()->Init();
  // Autoplay sends its cards to a battle server, so it is used only with the multiplayer
  // connector; it also shares ownership of the simulation.
  if (BattleLogic::Instance()->AutoPlay() &&
      BattleConnectionClient::Instance()->GetConnectorType() == BattleConnectionConnectorType::Multiplayer)
    autoplayLogic = std::make_unique<AutoplayMultiplayer>(Battle::Instance().GetBattleSimulation());
  else
    autoplayLogic = std::make_unique<AutoplayDummy>();
}

void BattleSimulationView::SimulationInitialized() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  const Simulation& simulation =
      *battle->GetSimulation();  // the battle itself does not know its managers yet
  worldView->Init(*simulation.GetManager<World>());
  // Dropped first, so that a battle without a computer opponent does not keep the AI view of an
  // earlier one.
  aiView = nullptr;
  if (!Battle::Instance().IsPlayingAgainstBot()) return;
  const auto* computers = simulation.GetManager<PlayerAIManager>();
  if (const PlayerAI* ai =
          computers ? computers->GetAI(BattleLogic::Instance()->GetOpponentPlayerTeam()) : nullptr)
    aiView = std::make_unique<PlayerAIView>(*ai, battle);
}

void BattleSimulationView::EndBattle() {
  // The camera is asked, not the facade: that drops a battle which the rules refuse, whatever was made for
  // it.
  if (!BattleCamera::Instance()->Initialized()) return;
  Battle::Instance().EndBattle();
  deployFeedbackManager->Clear();
  worldView->Clear();
  if (aiView) aiView->EndBattle();
  aiView = nullptr;
  // Replacing the autoplay also releases the shared pointer to the simulation that a multiplayer
  // one holds.
  autoplayLogic = std::make_unique<AutoplayDummy>();
  DestroyAllViews();
  // Clears the mark tested at the top, so a second call returns early.
  BattleCamera::Instance()->Stop();
  FxFactory::Instance()->DestroyAllFxs();
}

void BattleSimulationView::Destroy() { aiView = nullptr; }

// --- Frames ---

void BattleSimulationView::OnUpdate() {
  // This copy of the shared pointer keeps the simulation alive through the frame, even if a
  // listener ends the battle during the update.
  const auto battle = Battle::Instance().GetBattleSimulation();
  if (battle == nullptr) return;
  UpdateBattle(*battle);
  if (GetLaunchOptions().dev) UpdateEditorCheats(*battle);
}

void BattleSimulationView::UpdateBattle(BattleSimulation& battle) {
  // The delta is scaled, so the time scale set by FollowBattleSpeed governs the simulation too; at
  // scale 0 it advances by nothing.
  battle.Update(fint::CreateFromFloat_Warning(GetTime().GetDeltaTime()));
  // Comparing the pointers, not just testing for null, also catches a new battle that has taken
  // the place of this one.
  if (Battle::Instance().GetBattleSimulation().get() != &battle) return;  // a listener has ended it
  FollowBattleSpeed(battle);
  autoplayLogic->UpdateAutoplay();
  deployFeedbackManager->Update();
  if (aiView) aiView->Update();
}

void BattleSimulationView::OnPanel(Panels&) {
  if (!GameSettings::Settings::debugSettings.drawDebugHud || !Battle::Instance().GetBattleSimulation())
    return;
  const BattleConnectionClient& client = *BattleConnectionClient::Instance();
  if (!client.Connected()) return;
  // Latency is in seconds and the cast cuts off the fraction: 0.0457 shows as 45 ms.
  OnGUIUtils::DrawLabel("\nPing: " + std::to_string(static_cast<int>(client.GetLatency() * 1000)) + " ms",
                        Color{0, 1, 0, 1}, Alignment::LowerRight);
}

// --- Commands and hashes ---

void BattleSimulationView::OnBattleCommandReceived(const BattleCommand& command) {
  const auto battle = Battle::Instance().GetBattleSimulation();
  // Commands that arrive when no battle exists are dropped.
  if (battle == nullptr) return;
  if (command.type == BattleCommandType::EndBattle) {
    battle->HandleEndBattleCommand(command.timeStep);
  } else if (command.type == BattleCommandType::Time) {
    battle->HandleTimeCommand(command.timeStep);
  } else if (const auto* playerEvent = command.As<BattleCommandPlayerEvent>()) {
    // An event that cannot be read yields nothing and is skipped.
    if (const auto event = playerEvent->ReadEvent()) battle->HandlePlayerEventCommand(*event);
  } else if (const auto* hash = command.As<BattleCommandSimulationHash>()) {
    // Either side's hash for a step may come first, so a mismatch can surface here or in
    // SimulationHashStored.
    ReportMismatch(hashes.AddReceived(hash->step, hash->hash));
  } else if (const auto* message = command.As<BattleCommandMessage>()) {
    ShowMessage(*message);
  }
}

void BattleSimulationView::ShowMessage(const BattleCommandMessage& message) const {
  const BattleLogic& flow = *BattleLogic::Instance();
  const auto& player = GamePlayer::GameData::GetPlayer();
  // Only the user's own messages are counted in analytics, and only with a player loaded; the
  // screen below shows those of both teams.
  if (message.playerTeam == flow.GetPlayerTeam() && player != nullptr)
    GameAnalytics::AnalyticsManager::IfAvailable([&](GameAnalytics::AnalyticsManager& analytics) {
      analytics.BattlePlayerReaction(*player, message.playerTeam,
                                     BattleConnectionClient::Instance()->GetConnectorType(),
                                     *flow.GetBattleInfo(), message.messageId);
    });
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen())
    screen->ShowBattleMessage(message.playerTeam, message.messageId);
}

void BattleSimulationView::SimulationHashStored(int step, const std::string& hash,
                                                const std::string& objectsDescription) {
  ReportMismatch(hashes.AddOwn(step, hash, objectsDescription));
  // Sent even after a mismatch, so that the other side can make the comparison as well.
  BattleConnectionClient::Instance()->SendSimulationHash(step, hash);
}

void BattleSimulationView::ReportMismatch(const std::optional<std::string>& report) const {
  if (!report) return;
  GetLog().Error(*report);
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen()) screen->ShowSimulationError(*report);
}

// --- Cards ---

void BattleSimulationView::CardActivated(Player& player, ActiveCard& activeCard) {
  IBattleScreen* screen = Battle::Instance().GetBattleScreen();
  if (screen != nullptr && IsLocalPlayer(player)) screen->ShowDeployCost(player, activeCard);
}

void BattleSimulationView::CardCastFailed(Player& player, ActiveCard&, int clientEventId) {
  // Event ids are counted by each client, so an opponent's id may equal one of ours; without the
  // team check it could remove the wrong preview.
  if (IsLocalPlayer(player)) deployFeedbackManager->RemoveFeedback(clientEventId);
}

void BattleSimulationView::CardCasted(Player& player, ActiveCard& activeCard, int clientEventId) {
  // Cards that spawn units get one delay display at the target, tied to the first unit however
  // many there are, and this holds for both teams. Other cards, or a spawn without units, get
  // none.
  if (const auto* card = dynamic_cast<const CardSpawnUnit*>(&activeCard.GetCard())) {
    const std::vector<Unit*>& units = card->GetSpawnedUnits();
    if (!units.empty())
      DeployDelayUI::Create(WorldView::ToVector3(activeCard.GetTargetPosition()), units.front());
  }
  if (IsLocalPlayer(player)) deployFeedbackManager->RemoveFeedback(clientEventId);
}

}  // namespace Game
