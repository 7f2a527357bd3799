// Steps that record the tutorial's progress, and show its dialogs, widgets and home tab.

#include "battle/hud/BattleScreen.h"
#include "battle/hud/overlays/WorldEntityUI.h"
#include "menus/home/MainScreenTabHome.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/StepUtils.h"
#include "scripting/steps/UnitHandle.h"
#include "server/Server.h"
#include "server/analytics/AnalyticsManager.h"
#include "tasks/runtime/TaskManager.h"
#include "ui/common/popups/CharacterDialogPopup.h"

namespace Game {

using GamePlayer::GameData;

namespace {

/// The server client may have begun the reload already, and a reload cancels all requests.
void ReloadAfterTutorialRequest(AsyncActionErrorType /*type*/, const std::string& /*message*/) {
  // A reply can arrive when the game logic is gone, hence IfAvailable. The state check keeps a
  // request that failed because of a reload from starting another one.
  GameLogic::IfAvailable([](GameLogic& game) {
    if (game.GetState() != GameState::Reload) game.Reload();
  });
}

// Records the start locally first and then tells the server. The step does not wait for the reply,
// so the script goes on while the request is under way.
void StartTutorial(SubTask& step) {
  const auto id = step.GetParameterValue<std::string>("id");
  GameData::GetPlayer()->GetTutorialProgress().StartTutorial(id);
  const auto onStarted = [](const auto& /*reply*/) {
    GameData::GetConnectionStats().ResetTutorialStartErrors();
  };
  const auto onError = [](AsyncActionErrorType type, const std::string& message) {
    // A cancelled request says nothing about the connection, so it is not counted. It still goes
    // on to the reload check below.
    if (type != AsyncActionErrorType::UserCancel)
      GameData::GetConnectionStats().IncrementTutorialStartErrors();
    // The error is counted before the reload is asked for. Failures add up in the connection stats
    // until a successful start resets them.
    ReloadAfterTutorialRequest(type, message);
  };
  GameServer::Server::Instance()->StartTutorial(GamePlayer::StartTutorialActionParameter(id), onStarted,
                                                onError);
}

// The local progress ends in any case, and the server hears of it only with "callServer". Success
// needs no reaction, so that callback is null; a failure leads to a reload.
void EndTutorial(SubTask& step) {
  GameData::GetPlayer()->GetTutorialProgress().EndTutorial();
  if (step.TryGetParameterValue<bool>("callServer"))
    GameServer::Server::Instance()->EndTutorial({}, nullptr, ReloadAfterTutorialRequest);
}

/// Counts those of the tutorials in "ids" that the player has finished.
void CountFinishedTutorials(SubTask& step) {
  const auto ids = TaskUtils::SplitNames(step.GetParameterValue<std::string>("ids"));
  const auto& finished = GameData::GetPlayer()->GetTutorialProgress().GetFinishedTutorials();
  // An id that the finished list holds twice still counts once, since the inner count is only
  // compared with zero. With three ids asked for and two of them finished, the step writes 2.
  const auto isFinished = [&finished](const std::string& id) { return std::ranges::count(finished, id) > 0; };
  step.SetParameterValue("count", int(std::ranges::count_if(ids, isFinished)));
}

// Changes only the display on the home tab, not the progress stored with the player. Without that
// tab it does nothing.
void SetTutorialProgress(SubTask& step) {
  const int reached = step.GetParameterValue<int>("step");
  const int total = step.GetParameterValue<int>("totalSteps");
  if (const auto tab = FindMainScreenTab<MainScreenTabHome>())
    tab->tutorialProgress->SetProgress(reached, total);
}

void TrackTutorialAnalytics(SubTask& step) {
  GameAnalytics::TutorialProgressEventData event{step.GetParameterValue<std::string>("eventName")};
  // Asks for presence first, because an absent status differs from false: it leaves the event's
  // status as it was constructed.
  if (step.HasParameterValue("status")) event.eventStatus = step.GetParameterValue<bool>("status");
  GameAnalytics::AnalyticsManager::Instance()->TutorialProgress(*GameData::GetPlayer(), event);
}

/// Closes an element if the running task is cut short, so that no line or hand outlasts its lesson.
void CloseWithBrokenTask(const Ref<UIBase>& element) {
  // Must be called from within a step, as it needs the running task. The callback belongs to the
  // whole task, not to the step, and keeps its own Ref. After a success the element stays open for
  // the script to close; the check on its state avoids closing it twice.
  TaskManager::Instance()->GetRunningTask()->GetStatus()->AddEndCallback([element](AbstractTask& task) {
    if (!task.GetStatus()->Succeeded() && element && element->OpeningOrOpen()) element->Close();
  });
}

void SetTutorialDialogInfo(SubTask& step) {
  const auto popup = step.GetParameterValue("popup").Get<Ref<CharacterDialogPopup>>();
  const auto ids = step.TryGetParameterValue<std::string>("dialogIds");
  const auto parameter = step.TryGetParameterValue<std::string>("param1");
  // With no popup or no dialogs, the popup keeps what it has and is not tied to the task's end.
  if (!popup || ids.empty()) return;
  std::vector<std::string> parameters;
  // An empty parameter is dropped, so the dialogs get either one parameter or none.
  if (!parameter.empty()) parameters.push_back(parameter);
  // Dialog ids are split at '|', unlike the other id lists in these steps, which use the default
  // separator.
  popup->SetDialogs(TaskUtils::SplitNames(ids, '|'), std::move(parameters));
  CloseWithBrokenTask(popup);
}

/// The transform of a unit's overlay on the battle screen, or none.
Ref<Transform> FindUnitOverlay(const UnitHandle& handle) {
  const auto screen = FindActiveScreen<BattleScreen>();
  // Lock yields null once the unit is gone, and otherwise holds it while its overlay is looked up.
  const auto unit = handle.Lock();
  return screen && unit ? TaskUtils::GetTransform(screen->entitiesContainerUI->GetUIItem(unit.get()))
                        : nullptr;
}

// Shows a widget at a place that the script may give as a unit or as some other value, and ties it
// to the running task.
void CreateTutorialWidget(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("name");
  const auto place = step.TryGetParameterValue<Value>("position");
  UITutorialWidgetParameters parameters;
  // A unit is followed through its overlay on the battle screen, so only the target is set. If the
  // overlay is missing, the target is null and the position keeps its default.
  if (const auto* unit = place.As<UnitHandle>()) {
    parameters.target = FindUnitOverlay(*unit);
  } else {
    // Any other value is read both ways, as a point and as a transform.
    parameters.position = TaskUtils::GetVector3(place);
    parameters.target = TaskUtils::GetTransform(place);
  }
  parameters.followTarget = step.TryGetParameterValue<bool>("followTarget");
  const auto widget = UIManager::Instance()->ShowTutorialWidget(name, parameters);
  CloseWithBrokenTask(widget);
  // The output is optional, since a script may have no use for the widget afterwards.
  step.TrySetParameterValue("widget", widget);
}

void CloseTutorialWidget(SubTask& step) {
  const auto widget = step.GetParameterValue("widget").Get<Ref<UITutorialWidget>>();
  // The widget may have been closed already, for example by CloseWithBrokenTask, so its state is
  // checked first.
  if (widget && widget->OpeningOrOpen()) widget->Close();
}

void SetHomeTabTutorialState(SubTask& step) {
  const bool tutorial = step.GetParameterValue<bool>("tutorial");
  const bool animated = step.TryGetParameterValue<bool>("animated");
  const auto tab = FindMainScreenTab<MainScreenTabHome>();
  if (!tab) return;
  // The two groups always move in opposite directions, so calling the step again with "tutorial"
  // false undoes it.
  for (const auto& part : tab->tutorialModeContainers) tutorial ? part->Show(animated) : part->Hide(animated);
  for (const auto& part : tab->defaultModeContainers) tutorial ? part->Hide(animated) : part->Show(animated);
}

// An argument's name stands both here and in its function, so the two must be changed together.
constexpr StepRow TUTORIAL_STEPS[] = {
    {"StartTutorialSubTask", "id!", StartTutorial},
    {"EndTutorialSubTask", "callServer", EndTutorial},
    {"CountFinishedTutorialsSubTask", "ids! count!", CountFinishedTutorials},
    {"SetTutorialProgressSubTask", "step! totalSteps!", SetTutorialProgress},
    {"TrackTutorialAnalyiticsSubTask", "eventName! status", TrackTutorialAnalytics},
    {"SetTutorialDialogInfoSubTask", "popup! dialogIds param1", SetTutorialDialogInfo},
    {"CreateTutorialWidgetSubTask", "name! position followTarget widget", CreateTutorialWidget},
    {"CloseTutorialWidgetSubTask", "widget!", CloseTutorialWidget},
    {"SetHomeTabTutorialStateSubTask", "tutorial! animated", SetHomeTabTutorialState},
};

}  // namespace

void AddTutorialSteps() { AddSteps("Game.Tasks.Tutorial", TUTORIAL_STEPS); }

}  // namespace Game
