/*
 * Parses a player's JSON, whole or altered, and checks that values are kept, compared, refused or
 * usable. All tests start from WHOLE_PLAYER, and three of them change it at one place at a time
 * through JSON pointers. Damaged players that still parse go through UseEveryRule, which ignores
 * the results of the rules. A new key must be added to WHOLE_PLAYER, or these tests will not alter
 * it.
 */
#include <nlohmann/json.hpp>

#include "tests/model/player/PlayerTest.h"

namespace GamePlayer {
namespace {

using GantryEngine::Json;
using Solvane::JsonUtils::ToObject;

/// A player as the server sends one, with every key.
constexpr char WHOLE_PLAYER[] = R"({"userId": "u1", "name": "Ann",
  "deck": {"ownedCards": [{"id": 1, "cardType": "a", "cardLevel": 1}],
           "stocks": [{"stockId": 2, "selectedCardsIds": [1]}], "selectedStockId": 2},
  "inventory": {"gold": {"amount": 30}, "gems": {"amount": 4}, "cardParts": {"amounts": {"b": 1, "a": 5}},
    "chests": {"chests": [{"id": 3, "chestType": "wood", "mapNumber": 1, "chestOpeningStartServerTime": 10,
                           "chestOpeningEndServerTime": 5000000000, "slotNumber": 2}]}},
  "progress": {"level": 1, "xp": 40},
  "tutorialProgress": {"activeTutorialId": "Second", "finishedTutorials": ["First"]},
  "dynamicShop": {"shopCards": {"cards": [{"id": "common", "cardType": "b", "total": 5, "remaining": 4,
    "basePrice": 2, "priceIncreasePerPurchase": 3, "priceType": "GOLD"}], "expirationServerTime": 70}},
  "freeChest": {"lastChestOpeningServerTime": 60},
  "quests": {"activeQuest": {"id": "win", "expirationTime": 80, "questStartProgress": 1, "claimed": true}},
  "playerStats": {"maxMMR": 500, "nameChanges": 1, "matchStats": {"multiplayerPlayed": 9, "multiplayerWon": 5,
    "multiplayerLost": 3, "multiplayerWonFullScore": 2, "opponentShipsDestroyed": 11}},
  "playerRewards": {"rewardsReceivedToday": {"goldRewardsReceivedToday": 2, "expirationServerTime": 90}},
  "mmr": 450, "abTag": "B"})";

/// The place of every value in a document, objects and lists too.
void CollectPlaces(const Json& value, const Json::json_pointer& at, std::vector<Json::json_pointer>& places) {
  // Numbers, strings, booleans and null end the recursion. A parent is recorded before its
  // children, as "/deck/stocks" before "/deck/stocks/0"; the root itself is not recorded.
  if (!value.is_structured()) return;
  for (const auto& item : value.items()) {
    places.push_back(at / item.key());
    CollectPlaces(item.value(), at / item.key(), places);
  }
}

/// Runs every rule that computes with the player's values. The sanitizers do the checking.
void UseEveryRule(PlayerData& player, const GameCatalog::Catalogs& catalogs, std::int64_t now) {
  // The repair goes first. After it the deck and the active quest are dereferenced unchecked, so
  // an accepted player must have both.
  player.CheckAndFixIntegrity(catalogs);
  DeckData& deck = *player.GetDeck();
  for (const auto& card : deck.GetOwnedCards()) {
    player.HasResourcesToUpgradeCard(card, catalogs.GetCards(), catalogs.GetCardsParametersLevels());
    card->GetLevelDefinition(catalogs.GetCards());
    // The upgrade runs whatever the check above returned, so extreme card levels reach it too.
    card->Upgrade();
  }
  deck.SetSelectedCards(0, deck.GetSelectedCards());
  deck.GetNextCardId();

  InventoryData& inventory = player.GetInventory();
  inventory.GetGold().Add(9);
  inventory.GetGems().Remove(9);
  inventory.GetCardParts().Add("a", inventory.GetCardParts().GetAllAmounts());
  inventory.GetCardParts().Remove("b", 9);
  inventory.GetChests().AddChest("wood", 0);
  // The loop runs over a copy, so a rule that changes the inventory's own list cannot invalidate
  // the iteration.
  for (const auto& chest : std::vector(inventory.GetChests().GetChests())) {
    chest->GetRemainingTime(now);
    chest->GetOpeningSpeedupCostInGems(now, catalogs.GetChests());
    inventory.GetChests().SpeedupOpeningChest(*chest, now);
  }

  player.GetProgress().AddXp(150, catalogs.GetPlayerLevels());
  player.GetFreeChest().GetSecondsToNextFreeChest(now);
  player.GetFreeChest().Open(now);
  player.GetPlayerRewards().GetRewardsReceivedToday().GetRemainingSeconds(now);
  player.GetDynamicShop().GetShopCards().IsValid(now);
  for (const auto& offer : player.GetDynamicShop().GetShopCards().GetCards()) {
    offer->GetCurrentPrice();
    offer->CardPurchased();
  }
  GameQuest::QuestData& quest = *player.GetQuests().GetActiveQuest();
  quest.GetRemainingSeconds(now);
  quest.IsCompleted(catalogs.GetQuests(), player);
  quest.CheatSetRemainingAmount(1, catalogs.GetQuests(), player);
  player.ToString();
}

TEST_F(PlayerTest, JsonKeepsEveryKey) {
  const auto player = ToObject<PlayerData>(WHOLE_PLAYER);
  // Parsing and dumping strips the layout of the text, so two compact strings are compared.
  EXPECT_EQ(GantryEngine::ToJson(player), Json::parse(WHOLE_PLAYER).dump());
  // The two players are separate objects, so equality has to look through pointers at the values.
  EXPECT_EQ(*player, *ToObject<PlayerData>(WHOLE_PLAYER));
  EXPECT_EQ(
      player->GetDeck()->ToString(),
      "OwnedCards: [[CardData: id=1, cardType=a, cardLevel=1]], Stocks: [StockId: 2, SelectedCardsIds: [1]], "
      "SelectedStockId: 2");
  EXPECT_TRUE(player->ToString().ends_with("ExpirationServerTime: 90, Mmr: 450"));
}

TEST_F(PlayerTest, EveryValueCountsInEquality) {
  const auto original = ToObject<PlayerData>(WHOLE_PLAYER);
  // Flattening gives one entry for each single value, with its pointer as the key, such as
  // "/deck/ownedCards/0/id".
  const Json values = Json::parse(WHOLE_PLAYER).flatten();
  for (const auto& item : values.items()) {
    Json changed = Json::parse(WHOLE_PLAYER);
    // The substitutes must differ from what WHOLE_PLAYER holds: it has no "other", no false and no
    // 77. Adding one of these there would make the changed player equal and fail the test.
    changed[Json::json_pointer(item.key())] = item.value().is_string()    ? Json("other")
                                              : item.value().is_boolean() ? Json(false)
                                                                          : Json(77);
    EXPECT_FALSE(*original == *ToObject<PlayerData>(changed.dump())) << item.key();
  }
}

TEST_F(PlayerTest, ListsAndNamesOfAbsurdLengthAreRefused) {
  const Json whole = Json::parse(WHOLE_PLAYER);
  std::vector<Json::json_pointer> places;
  CollectPlaces(whole, Json::json_pointer(), places);
  int lists = 0;
  for (const bool absurd : {false, true}) {
    // The limit is inclusive: 1000 entries are accepted, 1001 are refused.
    const std::size_t length = absurd ? 1001 : 1000;
    for (const auto& place : places) {
      if (!whole[place].is_array()) continue;
      Json player = whole;
      // The list is filled with copies of its first entry, so only its length can be the reason
      // for a refusal.
      player[place] = std::vector<Json>(length, whole[place][0]);
      EXPECT_EQ(ToObject<PlayerData>(player.dump()) == nullptr, absurd) << place.to_string();
      ++lists;
    }
    Json player = whole;
    player["name"] = "";
    // This letter takes two bytes in UTF-8, so the accepted name of 1000 letters has 2000 bytes:
    // the limit counts characters.
    for (std::size_t i = 0; i < length; ++i) player["name"].get_ref<std::string&>() += "ñ";
    EXPECT_EQ(ToObject<PlayerData>(player.dump()) == nullptr, absurd);
  }
  // WHOLE_PLAYER has 6 lists, each tried at both lengths. A new list there changes the 6.
  EXPECT_EQ(lists, 2 * 6);
  logged.clear();
}

TEST_F(PlayerTest, DamagedPlayersAreRefusedOrUsable) {
  const Json whole = Json::parse(WHOLE_PLAYER);
  std::vector<Json::json_pointer> places;
  CollectPlaces(whole, Json::json_pointer(), places);
  // Wrong types, empty containers and the limits of 32-bit and 64-bit integers.
  const Json damages =
      Json::parse(R"([null, {}, [null], "x", -1, 2147483647, -2147483648, 9223372036854775807,
                                       -9223372036854775808])");
  int usable = 0;
  for (const auto& place : places) {
    for (const Json& damage : damages) {
      Json damaged = whole;
      damaged[place] = damage;
      logged.clear();
      const auto player = ToObject<PlayerData>(damaged.dump());
      // A refusal must be logged and an accepted player must not log, so the log is cleared before
      // each parse.
      EXPECT_EQ(logged.empty(), player != nullptr) << place.to_string();
      if (player == nullptr) continue;
      UseEveryRule(*player, Installed(), 1'000'000);
      ++usable;
    }
  }
  // Guards against a parser so strict that hardly any damaged player reaches the rules.
  EXPECT_GT(usable, 100);
}

}  // namespace
}  // namespace GamePlayer
