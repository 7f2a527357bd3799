/*
 * Runs a chest slot: it derives the slot's state from the chest and the server's time, shows it,
 * and turns clicks into requests. OnUpdate follows the state from frame to frame, and the
 * countdown itself moves an opening chest to open. A click finishes an open chest or shows the
 * info popup, whose action starts the opening or pays to speed it up. The slots share
 * waitingChests: BeginRequest adds the chest and WhenAnswered removes it, so a request needs both,
 * on success and on failure, or its slot stays blocked.
 */
#include "menus/chests/ChestUI.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/scene/Statics.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/sound/SoundManager.h"
#include "menus/chests/ChestIcons.h"
#include "menus/main/MenuUtils.h"
#include "menus/main/Prices.h"
#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "tasks/triggers/TaskTriggersService.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameCatalog::Catalogs;
using GamePlayer::GameData;
using GameServer::Server;

namespace {

std::vector<std::shared_ptr<GamePlayer::ChestData>> waitingChests;  // those with a request in flight

const GamePlayer::ChestsData& GetOwnedChests() { return GameData::GetPlayer()->GetInventory().GetChests(); }

}  // namespace

void ChestUI::Describe(Class<ChestUI>& c) {
  c.Name("Game.UI.ChestUI").Extends<ItemUI>();
  c.Field<&ChestUI::button>("button").Field<&ChestUI::animable>("animable");
  c.Field<&ChestUI::stateAvailable>("stateAvailable").Field<&ChestUI::stateClosed>("stateClosed");
  c.Field<&ChestUI::stateOpening>("stateOpening").Field<&ChestUI::stateOpen>("stateOpen");
  c.Field<&ChestUI::iconContainer>("iconContainer");
  c.Field<&ChestUI::waitingServerContainer>("waitingServerContainer");
  c.Field<&ChestUI::openingTimeText>("openingTimeText").Field<&ChestUI::closedTimeText>("closedTimeText");
  c.Field<&ChestUI::speedupCostText>("speedupCostText").Field<&ChestUI::actionSound>("actionSound");
}

void ChestUI::OnCreate() {
  button->onClick.Add(this, &ChestUI::OnButtonClicked);
  LocalizationManager::Instance()->AddLanguageChangedListener(this, &ChestUI::OnLanguageChanged);
}

void ChestUI::Init(std::shared_ptr<GamePlayer::ChestData> chest, int index, ClickedCallback clicked) {
  slotIndex = index;
  onClicked = std::move(clicked);
  ItemUI::Init(std::move(chest));
}

// --- What the slot shows ---

ChestUI::State ChestUI::GetCurrentState() const {
  // A missing or empty item has no chest state, so Available comes first and the chest's own
  // states follow, shifted by one. Both enums must keep the same order, as must the triggers in
  // ShowState.
  if (!item || item->IsEmpty()) return State::Available;
  return State(int(item->GetChestState(GetServerNow())) + 1);
}

void ChestUI::UpdateState() {
  ShowState(GetCurrentState());
  if (state == State::Opening) UpdateCountdown();
}

void ChestUI::OnUpdate() {
  // An opening chest is watched through its countdown, which switches to Open at zero; the other
  // states are compared with the current one.
  if (state == State::Opening)
    UpdateCountdown();
  else if (state != GetCurrentState())
    UpdateState();
}

void ChestUI::ShowState(State newState) {
  constexpr const char* triggers[] = {"available", "closed", "opening", "open"};
  state = newState;
  // Forgets the time last shown, so that the next UpdateCountdown writes its texts even if the
  // time is the same.
  shownRemainingTime = -1;
  if (waitingServerContainer) waitingServerContainer->SetActive(WaitingServer());
  stateAvailable->SetActive(state == State::Available);
  stateClosed->SetActive(state == State::Closed);
  stateOpening->SetActive(state == State::Opening);
  stateOpen->SetActive(state == State::Open);
  if (animable) animable->SetAnimatorTrigger(triggers[int(state)]);

  if (state != State::Available) return ShowChest();
  // The icon is kept while the chest goes from closed to open, and leaves with it, so that the
  // next chest in this slot gets its own.
  if (chestIcon) Destroy(&chestIcon->GetNode());
  chestIcon = nullptr;
  iconRequested = false;
}

void ChestUI::ShowChest() {
  const auto definition = item->GetDefinition(Catalogs::Instance().GetChests());
  if (!definition) return;
  if (state == State::Closed)
    closedTimeText->SetText(LocalizationUtils::FormatTimeSpan(definition->GetDuration()));
  // The request is remembered even if no icon came of it, so a missing picture is logged once per
  // chest and not at each change of state.
  if (iconContainer && !std::exchange(iconRequested, true))
    chestIcon = CreateChestIcon(*iconContainer, definition);
  if (chestIcon) chestIcon->SetState(item->GetChestState(GetServerNow()));
}

void ChestUI::UpdateCountdown() {
  const std::int64_t now = GetServerNow();
  const int remaining = item->GetRemainingTime(now);
  // This runs every frame, but the texts and the cost are worked out only when the remaining time
  // has changed.
  if (std::exchange(shownRemainingTime, remaining) == remaining) return;
  openingTimeText->SetText(LocalizationUtils::FormatTimeSpan(remaining));
  if (remaining != 0) {
    const int cost = item->GetOpeningSpeedupCostInGems(now, Catalogs::Instance().GetChests());
    speedupCostText->SetText(LocalizationUtils::FormatNumber(cost));
    return;
  }
  TaskTriggersService::Instance().CheckTriggers();
  // The popup was opened for a chest that was still opening, so its offer no longer holds.
  CloseInfoPopup();
  ShowState(State::Open);
}

// --- What the player does ---

bool ChestUI::WaitingServer() const { return std::ranges::count(waitingChests, item) > 0; }

bool ChestUI::CanStartOpening() const {
  // A request in flight for any slot blocks a start, since the owned chests may not show its
  // outcome yet.
  return waitingChests.empty() && GetOwnedChests().CanStartOpeningChest(*item, GetServerNow());
}

void ChestUI::OnButtonClicked() {
  // A chest with a request in flight ignores clicks altogether, and the callback is not told of
  // them either.
  if (WaitingServer()) return;
  if (state == State::Open)
    FinishOpening();
  else if (state != State::Available)
    OpenInfoPopup();
  if (onClicked) onClicked(*this);
}

void ChestUI::OpenInfoPopup() {
  SoundManager::Instance()->PlayUISound(actionSound);
  // The popup's action gets the answer as it was at this moment, and so can tell later what the
  // player was offered.
  const bool canStart = CanStartOpening();
  ChestInfoPopupParameters parameters;
  parameters.chestData = item;
  parameters.planetDefinition = Catalogs::Instance().GetMaps().FindByMapNumber(item->GetMapNumber());
  parameters.state = state;
  parameters.slotIndex = slotIndex;
  parameters.lockedByOther = !canStart;
  parameters.onActionClicked = Bound(this, [this, canStart] { OnInfoPopupAction(canStart); });
  infoPopup = UIManager::Instance()->ShowPopup<ChestInfoPopup>(ChestInfoPopup::POPUP_NAME, parameters);
}

void ChestUI::CloseInfoPopup() {
  // The reference is cleared before the popup closes, so a call that comes back here finds nothing
  // left to close.
  if (const Ref<UIPopup> popup = std::exchange(infoPopup, nullptr)) popup->ClosePopup(UIPopupResult::Close);
}

// The popup may have been open for a while, so the conditions are checked anew. A closed chest
// starts for free if it can; otherwise the action costs gems, for a closed chest that cannot start
// as well as for one already opening.
void ChestUI::OnInfoPopupAction(bool offeredStart) {
  if (WaitingServer()) return;
  if (state == State::Closed && CanStartOpening()) return StartOpening();
  // Another chest has begun to open meanwhile, and the player has not agreed to a price.
  if (offeredStart) return CloseInfoPopup();

  const std::int64_t now = GetServerNow();
  // With no more than the tolerance left, the chest is about to open by itself and no gems are
  // taken.
  const bool worthSpeedingUp = state == State::Opening &&
                               GetOwnedChests().CanSpeedupOpeningChest(*item, now) &&
                               item->GetRemainingTime(now) > LOCK_SPEED_UP_TOLERANCE;
  if (state != State::Closed && !worthSpeedingUp) return;
  const int cost = item->GetOpeningSpeedupCostInGems(now, Catalogs::Instance().GetChests());
  if (Prices::GetGems() >= cost)
    SpeedupOpening();
  else
    Prices::ShowNotEnoughGems();
}

// --- Requests ---

void ChestUI::BeginRequest() {
  SoundManager::Instance()->PlayUISound(actionSound);
  CloseInfoPopup();
  ResetWhenHostEnds([] { waitingChests.clear(); });
  // The chest must be listed before the request goes out, because the answer is what removes it.
  waitingChests.push_back(item);
  if (waitingServerContainer) waitingServerContainer->SetActive(true);
}

template <class F>
auto ChestUI::WhenAnswered(F handler) {
  // The chest is captured as it is now, since the slot may hold another item when the answer
  // comes. It leaves the list before the handler runs: UpdateState asks WaitingServer, and would
  // otherwise leave the waiting mark on.
  return [chest = item, handler = Bound(this, std::move(handler))](const auto&... reply) {
    std::erase(waitingChests, chest);
    handler(reply...);
  };
}

void ChestUI::StartOpening() {
  BeginRequest();
  // Success and failure share one handler, as both need no more than showing the state that the
  // chest now has.
  const auto onReply = WhenAnswered([this](const auto&...) { UpdateState(); });
  Server::Instance()->StartOpeningChest({item, Catalogs::Instance().GetChests()}, onReply, onReply);
}

void ChestUI::FinishOpening() {
  const std::int64_t now = GetServerNow();
  // The same time serves for this check and for the request, so the two cannot disagree about
  // whether the chest is due.
  if (!GetOwnedChests().CanFinishOpeningChest(*item, now)) return;
  BeginRequest();
  const ServerWait wait;
  Server::Instance()->FinishOpeningChest(
      {item, GameData::GetPlayer(), now},
      wait.Then(WhenAnswered([this](const auto& reply) { OnChestOpened(reply.GetRewards()); })),
      wait.Then(WhenAnswered([this](const auto&...) { UpdateState(); })));
}

// The price is not checked here; OnInfoPopupAction compares it with the player's gems before it
// calls.
void ChestUI::SpeedupOpening() {
  BeginRequest();
  const ServerWait wait;
  Server::Instance()->SpeedupOpeningChest(
      {item, Catalogs::Instance().GetChests(), GameData::GetPlayer(), GetServerNow()},
      wait.Then(WhenAnswered([this](const auto& reply) { OnChestOpened(reply.GetRewards()); })),
      wait.Then(WhenAnswered([this](const auto&...) { UpdateState(); })));
}

void ChestUI::OnChestOpened(const GamePlayer::Rewards& rewards) {
  UpdateState();
  ChestRewardPopup::Show(item->GetDefinition(Catalogs::Instance().GetChests()), rewards);
}

void ChestsContainerUI::Describe(Class<ChestsContainerUI>& c) {
  c.Name("Game.UI.ChestsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

void ChestsContainerUI::ShowWithItems(const std::vector<std::shared_ptr<GamePlayer::ChestData>>& chests,
                                      ChestUI::ClickedCallback clicked) {
  // The callback is stored first, so that it is in place while the base class shows the items.
  onClicked = std::move(clicked);
  ItemsContainerFromBlueprintUI::ShowWithItems(chests);
}

}  // namespace Game
