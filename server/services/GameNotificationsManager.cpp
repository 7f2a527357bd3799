/*
 * Turns the player's present data into local reminders. Each rule is a plain function that takes
 * the player and the server time and returns the notifications that apply, possibly none. A small
 * provider class wraps a rule so that the base manager can ask it, and GetProviders builds one
 * provider per rule. Rules work in seconds from now, which BuildNotification converts into a
 * moment. A player must exist by the time a provider is asked.
 */
#include "server/services/GameNotificationsManager.h"

#include <nlohmann/json.hpp>

#include "base/Strings.h"
#include "foundation/localization/GameLocalizationManager.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"

namespace GameLocalNotifications {

using namespace Solvane;
using GamePlayer::GameData;
using GamePlayer::PlayerData;

namespace {

using Notifications = std::vector<LocalNotification>;

constexpr int RemindInSeconds = 300;
constexpr int SecondsInOneDay = 86400;
// 2 * 86400 = 172800 seconds.
constexpr int ComeBackToPlayInSeconds = 2 * SecondsInOneDay;

/// A notification with the texts NAME_title and NAME_text. The title may name a chest.
LocalNotification BuildNotification(const std::string& name, int seconds, const std::string& chestName = "") {
  const Game::GameLocalizationManager& texts = *Game::GameLocalizationManager::Instance();
  // Trimming removes the outer space that an empty chest name can leave in the title.
  const std::string title(Trim(texts.GetText(name + "_title", {chestName})));
  const std::string message = texts.GetText(name + "_text");
  // Only the delay carries over from server time: with 90 seconds left, the reminder is due 90
  // seconds after GetTime's present moment, even if the two clocks differ.
  return {title, message,       message, "", "", GetTime().GetNow() + std::chrono::seconds(seconds),
          0,     Json::object()};
}

LocalNotification BuildChestNotification(const std::string& chestType, int seconds) {
  const LocalizationManager& texts = *LocalizationManager::Instance();
  // A chest type that the catalog lacks gets the general courier text instead of a name looked up
  // by its id.
  const bool known = GameCatalog::Catalogs::Instance().GetChests().FindById(chestType) != nullptr;
  return BuildNotification("TID_noti_receive_courier", seconds,
                           known ? texts.GetText("TTID_chest_name", NamedValues{{"chestId", chestType}})
                                 : texts.GetText("TID_courier"));
}

// The providers. `now` is server time.

Notifications ChestUnlocked(const PlayerData& player, std::int64_t now) {
  // The free chest and each chest being opened give separate reminders, so this rule can return
  // several.
  Notifications notifications;
  // Zero or less means that there is nothing left to wait for, hence no reminder.
  if (const int seconds = player.GetFreeChest().GetSecondsToNextFreeChest(now); seconds > 0)
    notifications.push_back(BuildChestNotification(GameData::GetGameConstants().GetFreeChestId(), seconds));
  for (const auto& chest : player.GetInventory().GetChests().GetChests())
    if (chest->IsOpening(now))
      notifications.push_back(BuildChestNotification(chest->GetChestType(), chest->GetRemainingTime(now)));
  return notifications;
}

Notifications YouForgotToUnlockChest(const PlayerData& player, std::int64_t /*now*/) {
  const GamePlayer::ChestsData& chests = player.GetInventory().GetChests();
  // Reminds only when there are chests and none counts as not closed: three chests with a count of
  // 0 give a reminder, with a count of 1 none.
  if (chests.GetAmount() == 0 || chests.GetNotClosedChestsCount() > 0) return {};
  return {BuildNotification("TID_noti_wake_up_courier", RemindInSeconds)};
}

Notifications ComeBackToPlay(const PlayerData& /*player*/, std::int64_t /*now*/) {
  // Needs no condition: the two days run from the moment this is called.
  return {BuildNotification("TID_noti_so_quiet", ComeBackToPlayInSeconds)};
}

Notifications NewCardsAvailableInShop(const PlayerData& player, std::int64_t now) {
  const int seconds = player.GetDynamicShop().GetShopCards().GetRemainingTime(now);
  // Offers that have run out still give a reminder, a day ahead: 5400 seconds left stay 5400,
  // while 0 or -20 become 86400.
  return {BuildNotification("TID_noti_new_cards", seconds > 0 ? seconds : SecondsInOneDay)};
}

Notifications NewQuestAvailable(const PlayerData& player, std::int64_t now) {
  // The pointer is dereferenced before the check, so the lack of a quest has to show through
  // IsValid and not as null.
  const GameQuest::QuestData& quest = *player.GetQuests().GetActiveQuest();
  if (!quest.IsValid()) return {};
  const int seconds = quest.GetRemainingSeconds(now);
  return {BuildNotification("TID_noti_new_quest", seconds > 0 ? seconds : SecondsInOneDay)};
}

/// Asks one of the functions above about the session's player.
class PlayerNotificationProvider final : public ILocalNotificationProvider {
public:
  using Rule = Notifications (*)(const PlayerData&, std::int64_t now);

  explicit PlayerNotificationProvider(Rule function) : rule(function) {}

  Notifications GetNotifications() override {
    // Player and server time are fetched on each call, so a provider holds no stale data.
    return rule(*GameData::GetPlayer(), GameServer::Server::Instance()->GetServerTime().GetNow());
  }

private:
  Rule rule;
};

}  // namespace

void GameNotificationsManager::Describe(Class<GameNotificationsManager>& c) {
  c.Name("GameLocalNotifications.GameNotificationsManager").Extends<NotificationsManager>();
}

void GameNotificationsManager::ScheduleNotifications(Moment fromDate) {
  // The rules dereference the player, so this check has to come before the base class asks the
  // providers.
  if (GameData::GetPlayer() == nullptr)
    return GetLog().Info("No local notifications scheduled (player not initialized)");
  NotificationsManager::ScheduleNotifications(fromDate);
}

std::vector<std::unique_ptr<ILocalNotificationProvider>> GameNotificationsManager::GetProviders() {
  std::vector<std::unique_ptr<ILocalNotificationProvider>> list;
  // A new rule is added to this list. The loop deduces one function pointer type for the whole
  // list, so every rule needs the same signature, even where it ignores a parameter.
  for (const auto rule :
       {ChestUnlocked, YouForgotToUnlockChest, ComeBackToPlay, NewCardsAvailableInShop, NewQuestAvailable})
    list.push_back(std::make_unique<PlayerNotificationProvider>(rule));
  return list;
}

}  // namespace GameLocalNotifications
