#pragma once

// The screen that lies over the battlefield from a battle's intro to its end. The battle flow opens it and
// calls InitFromBattle once the simulation is built; the battle view, which knows it as IBattleScreen,
// reports to it what is to be shown. Others find it with FindActiveScreen<BattleScreen>(), and skip their
// call when there is none.

#include <memory>
#include <optional>

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/session/IBattleScreen.h"
#include "engine/registry/Value.h"
#include "engine/scene/Time.h"
#include "engine/ui/text/Text.h"
#include "model/battle/BattleMessageType.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIMessage.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/UIScreen.h"

namespace GameBattle {
class BattleSimulation;
struct BattleCommandMessage;
}  // namespace GameBattle

namespace Game {

class BattleClockUI;
class BattleDeckUI;
class BattleGesturesUI;
class BattleIntroPopup;
class CaptainReaction;
class HideableUIElement;
class ReactionsSelector;
class WorldEntitiesContainerUI;

class BattleScreen : public UIScreen, public GameBattle::IBattleScreen {
public:
  static constexpr const char* SCREEN_NAME = "BattleScreen";
  /// A network battle is cancelled after the application has been in the background for this long.
  static constexpr std::chrono::seconds AutoRestartAfterSecondsInBackground{30};

  static void Describe(Class<BattleScreen>& c);

  /// Binds the screen to the facade's running battle and starts the intro.
  void InitFromBattle();
  /// Puts every card back into the hand, which no longer reacts to the pointer, and withdraws the question
  /// whether to leave the battle.
  void StopAcceptingInput();

  /// Writes the simulation's scores to the labels; one that has changed pulses. A ship does not count while
  /// its icon flies.
  void UpdateScores();
  /// Sends an icon from a destroyed main ship to the score, and shakes the camera and the device.
  void MainShipDestroyed(const GameBattle::Unit& victim, Vector3 position) override;
  void AddWorldEntityUI(const GameBattle::WorldEntity& entity) override;
  void RemoveWorldEntityUI(const GameBattle::WorldEntity& entity) override;
  void ShowDeployCost(const GameBattle::Player& player, const GameBattle::ActiveCard& activeCard) override;
  /// Shows the report of a hash mismatch until the player hides it.
  void ShowSimulationError(std::string report) override;
  void PlaceWidget(Transform& widget, Vector3 position) override;
  const GameBattle::Card* GetSelectedCard() const override;
  GameBattle::PlayerTeam GetSelectedCardTeam() const override;

  /// Shows a short rising text in place of the last one. It stands in the middle of the display, where no
  /// finger covers it, whatever the position.
  void ShowFloatingMessage(std::string messageId, Vector2 position, NamedValues replaceObj = {});
  /// Opens a template of UI/Messages on this screen. None, with an error in the log, when it is missing.
  Ref<UIMessage> ShowMessage(const std::string& name, const UIMessageParameters& parameters = {});
  /// The same, with a callback for when the message has closed.
  Ref<UIMessage> ShowMessage(const std::string& name, UIMessageParameters& parameters,
                             UIMessage::OnMessageClosedDelegate messageClosedCallback);
  Ref<UIMessage> ShowMessage(const std::string& name,
                             UIMessage::OnMessageClosedDelegate messageClosedCallback);
  /// Shows a reaction in the bubble of a team's captain. Unknown teams and reactions are not shown.
  void ShowBattleMessage(GameBattle::PlayerTeam team, GameBattle::BattleMessageType type) override;
  void ShowBattleMessage(const GameBattle::BattleCommandMessage& command);

  /// The world position on this screen's canvas that covers a point of the battlefield.
  Vector3 GetUIPositionFromWorldPosition(Vector3 worldPosition) const;

  void OnUpdate() override;
  void OnPaused(bool paused) override;

  Ref<BattleDeckUI> deckUI;
  Ref<BattleGesturesUI> battleGesturesUI;
  Ref<WorldEntitiesContainerUI> entitiesContainerUI;
  Ref<HideableUIElement> topBarContainer, deckBarContainer;  // only scripts move them
  Ref<RectTransform> uiFXsContainer;                         // the parent of what marks a place on the field
  Ref<Transform> topUIContainer;                             // the parent of the flying score icons
  Ref<Text> playerScoreText, opponentScoreText;

protected:
  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;
  void OnClose() override;

private:
  static bool ShowExitButton();
  static bool ShowReactionsSelector();
  static void OnBattleIntroCompleted();
  /// False before InitFromBattle, and once the facade has dropped the battle.
  bool IsBattleRunning() const;
  void ShowPlayers();
  void StartIntro();
  void UpdateIntro();
  void ConfirmExit();
  void OnReturnFromBackground() const;

  Ref<BattleClockUI> clock;
  Ref<RectTransform> messagesContainer;
  Ref<Button> exitBattleButton;
  std::string exitMessageId = "TID_return_main_menu";  // tells where leaving the battle leads
  Ref<ReactionsSelector> reactionsSelector;            // optional
  Ref<SceneNode> playerInfoContainer, opponentInfoContainer;
  Ref<Text> playerNameText, playerRankText, opponentNameText, opponentRankText;
  Ref<CaptainReaction> playerReaction, opponentReaction;
  Ref<SceneNode> simulationErrorContainer;
  Ref<Text> simulationErrorText;
  Ref<Button> hideSimulationErrorButton;

  std::shared_ptr<GameBattle::BattleSimulation> battle;
  int playerScore = 0, opponentScore = 0;  // as the labels show them
  bool matchOverShown = false;
  Ref<BattleIntroPopup> battleIntroPopup;  // until it starts to leave
  Ref<UIPopup> exitPopup;
  std::optional<Time::Moment> pauseStartDate;
};

}  // namespace Game
