/*
 * Answers cheats for the offline server by finding the cheat's id in a table and calling the
 * builder beside it. A builder reads the cheat's parameters, counted from 0, and the player's
 * present state, and returns the value that the cheat leads to. The player comes in as const:
 * cards, chests and counters are copied or built afresh, and the changed copy goes into the reply.
 */
#include "server/offline/FakeCheats.h"

#include "engine/math/Random.h"
#include "model/catalogs/MapDefinition.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/offline/FakeServerAction.h"

namespace GameServer {

using namespace GamePlayer;

namespace {

namespace CheatReplies {

using Cheat = CheatActionParameter;
using Reply = CheatActionResponse;

/// The owned card that the first parameter names.
const CardData& NamedCard(const Cheat& cheat, const PlayerData& player) {
  // The result refers to a card that the deck holds, so it must not outlive the deck's entry. Both
  // callers take what they need from it at once.
  if (const auto card = player.GetDeck()->FindOwnedCardById(cheat.GetNumber(0))) return *card;
  throw Solvane::ArgumentException("The player has no card " + cheat.GetText(0));
}

/// The player's chest that the first parameter names.
const ChestData& NamedChest(const Cheat& cheat, const PlayerData& player) {
  if (const auto chest = player.GetInventory().GetChests().FindById(cheat.GetNumber(0))) return *chest;
  throw Solvane::ArgumentException("The player has no chest " + cheat.GetText(0));
}

Reply FirstNumber(const Cheat& cheat, const PlayerData&) { return Reply(cheat.GetNumber(0)); }
// Serves a cheat whose value comes second; the first parameter is not read here.
Reply SecondNumber(const Cheat& cheat, const PlayerData&) { return Reply(cheat.GetNumber(1)); }
Reply FirstText(const Cheat& cheat, const PlayerData&) { return Reply(cheat.GetText(0)); }

Reply NewCard(const Cheat& cheat, const PlayerData& player) {
  // The new card takes the deck's next id and starts at level 0.
  return Reply(std::make_shared<CardData>(player.GetDeck()->GetNextCardId(), cheat.GetText(0), 0));
}

Reply CopyOfCard(const Cheat& cheat, const PlayerData& player) {
  return Reply(std::make_shared<CardData>(NamedCard(cheat, player)));
}

Reply CardAtLevel(const Cheat& cheat, const PlayerData& player) {
  // Keeping the id and type makes the reply denote the same owned card; the level is the cheat's
  // second parameter.
  const CardData& card = NamedCard(cheat, player);
  return Reply(std::make_shared<CardData>(card.GetId(), card.GetCardType(), cheat.GetNumber(1)));
}

Reply NewChest(const Cheat& cheat, const PlayerData& player) {
  const int id = player.GetInventory().GetChests().GetNextChestId();
  // The last argument, -1, makes a closed chest, as it does for a negative time in
  // ChestWithTimeLeft.
  return Reply(
      std::make_shared<ChestData>(id, cheat.GetText(0), GameData::GetCurrentMap()->GetMapNumber(), -1));
}

Reply CopyOfChest(const Cheat& cheat, const PlayerData& player) {
  return Reply(std::make_shared<ChestData>(NamedChest(cheat, player)));
}

/// The chest with so many seconds left; closed again for a negative number.
Reply ChestWithTimeLeft(const Cheat& cheat, const PlayerData& player) {
  const ChestData& chest = NamedChest(cheat, player);
  const int secondsLeft = cheat.GetNumber(1);
  if (secondsLeft < 0)
    return Reply(std::make_shared<ChestData>(chest.GetId(), chest.GetChestType(), chest.GetMapNumber(), -1));
  // Works on a copy, so the player's own chest keeps its times. With 30 as the second parameter
  // the opening runs from now to now + 30; with 0 it ends at the moment it starts.
  const auto opening = std::make_shared<ChestData>(chest);
  const std::int64_t now = GetFakeServerTimeNow();
  opening->CheatSetChestOpeningStartAndEndServerTime(now, now + secondsLeft);
  return Reply(opening);
}

Reply NewPassword(const Cheat&, const PlayerData&) {
  return Reply("mock-secretid-" + std::to_string(GantryEngine::Random::Int(0, MAX_AMOUNT)));
}

Reply DailyCounters(const Cheat& cheat, const PlayerData& player) {
  // The counters are held by value, so setting the gold and the expiry time here leaves the
  // player's own untouched.
  RewardsReceivedTodayData today = player.GetPlayerRewards().GetRewardsReceivedToday();
  today.CheatSetGoldRewardsReceivedToday(cheat.GetNumber(0));
  today.CheatSetExpirationServerTime(cheat.GetNumber(1));
  return Reply(today);
}

// All builders share one signature, so a new cheat needs only a builder and a row. The removal
// cheats reply with the very card, chest or tutorial id that is to go.
constexpr struct {
  std::string_view cheatId;
  Reply (*build)(const Cheat&, const PlayerData&);
} TABLE[] = {
    {"setPlayerGold", FirstNumber},
    {"setPlayerGems", FirstNumber},
    {"setCardParts", SecondNumber},
    {"setPlayerXp", FirstNumber},
    {"setPlayerLevel", FirstNumber},
    {"setCardLevel", CardAtLevel},
    {"setPlayerMmr", FirstNumber},
    {"setActiveQuestExpirationTime", FirstNumber},
    {"addChest", NewChest},
    {"removeChest", CopyOfChest},
    {"setChestOpeningTime", ChestWithTimeLeft},
    {"addCard", NewCard},
    {"removeCard", CopyOfCard},
    {"setShopCardsExpirationTime", FirstNumber},
    {"setFreeChestOpeningTime", FirstNumber},
    {"setActiveTutorialId", FirstText},
    {"addFinishedTutorial", FirstText},
    {"removeFinishedTutorial", FirstText},
    {"createNewUserPassword", NewPassword},
    {"setGoldRewardsReceivedToday", DailyCounters},
    {"setRemainingAmountForActiveQuest", FirstNumber},
};

}  // namespace CheatReplies

}  // namespace

// The first row whose id matches exactly wins. Whatever its builder throws, such as for a card the
// player lacks, passes on to the caller, while an unknown id ends in a log entry and a default
// reply.
CheatActionResponse BuildFakeCheatResponse(const CheatActionParameter& cheat, const PlayerData& player) {
  for (const auto& row : CheatReplies::TABLE)
    if (row.cheatId == cheat.GetCheatId()) return row.build(cheat, player);
  GantryEngine::GetLog().Error("No cheat implementation for " + cheat.GetCheatId() + " for FakeServer.");
  return {};
}

}  // namespace GameServer
