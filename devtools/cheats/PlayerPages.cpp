/*
 * Draws the menu pages that show the player's state and change it by sending cheats. Nothing here
 * writes to the player itself: a page reads the current values, and a press sends the wanted value
 * or an id to the server. The lists pair their items with buttons, many of them made by small
 * functions that return a handler, and some buttons carry a condition that the item must meet.
 * Only the card page also updates the local settings, which keep their own record of unlocked
 * cards.
 */
#include "devtools/cheats/PlayerPages.h"

#include "base/NumberText.h"
#include "devtools/cheats/CheatControls.h"
#include "devtools/cheats/ServerCheats.h"
#include "foundation/localization/LocalizationUtils.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"

namespace Game::CheatMenu {

using GameCatalog::Catalogs;
using GamePlayer::MAX_AMOUNT;
using std::to_string;

namespace {

constexpr int HIGHEST_MMR = 9999;
constexpr int SOON = 30;  // seconds
constexpr int SECONDS_PER_DAY = 86400;

// A player must be loaded before a page is drawn, since the pointer is dereferenced here.
GamePlayer::PlayerData& GetCheatingPlayer() { return *GamePlayer::GameData::GetPlayer(); }

}  // namespace

void DrawPlayerAmounts() {
  // The row sends the new total, not the difference: 500 gold raised by 100 goes out as 600. The
  // request is built only when the number has been edited.
  const auto row = [](const char* name, const char* cheatId, int value, int max, std::vector<int> deltas) {
    CheatButton(name, value, 0, max, deltas,
                [&](int edited) { return BuildCheatActionParameter(cheatId, {to_string(edited)}); });
  };
  const GamePlayer::PlayerData& player = GetCheatingPlayer();
  const GamePlayer::PlayerProgressData& progress = player.GetProgress();
  const auto& levels = Catalogs::Instance().GetPlayerLevels();
  row("Gold", "setPlayerGold", player.GetInventory().GetGold().GetAmount(), MAX_AMOUNT, {100, 1000});
  row("Gems", "setPlayerGems", player.GetInventory().GetGems().GetAmount(), MAX_AMOUNT, {1000, 10000});
  // A GetMaxLevel of 50 lets the editor go up to 49.
  row("Level", "setPlayerLevel", progress.GetLevel(), levels.GetMaxLevel() - 1, {1, 5});
  // The upper bound moves with the player's level, as it is the XP that the next level requires.
  row("XP", "setPlayerXp", progress.GetXp(), progress.GetNextLevelRequiredXp(levels), {1, 100});
  row("MMR", "setPlayerMmr", player.GetMMR(), HIGHEST_MMR, {10, 100});
}

void DrawPlayerChests(std::string& selectedChestId, int& selectedChestMapNumber) {
  std::vector<std::string> chestsIds;
  for (const auto& chest : Catalogs::Instance().GetChests().GetEntries()) chestsIds.push_back(chest->GetId());
  // Maps numbered 1, 2 and 5 give 5; with no maps, 0 is the only number left.
  int lastMap = 0;
  for (const auto& map : Catalogs::Instance().GetMaps().GetEntries())
    lastMap = std::max(lastMap, map->GetMapNumber());
  const GamePlayer::ChestsData& chests = GetCheatingPlayer().GetInventory().GetChests();

  // When no chest can be added, the two controls below are disabled. The flag belongs to the
  // shared panels, so it must be true again before the list is drawn, or the buttons that remove
  // and open chests would be disabled too.
  GantryEngine::GetPanels().enabled = chests.CanAddChest();
  // The editor of the map number is drawn after this button, so a press sends the number left by
  // the previous pass.
  selectedChestId = CheatButton("Add Chest", selectedChestId, chestsIds, [&](const std::string& id) {
    return BuildCheatActionParameter("addChest", {id, to_string(selectedChestMapNumber)});
  });
  selectedChestMapNumber = EditNumber(selectedChestMapNumber, "New Chest Map Number", 0, lastMap, {1});
  GantryEngine::GetPanels().enabled = true;

  using Chest = std::shared_ptr<GamePlayer::ChestData>;
  // The returned handler copies `seconds`, as it outlives this call.
  const auto openIn = [](int seconds) {
    return [seconds](const Chest& chest) {
      CallCheat("setChestOpeningTime", {to_string(chest->GetId()), to_string(seconds)});
    };
  };
  // Opening, delaying and closing use one cheat and differ only in the seconds sent: 0, 30 and -1.
  ListItems(chests.GetChests(), &GamePlayer::ChestData::ToString,
            {{"X", [](const Chest& chest) { CallCheat("removeChest", {to_string(chest->GetId())}); }},
             {"Open", openIn(0)},
             {"Open\nin 30s", openIn(SOON)},
             {"Close", openIn(-1)}});
}

void DrawPlayerFreeChests() {
  using GamePlayer::FreeChestData;
  // The same moment serves to read the state and to compute the new one, so the wait for the next
  // chest carries over unchanged when a chest is added or removed.
  const std::int64_t now = GetServerNow();
  const FreeChestData& freeChest = GetCheatingPlayer().GetFreeChest();
  const int available = freeChest.GetAvailableChests(now);
  const int toNext = freeChest.GetSecondsToNextFreeChest(now);
  const int max = GamePlayer::GameData::GetGameConstants().GetMaxFreeChests();
  // The cheat takes neither the count nor the wait, but a last opening time computed from both.
  const auto set = [now](int count, int seconds) {
    CallCheat("setFreeChestOpeningTime",
              {to_string(FreeChestData::GetNewLastChestOpeningServerTime(now, count, seconds))});
  };

  Label("Available Free Chests: " + to_string(available));
  Label("Time Until Next Free Chest: " + LocalizationUtils::FormatTimeSpan(toNext));
  // With a maximum of 3, adding to 3 stays at 3, and removing from 0 stays at 0.
  if (Button("Add Free Chest")) set(std::min(available + 1, max), toNext);
  if (Button("Remove Free Chest")) set(std::max(available - 1, 0), toNext);
  // The count must leave room for the chest that is to come: with 3 of 3 available it sends 2,
  // while 1 stays 1.
  if (Button("Set Next Free Chest To Open in 30 seconds")) set(std::min(available, max - 1), SOON);
}

void DrawPlayerCards(const std::vector<std::string>& cardsIds, std::string& selectedCardId) {
  const GamePlayer::DeckData& deck = *GetCheatingPlayer().GetDeck();
  std::vector<std::string> missing = cardsIds;
  std::erase_if(missing, [&](const std::string& id) { return deck.FindOwnedCardByCardType(id) != nullptr; });
  selectedCardId = CheatButton("Add Card", selectedCardId, missing, [](const std::string& id) {
    // This runs when a press builds the request, so the settings list the card before the server
    // has replied.
    GameSettings::Settings::Instance()->AddUnlockedCard(id);
    return BuildCheatActionParameter("addCard", {id});
  });

  using Card = std::shared_ptr<GamePlayer::CardData>;
  // The server is given the id of the owned card, but the settings its card type.
  const auto remove = [](const Card& card) {
    CallCheat("removeCard", {to_string(card->GetId())});
    GameSettings::Settings::Instance()->RemoveUnlockedCard(card->GetCardType());
  };
  // The level sent is absolute: a card at level 3 goes to 4 or to 2.
  const auto addLevels = [](int levels) {
    return [levels](const Card& card) {
      CallCheat("setCardLevel", {to_string(card->GetId()), to_string(card->GetLevel() + levels)});
    };
  };
  // A card can be removed only while no stock has its type selected. The conditions on the level
  // buttons keep the level from passing the card's last one or falling below 0.
  ListItems(deck.GetOwnedCards(), &GamePlayer::CardData::ToString,
            {{"X", remove,
              [&](const Card& card) { return !deck.IsSelectedCardTypeInAnyStock(card->GetCardType()); }},
             {"+Lvl", addLevels(1),
              [](const Card& card) { return card->HasNextLevel(Catalogs::Instance().GetCards()); }},
             {"-Lvl", addLevels(-1), [](const Card& card) { return card->GetLevel() > 0; }}});
}

void DrawPlayerCardParts(const std::vector<std::string>& cardsIds, std::string& selectedCardPartId) {
  const GamePlayer::CardPartsData& parts = GetCheatingPlayer().GetInventory().GetCardParts();
  std::vector<std::string> missing = cardsIds;
  std::erase_if(missing, [&](const std::string& id) { return parts.GetAmount(id) != 0; });
  // The cheat sets a total, so a missing card starts with one part.
  selectedCardPartId = CheatButton("Add Card Part", selectedCardPartId, missing, [](const std::string& id) {
    return BuildCheatActionParameter("setCardParts", {id, "1"});
  });

  using Amount = std::pair<std::string, int>;
  // The count is 64 bits wide so that the sum cannot overflow before it is clamped: 2147483600
  // plus 100 exceeds the largest 32-bit int, 2147483647.
  const auto add = [](std::int64_t count) {
    return [count](const Amount& amount) {
      CallCheat("setCardParts", {amount.first, to_string(GamePlayer::ClampToInt(amount.second + count))});
    };
  };
  ListItems(std::vector<Amount>(parts.GetAmounts().begin(), parts.GetAmounts().end()),
            [](const Amount& amount) { return "[" + amount.first + ", " + to_string(amount.second) + "]"; },
            {{"X",
              [](const Amount& amount) {
                // An amount of 0 counts as missing above, so the card returns to the selector.
                CallCheat("setCardParts", {amount.first, "0"});
              }},
             {"+10", add(10)},
             {"+100", add(100)},
             {"-10", add(-10)}});
}

void DrawPlayerTutorial() {
  const GamePlayer::PlayerData& player = GetCheatingPlayer();
  const GamePlayer::TutorialProgressData& progress = player.GetTutorialProgress();
  Label("Changed Name: " + std::string(Solvane::BoolText(player.GetPlayerStats().GetNameChanges() > 0)));
  Label("Active Tutorial: " + progress.GetActiveTutorialId());

  using Step = std::shared_ptr<GameCatalog::TutorialProgressEntryDefinition>;
  const auto send = [](const char* cheatId) {
    return [cheatId](const Step& step) { CallCheat(cheatId, {step->GetId()}); };
  };
  const auto active = [&](const Step& step) { return step->GetId() == progress.GetActiveTutorialId(); };
  const auto finished = [&](const Step& step) {
    return std::ranges::count(progress.GetFinishedTutorials(), step->GetId()) > 0;
  };
  // The conditions of `end` and `un-end` are opposites, so a step meets exactly one of them.
  ListItems(Catalogs::Instance().GetTutorialProgress().GetEntries(), &Step::element_type::ToString,
            {{"active", send("setActiveTutorialId"), std::not_fn(active)},
             {"end", send("addFinishedTutorial"), std::not_fn(finished)},
             {"un-end", send("removeFinishedTutorial"), finished}});
}

void DrawPlayerRewardsReceivedToday() {
  const auto today = GetCheatingPlayer().GetPlayerRewards().GetRewardsReceivedToday();
  const int received = today.GetGoldRewardsReceivedToday();
  const std::int64_t now = GetServerNow();
  // The cheat takes the count and the expiry together, the latter as an absolute time. If now is
  // 1000000, an edited count expires a full day later, at 1086400, while the 30-second button
  // keeps the count and sends 1000030.
  const auto build = [now](int count, int seconds) {
    return BuildCheatActionParameter("setGoldRewardsReceivedToday",
                                     {to_string(count), to_string(now + seconds)});
  };
  CheatButton("Gold Rewards Received Today", received, 0, MAX_AMOUNT, {1, 5},
              [&](int count) { return build(count, SECONDS_PER_DAY); });
  Label("Counter expires in " + to_string(today.GetRemainingSeconds(now)));
  if (Button("Expire in 30 seconds")) CallCheat(build(received, SOON));
}

void DrawPlayerQuests() {
  const GamePlayer::PlayerData& player = GetCheatingPlayer();
  const auto quest = player.GetQuests().GetActiveQuest();
  Label("Active quest id:  " + quest->GetId());
  // Progress and target are looked up through the quest catalog, so for an invalid quest only the
  // id and the expiry buttons are drawn.
  if (quest->IsValid()) {
    const auto& quests = Catalogs::Instance().GetQuests();
    Label("Active quest progress:  " + to_string(quest->GetProgressAmount(quests, player)) + " / " +
          to_string(quest->GetTargetAmount(quests)));
    if (Button("Complete Quest")) CallCheat("setRemainingAmountForActiveQuest", {"0"});
    // A remainder of 1 leaves the quest one unit short of its target.
    if (Button("Set Remaining to 1")) CallCheat("setRemainingAmountForActiveQuest", {"1"});
  }
  // Both expiry buttons send an absolute server time, and 0 lies before any present moment.
  if (Button("Expire Now")) CallCheat("setActiveQuestExpirationTime", {"0"});
  if (Button("Expire In 30 Seconds"))
    CallCheat("setActiveQuestExpirationTime", {to_string(GetServerNow() + SOON)});
}

}  // namespace Game::CheatMenu
