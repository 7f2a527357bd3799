/*
 * Runs the battle's screen from the intro to the match-over message. InitFromBattle takes the
 * simulation from the Battle facade and starts the intro, whose end tells the facade that the
 * battle has begun. From then on OnUpdate drives the clock and the intro until the simulation has
 * finished, and then closes the match a single time. Scores are read from the simulation on
 * request, less the ships whose icons are still flying. The screen keeps its pointer to the
 * simulation after the facade has dropped it, so several methods ask IsBattleRunning first.
 */
#include "battle/hud/BattleScreen.h"

#include "battle/hud/BattleClockUI.h"
#include "battle/hud/Reactions.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/hud/messages/DestroyMainShipIcon.h"
#include "battle/hud/overlays/WorldEntityUI.h"
#include "battle/hud/popups/BattleIntroPopup.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/BattleCamera.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/BattleUIUtils.h"
#include "battle/view/WorldView.h"
#include "battle/view/deploy/DeployCostUI.h"
#include "battle/view/deploy/DeployFeedbackManager.h"
#include "engine/device/Device.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/input/Input.h"
#include "foundation/startup/LaunchOptions.h"
#include "server/account/Settings.h"
#include "ui/common/popups/FloatingMessage.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIManagerFactory.h"

namespace Game {

using namespace GameBattle;

// The strings are the registered names and need not equal the members, as "TopUIContainer" shows.
// Renaming a member therefore leaves its string as it is.
void BattleScreen::Describe(Class<BattleScreen>& c) {
  using S = BattleScreen;
  c.Name("Game.UI.BattleScreen").Extends<UIScreen>();
  c.Field<&S::deckUI>("deckUI").Field<&S::battleGesturesUI>("battleGesturesUI");
  c.Field<&S::topBarContainer>("topBarContainer").Field<&S::deckBarContainer>("deckBarContainer");
  c.Field<&S::entitiesContainerUI>("entitiesContainerUI").Field<&S::uiFXsContainer>("uiFXsContainer");
  c.Field<&S::messagesContainer>("messagesContainer").Field<&S::topUIContainer>("TopUIContainer");
  c.Field<&S::clock>("clock").Field<&S::exitBattleButton>("exitBattleButton");
  c.Field<&S::exitMessageId>("exitMessageId").Field<&S::reactionsSelector>("reactionsSelector");
  c.Field<&S::playerInfoContainer>("playerInfoContainter").Field<&S::playerReaction>("playerReaction");
  c.Field<&S::playerNameText>("playerNameText").Field<&S::playerRankText>("playerRankText");
  c.Field<&S::playerScoreText>("playerScoreText").Field<&S::opponentScoreText>("opponentScoreText");
  c.Field<&S::opponentInfoContainer>("opponentInfoContainer").Field<&S::opponentReaction>("opponentReaction");
  c.Field<&S::opponentNameText>("opponentNameText").Field<&S::opponentRankText>("opponentRankText");
  c.Field<&S::simulationErrorContainer>("simulationErrorContainer");
  c.Field<&S::simulationErrorText>("simulationErrorText");
  c.Field<&S::hideSimulationErrorButton>("hideSimulationErrorButton");
}

// --- Opening and closing ---

bool BattleScreen::ShowExitButton() { return BattleLogic::Instance()->IsSinglePlayer(); }

// Reactions go to another player, so a single-player battle offers no selector even when its rules
// allow them.
bool BattleScreen::ShowReactionsSelector() {
  return !BattleLogic::Instance()->IsSinglePlayer() && BattleLogic::GetRulesOrDefault()->reactionsEnabled;
}

void BattleScreen::OnAwake() {
  if (reactionsSelector) reactionsSelector->GetNode().SetActive(ShowReactionsSelector());
  exitBattleButton->GetNode().SetActive(ShowExitButton());
  if (ShowExitButton()) exitBattleButton->onClick.Add(this, [this] { ConfirmExit(); });
  hideSimulationErrorButton->onClick.Add(this, [this] { simulationErrorContainer->SetActive(false); });
}

void BattleScreen::OnInit(const UIBaseParameters* parameters) {
  UIScreen::OnInit(parameters);
  if (reactionsSelector && ShowReactionsSelector()) {
    // The team is looked up when a reaction is sent, not when the screen is set up.
    reactionsSelector->Init([](BattleMessageType type) {
      BattleConnectionClient::Instance()->SendMessage(BattleLogic::Instance()->GetPlayerTeam(), type);
    });
  }
  simulationErrorContainer->SetActive(false);
}

void BattleScreen::OnClose() {
  UIScreen::OnClose();
  // The pulse renews itself on completion; stopping it here halts the tween at once rather than at
  // its next turn.
  clock->StopPulse();
}

// --- The course of a battle ---

void BattleScreen::InitFromBattle() {
  battle = Battle::Instance().GetBattleSimulation();
  deckUI->Init(battle);

  // With autoplay nobody plays by hand, so the hand, the gestures and both players' panels
  // disappear.
  const bool manual = !BattleLogic::Instance()->AutoPlay();
  deckUI->GetNode().SetActive(manual);
  battleGesturesUI->GetNode().SetActive(manual);
  playerInfoContainer->SetActive(manual);
  opponentInfoContainer->SetActive(manual);

  ShowPlayers();
  clock->Init(this, battle);
  // Cleared for each battle; otherwise a screen used for a second one would skip its ending.
  matchOverShown = false;
  StartIntro();
}

void BattleScreen::ShowPlayers() {
  const auto logic = BattleLogic::Instance();
  // A player without battle information is shown with rank 0.
  const auto rankOf = [](const auto& player) { return std::to_string(player ? player->GetRank() : 0); };
  playerNameText->SetText(logic->GetPlayerName());
  playerRankText->SetText(rankOf(logic->GetPlayerBattleInfo()));
  opponentNameText->SetText(logic->GetOpponentName());
  opponentRankText->SetText(rankOf(logic->GetOpponentBattleInfo()));

  // The fields and the labels are set to zero together, because UpdateScores writes a label just
  // when its field changes. With no kills it then leaves both at "0" and nothing pulses.
  playerScore = opponentScore = 0;
  playerScoreText->SetText("0");
  opponentScoreText->SetText("0");
  UpdateScores();
}

void BattleScreen::StartIntro() {
  BattleCamera::Instance()->ResetZoom();
  // A positive value is the time left until the battle starts, which leaves room for the intro. At
  // zero or below, for instance when the battle is already under way, the intro is skipped and its
  // completion runs immediately.
  if (battle->GetBattleStartTime() > fint::zero) {
    ScreensFlowManager::Instance().DisableBattleFindingPopup();
    battleIntroPopup = BattleIntroPopup::Show(BattleLogic::Instance()->GetBattleInfo());
  } else {
    ScreensFlowManager::Instance().CloseBattleFindingPopup();
    OnBattleIntroCompleted();
  }
}

void BattleScreen::UpdateIntro() {
  if (!battleIntroPopup) return;
  // The intro starts to leave while the battle is still hideDuration away. If that were 0.5, it
  // would stay at 0.6 and begin to leave at 0.5 or less.
  if (battle->GetBattleStartTime() > fint::CreateFromFloat_Warning(battleIntroPopup->hideDuration)) return;
  // The reference is emptied before the popup leaves, so the following frames do not ask it to
  // leave again.
  std::exchange(battleIntroPopup, nullptr)->HideIntro(OnBattleIntroCompleted);
}

void BattleScreen::OnBattleIntroCompleted() {
  BattleCamera::Instance()->ZoomIn();
  Battle::Instance().OnBattleStarted();
}

void BattleScreen::OnUpdate() {
  if (GetLaunchOptions().dev && GetInput().KeyHeld(Key::Shift) && GetInput().KeyPressed(Key('p'))) {
    // A developer shortcut that imitates a long absence: the pause is dated 31 seconds back, one
    // more than the limit, and the return is then handled as usual.
    pauseStartDate = GetTime().GetNow() - AutoRestartAfterSecondsInBackground - std::chrono::seconds(1);
    OnReturnFromBackground();
  }
  if (!IsBattleRunning()) return;
  if (!battle->BattleFinished()) {
    // The exchange lets this branch through once per battle, although the finished simulation is
    // met again on each later frame.
    clock->Refresh();
    UpdateIntro();
  } else if (!std::exchange(matchOverShown, true)) {
    // Input stops before the feedback is cleared, so a card still being dragged cannot bring it
    // back.
    StopAcceptingInput();
    // What still stands there would peek out from below the next message.
    BattleSimulationView::Instance()->GetDeployFeedbackManager().Clear();
    // A message may run its callback as it closes. Those of the clock check BattleFinished, so
    // they open no follow-up over the match-over message.
    for (const auto& message : messagesContainer->GetNode().GetComponentsBelow<UIMessage>())
      message->CloseMessage();
    UIManager::Instance()->ClearAllMessages();
    ShowMessage("MatchOverMessage");
    // Comes last, after the screen has been cleared and the closing message opened.
    Battle::Instance().OnBattleEnded();
  }
}

bool BattleScreen::IsBattleRunning() const {
  // The null test is needed because two empty pointers would compare equal. Comparing the pointers
  // also tells this battle from a later one that the facade may hold.
  return battle != nullptr && battle == Battle::Instance().GetBattleSimulation();
}

// The question is closed with the result Close, which ConfirmExit's handler ignores, so
// withdrawing it does not cancel the battle.
void BattleScreen::StopAcceptingInput() {
  deckUI->StopAcceptingInput();
  deckUI->ClearSelectedCard();
  // A finger that still holds a card drags it no further.
  for (SceneNode* part : {&deckUI->GetNode(), &battleGesturesUI->GetNode()})
    part->AddComponent<CanvasGroup>()->interactable = false;
  // The battle runs on behind the question, which would otherwise still stand over the menu.
  if (exitPopup) exitPopup->ClosePopup(UIPopupResult::Close);
}

void BattleScreen::OnPaused(bool paused) {
  if (paused)
    pauseStartDate = GetTime().GetNow();
  else
    OnReturnFromBackground();
}

void BattleScreen::OnReturnFromBackground() const {
  // An absence of 29 seconds changes nothing, one of 30 goes on to the checks below. Without a
  // recorded pause there is nothing to measure.
  if (!pauseStartDate || GetTime().GetNow() - *pauseStartDate < AutoRestartAfterSecondsInBackground) return;
  const auto connection = BattleConnectionClient::Instance();
  // Single-player battles survive a long absence, as do those that are not in the state Playing or
  // have already lost their connection.
  if (BattleLogic::Instance()->GetState() == BattleState::Playing && connection->Connected() &&
      connection->GetConnectorType() == BattleConnectionConnectorType::Multiplayer &&
      battle->ShouldAcceptIncomingCommands())  // a battle that has ended keeps its result
    BattleLogic::Instance()->CancelBattle();
}

void BattleScreen::ConfirmExit() {
  // Leaving requires an explicit Yes; No and Close let the battle go on.
  const auto exitOnYes = [](UIPopupResult result) {
    if (result != UIPopupResult::Yes) return;
    BattleLogic::Instance()->SetAutoplay(false);
    BattleLogic::Instance()->CancelBattle();
  };
  // Kept so that StopAcceptingInput can withdraw the question when the battle ends before it is
  // answered.
  exitPopup = MessagePopup::Show("TID_confirmation_pelmora", exitMessageId, {}, OnResult(this, exitOnYes),
                                 MessageButton::YesNo | MessageButton::Close);
}

// --- What happens on the field ---

void BattleScreen::UpdateScores() {
  if (!IsBattleRunning()) return;
  Ref<Tweener> pulse;
  // Gathered once for both labels; FliesTo sorts out which icon belongs to which.
  const auto icons = topUIContainer->GetNode().GetComponentsBelow<DestroyMainShipIcon>();
  const auto update = [&](int& score, Text& label, PlayerTeam team) {
    const auto flying =
        std::ranges::count_if(icons, [&label](const auto& icon) { return icon->FliesTo(label); });
    // With two ships destroyed and one icon still on its way, the label shows 1. A call made after
    // the icon has landed shows 2.
    const int kills = battle->GetManager()->GetKilledMainShips(team) - int(flying);
    // An unchanged score leaves early, so its label is neither rewritten nor made to pulse.
    if (std::exchange(score, kills) == kills) return;
    label.SetText(std::to_string(kills));
    pulse = label.GetNode().GetComponent<Tweener>();
  };
  update(playerScore, *playerScoreText, BattleLogic::Instance()->GetPlayerTeam());
  update(opponentScore, *opponentScoreText, BattleLogic::Instance()->GetOpponentPlayerTeam());
  // Empty when no score has changed, or when the changed label has no Tweener.
  if (!pulse) return;
  // A pulse still running from an earlier score starts over instead of continuing from the middle.
  pulse->ResetToBeginning();
  pulse->PlayForward();
}

void BattleScreen::MainShipDestroyed(const Unit& victim, Vector3 position) {
  // A ship that leaves alive was not destroyed: its battle is being torn down.
  if (!IsBattleRunning() || victim.Alive() || battle->BattleFinished()) return;
  // Cancelling also removes ships while the facade may still hold the battle, so the state is
  // tested as well.
  if (BattleLogic::Instance()->GetState() == BattleState::Canceled) return;
  // While this icon flies, UpdateScores leaves the ship out of the score.
  DestroyMainShipIcon::Create(*this, victim, position);
  // The device vibrates if the player's setting allows it, and not inside the editor. The camera
  // shakes in either case.
  if (GameSettings::Settings::Instance()->Vibration() && !GetDevice().facts.insideEditor)
    GetDevice().Vibrate();
  BattleCamera::Instance()->Shake();
}

void BattleScreen::AddWorldEntityUI(const WorldEntity& entity) { entitiesContainerUI->AddItem(&entity); }

void BattleScreen::RemoveWorldEntityUI(const WorldEntity& entity) {
  entitiesContainerUI->RemoveItem(&entity);
}

void BattleScreen::ShowDeployCost(const Player& player, const ActiveCard& activeCard) {
  const ICardDefinition& card = activeCard.GetDefinition();
  FVector2 position = activeCard.GetTargetPosition();
  // A track card starts at the mothership, unless it spawns a unit.
  if (battle && card.GetCardTarget() == CardTargetType::Track &&
      card.GetCardAction() != CardActionType::SpawnUnit) {
    // Without a mothership the position remains the card's target.
    UnitUtils::GetMothership(*battle, player.GetPlayerTeam())
        .IfPresent([&](const MothershipUnit* mothership) { position = mothership->GetPosition(); });
  }
  DeployCostUI::Create(WorldView::ToVector3(position), card.GetEnergyCost());
}

void BattleScreen::PlaceWidget(Transform& widget, Vector3 position) {
  // A widget may be placed repeatedly, as when it follows something that moves; its parent is set
  // just the first time. This precedes the position, which is meant for a widget already on this
  // canvas.
  if (widget.GetParent() != uiFXsContainer.Get()) widget.SetParent(uiFXsContainer.Get(), false);
  widget.SetPosition(GetUIPositionFromWorldPosition(position));
}

Vector3 BattleScreen::GetUIPositionFromWorldPosition(Vector3 worldPosition) const {
  return BattleUIUtils::GetUIPositionFromWorldPosition(worldPosition, *BattleCamera::Instance()->cam,
                                                       *uiFXsContainer);
}

const Card* BattleScreen::GetSelectedCard() const { return deckUI->GetSelectedCard(); }

PlayerTeam BattleScreen::GetSelectedCardTeam() const { return deckUI->GetSelectedCardTeam(); }

// --- Messages ---

void BattleScreen::ShowSimulationError(std::string report) {
  simulationErrorContainer->SetActive(true);
  simulationErrorText->SetText(std::move(report));
}

void BattleScreen::ShowFloatingMessage(std::string messageId, Vector2 /*position*/, NamedValues replaceObj) {
  // Below the announcements, which stand in the middle.
  FloatingMessage::ShowFloatingMessage("BattleFloatingMessage", std::move(messageId), std::move(replaceObj),
                                       messagesContainer->PointToWorld({0, -240, 0}), true);
}

Ref<UIMessage> BattleScreen::ShowMessage(const std::string& name, const UIMessageParameters& parameters) {
  const Ref<UIMessage> message = UIManagerFactory::Instance()->GetMessageInstance(name);
  // With an unknown name the parameters go unused, so a callback given for the closing does not
  // run either.
  if (!message) return nullptr;
  message->GetTransform().SetParent(&*messagesContainer, false);
  // Its components are enabled once more, now that they stand at their place.
  message->Hide();
  message->Show();
  // Follows Hide and Show, so the message receives its parameters after its components have been
  // enabled for the last time.
  message->Init(parameters);
  return message;
}

Ref<UIMessage> BattleScreen::ShowMessage(const std::string& name, UIMessageParameters& parameters,
                                         UIMessage::OnMessageClosedDelegate messageClosedCallback) {
  // Replaces a callback already present in the caller's object. The object is passed on by
  // reference, so the additional fields of a derived type such as SplitMessageParameters reach the
  // message.
  parameters.messageClosedCallback = std::move(messageClosedCallback);
  return ShowMessage(name, parameters);
}

Ref<UIMessage> BattleScreen::ShowMessage(const std::string& name,
                                         UIMessage::OnMessageClosedDelegate messageClosedCallback) {
  // For messages that need nothing besides the callback.
  UIMessageParameters parameters;
  return ShowMessage(name, parameters, std::move(messageClosedCallback));
}

void BattleScreen::ShowBattleMessage(PlayerTeam team, BattleMessageType type) {
  // Unlike ShowReactionsSelector, this asks for the rule alone, so a reaction can also appear in a
  // single-player battle, where the player has no selector.
  if (!BattleLogic::GetRulesOrDefault()->reactionsEnabled) return;
  if (team == BattleLogic::Instance()->GetPlayerTeam())
    playerReaction->ShowReaction(type);
  else if (team == BattleLogic::Instance()->GetOpponentPlayerTeam())
    opponentReaction->ShowReaction(type);
}

void BattleScreen::ShowBattleMessage(const BattleCommandMessage& command) {
  ShowBattleMessage(command.playerTeam, command.messageId);
}

}  // namespace Game
