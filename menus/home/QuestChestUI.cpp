/*
 * Shows the active quest as a chest in one of three states, claimable, running or waiting, and
 * fetches the next quest when one is due. About once a second Refresh takes a Status snapshot,
 * draws it and, if needed, calls RequestNewQuest, whose reply refreshes the widget again. One flag
 * for the whole file keeps requests from overlapping, even between widgets. A tap first raises
 * onOpenClicked for the owner, then toggles the tooltip of a running quest.
 */
#include "menus/home/QuestChestUI.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/scene/Statics.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/utils/DateTimeHelper.h"
#include "menus/chests/ChestIcons.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/interactables/ClickEventListener.h"

namespace Game {

using GameCatalog::Catalogs;
using GamePlayer::ChestState;
using GamePlayer::GameData;

namespace {

bool refreshingActiveQuest = false;  // a request is in flight, perhaps from the widget of a former screen

/// A clock on the last day, and days and hours before.
std::string FormatCountdown(int seconds) {
  // The boundary belongs to the long form: 86,399 seconds are shown as a clock, 86,400 as a time
  // span.
  constexpr int DAY = 86'400;
  return seconds < DAY ? DateTimeHelper::FormatClock(float(seconds), false, false)
                       : LocalizationUtils::FormatTimeSpan(seconds);
}

}  // namespace

// A snapshot of the quest, taken anew for each refresh or tap so that all decisions in it rest on
// the same values. The members are initialised in the order of their declaration, and the later
// ones use player, catalog and quest, so they must stay below those.
struct QuestChestUI::Status {
  const GamePlayer::PlayerData& player = *GameData::GetPlayer();
  const GameCatalog::QuestsCatalog& catalog = Catalogs::Instance().GetQuests();
  std::shared_ptr<GameQuest::QuestData> quest = player.GetQuests().GetActiveQuest();
  int remainingSeconds = quest->GetRemainingSeconds(GetServerNow());
  bool completed = quest->IsValid() && quest->IsCompleted(catalog, player);

  bool Claimable() const { return completed && !quest->Claimed(); }
  // Completed rules this out and Claimable demands it, so the two can never hold together.
  bool Running() const { return quest->IsValid() && !completed && remainingSeconds > 0; }
  bool NewQuestDue() const {
    // A player without a valid quest gets one only after the last tutorial step. A reward not yet
    // claimed holds the next quest back, even when the time is up.
    return (quest->IsValid() || TutorialFinished()) && remainingSeconds == 0 && !Claimable();
  }
  bool TutorialFinished() const {
    return std::ranges::count(player.GetTutorialProgress().GetFinishedTutorials(),
                              GameData::GetGameConstants().GetLastTutorialStepId()) > 0;
  }
};

void QuestChestUI::Describe(Class<QuestChestUI>& c) {
  using Self = QuestChestUI;
  c.Name("Game.UI.QuestChestUI").Extends<Component>().Field<&Self::button>("button");
  c.Field<&Self::completedState>("completedState").Field<&Self::inProgressState>("inProgressState");
  c.Field<&Self::remainingQuestTimeText>("remainingQuestTimeText");
  c.Field<&Self::questProgressText>("questProgressText").Field<&Self::questProgressBar>("questProgressBar");
  c.Field<&Self::waitingNextState>("waitingNextState")
      .Field<&Self::nextQuestInTimeText>("nextQuestInTimeText");
  c.Field<&Self::iconContainer>("iconContainer").Field<&Self::tooltipTarget>("tooltipTarget");
}

void QuestChestUI::OnCreate() {
  // The button is optional; without it the widget still shows the quest but takes no taps.
  if (button) {
    const Ref<ClickEventListener> listener = button->GetNode().AddComponent<ClickEventListener>();
    listener->tapAndHoldThreshold = 0;
    listener->onPointerClick.Add(this, [this](PointerEvent&) { OnClicked(); });
  }
  const auto closeTooltip = Bound(this, [this](auto&&...) { CloseQuestTooltip(); });
  // Any screen or popup that opens takes the tooltip away, as it would otherwise stay on top of
  // something it does not belong to.
  screenShown = UIManager::Instance()->onShowScreen.Subscribe(closeTooltip);
  popupShown = UIManager::Instance()->onShowPopup.Subscribe(closeTooltip);
}

void QuestChestUI::OnUpdate() {
  // Unscaled time keeps the countdown going when the game's time is slowed or paused. Refresh
  // moves the deadline on by a second, so a call from elsewhere also puts off the next automatic
  // one.
  if (GetTime().GetUnscaledTime() > nextRefreshTime) Refresh();
}

void QuestChestUI::OnClicked() {
  // Raised before the status is read, so whatever the owner's handler changes at once is taken
  // into account below.
  onOpenClicked.Raise();
  if (questTooltip) return CloseQuestTooltip();
  const Status status;
  const auto definition = status.quest->GetDefinition(status.catalog);
  if (definition && status.Running() && !status.quest->Claimed())
    questTooltip = QuestTooltip::Create(tooltipTarget->GetPosition(), definition);
}

void QuestChestUI::CloseQuestTooltip() {
  // The member is emptied before the tooltip closes, so a nested call finds nothing left to close.
  if (const Ref<QuestTooltip> tooltip = std::exchange(questTooltip, nullptr)) tooltip->CloseTooltip();
}

void QuestChestUI::Refresh() {
  nextRefreshTime = GetTime().GetUnscaledTime() + 1;
  const Status status;
  // Tried again at each refresh until there is an icon, and then left alone.
  if (!chestIcon) CreateIcon(*status.quest);
  Show(status);
  RefreshQuestLabels(GetNode(), status.quest->GetId(), status.quest->GetTargetAmount(status.catalog));
  if (status.NewQuestDue()) RequestNewQuest();
}

// Prefers the chest named by the quest's definition and falls back to the one in the game
// constants, for a quest without a definition or with an unknown chest. The definition is
// remembered, so the same one is not built twice; if neither chest is found, no icon is made.
void QuestChestUI::CreateIcon(const GameQuest::QuestData& quest) {
  const GameCatalog::ChestsCatalog& chests = Catalogs::Instance().GetChests();
  const auto questDefinition = quest.GetDefinition(Catalogs::Instance().GetQuests());
  auto definition = questDefinition ? chests.FindById(questDefinition->GetChestId()) : nullptr;
  if (!definition) definition = chests.FindById(GameData::GetGameConstants().GetQuestChestId());
  if (std::exchange(lastChestDefinition, definition) != definition && definition)
    chestIcon = CreateChestIcon(*iconContainer, definition);
}

void QuestChestUI::Show(const Status& status) {
  const std::string countdown = FormatCountdown(status.remainingSeconds);
  completedState->SetActive(status.Claimable());
  inProgressState->SetActive(status.Running());
  // The remaining case, so exactly one of the three states is active.
  waitingNextState->SetActive(!status.Claimable() && !status.Running());

  if (status.Claimable()) {
    if (chestIcon) chestIcon->SetState(ChestState::Opened);
  } else if (status.Running()) {
    const int progress = status.quest->GetProgressAmount(status.catalog, status.player);
    const int target = status.quest->GetTargetAmount(status.catalog);
    remainingQuestTimeText->SetText(countdown);
    questProgressText->SetText(std::to_string(progress) + "/" + std::to_string(target));
    // A target of 0 gives an empty bar instead of a division by zero. With 3 of 12 done the text
    // reads 3/12 and the bar stands at 0.25.
    questProgressBar->SetValue(target > 0 ? float(progress) / float(target) : 0);
    if (chestIcon) chestIcon->SetState(progress > 0 ? ChestState::Opening : ChestState::Closed);
  } else {
    nextQuestInTimeText->SetText(countdown);
    if (chestIcon) chestIcon->SetDisabled();
  }
}

void QuestChestUI::RequestNewQuest() {
  // The pause between requests keeps a server whose quests have expired already from being flooded.
  const double time = GetTime().GetUnscaledTime();
  // The flag is shared by all widgets, while the pause is counted for each widget by itself. A
  // widget about to be destroyed starts nothing.
  if (refreshingActiveQuest || time < nextRequestTime || GetNode().MarkedForDestruction()) return;
  // If the host ends before the reply arrives, the flag would stay set and block requests under
  // the next host.
  ResetWhenHostEnds([] { refreshingActiveQuest = false; });
  refreshingActiveQuest = true;
  nextRequestTime = time + 1;

  // The reply may come after the widget is gone, so the callback holds a reference that it can
  // test, not a bare this.
  const Ref<QuestChestUI> widget = this;
  const auto onSuccess = [widget](const GameQuest::RefreshActiveQuestActionResponse& reply) {
    // Cleared before the refresh at the end, which may itself find that another quest is due; the
    // pause still applies then.
    refreshingActiveQuest = false;
    GameData::GetConnectionStats().ResetQuestRefreshErrors();
    const GameQuest::QuestData& quest = *reply.GetNewQuest();
    GameAnalytics::AnalyticsManager::IfAvailable([&](GameAnalytics::AnalyticsManager& analytics) {
      analytics.QuestStarted(quest.GetId(), quest.GetRemainingSeconds(GetServerNow()));
    });
    if (widget) widget->Refresh();
  };
  const auto onError = [](AsyncActionErrorType type, const std::string& /*message*/) {
    refreshingActiveQuest = false;
    // A cancelled request is no sign of a bad connection, so it is left out of the error count.
    // The flag is cleared either way, and a later refresh tries again.
    if (type != AsyncActionErrorType::UserCancel)
      GameData::GetConnectionStats().IncrementQuestRefreshErrors();
  };
  GameServer::Server::Instance()->RefreshActiveQuest(
      GameQuest::RefreshActiveQuestActionParameter(GameData::GetPlayer()), onSuccess, onError);
}

}  // namespace Game
