#pragma once

// Bodies for a TestHttpServer that plays the game server, written by hand as docs/game-server.md describes
// them. They name cards, chests and quests of InstallOnlineCatalogs.

#include <string>

namespace SampleReplies {

inline constexpr char PASSWORD[] = "telling-password";
inline constexpr char SESSION_TOKEN[] = "telling-token";

/// At the login's time, 2,000,000,000, chest 1 is closed, chest 2 is ready and chest 3 opens in ten minutes.
/// On a real server the user id is the login id; here they differ, so that tests see which of them is used.
inline const std::string PLAYER = R"({
  "userId": "user-7", "name": "Ada", "mmr": 30, "abTag": "B",
  "deck": {
    "ownedCards": [
      {"id": 1, "cardType": "Card_Pincer", "cardLevel": 0}, {"id": 2, "cardType": "Card_Needle", "cardLevel": 0},
      {"id": 3, "cardType": "Card_Swift", "cardLevel": 0}, {"id": 4, "cardType": "Card_Barge", "cardLevel": 0},
      {"id": 5, "cardType": "Card_Squall", "cardLevel": 0}, {"id": 6, "cardType": "Card_Shoal", "cardLevel": 0},
      {"id": 7, "cardType": "Card_Anchor", "cardLevel": 0}, {"id": 8, "cardType": "Card_Torpedo", "cardLevel": 0}],
    "stocks": [
      {"stockId": 0, "selectedCardsIds": [1, 2, 3, 4, 5, 6, 7, 8]},
      {"stockId": 1, "selectedCardsIds": [1, 2, 3, 4, 5, 6, 7, 8]},
      {"stockId": 2, "selectedCardsIds": [1, 2, 3, 4, 5, 6, 7, 8]}],
    "selectedStockId": 0},
  "inventory": {
    "gold": {"amount": 1000}, "gems": {"amount": 500}, "cardParts": {"amounts": {"Card_Pincer": 50}},
    "chests": {"chests": [
      {"id": 1, "chestType": "courier_Parcel", "slotNumber": 0},
      {"id": 2, "chestType": "courier_Parcel", "slotNumber": 1,
       "chestOpeningStartServerTime": 1999990000, "chestOpeningEndServerTime": 1999999000},
      {"id": 3, "chestType": "courier_Cargo", "slotNumber": 2,
       "chestOpeningStartServerTime": 1999999000, "chestOpeningEndServerTime": 2000000600}]}},
  "progress": {"level": 0, "xp": 0},
  "tutorialProgress": {"finishedTutorials": ["FirstBattle", "SecondBattle", "ThirdBattle"]},
  "dynamicShop": {"shopCards": {"expirationServerTime": 2000007200, "cards": [
    {"id": "common", "cardType": "Card_Mender", "total": 100, "remaining": 100, "basePrice": 2,
     "priceIncreasePerPurchase": 2, "priceType": "GOLD"}]}},
  "freeChest": {"lastChestOpeningServerTime": 2000000000},
  "quests": {"activeQuest": {"id": "FullScore", "expirationTime": 2000003600}},
  "playerStats": {"nameChanges": 1}})";

/// The reply to "/v1/login". It names the catalog "c1": serve the resource "Catalogs/Catalogs" at
/// "/v1/catalog/c1". `more` are further members, each with a comma behind it.
inline std::string Login(const std::string& more = "") {
  return "{" + more + R"("loginId":"ada","password":")" + PASSWORD + R"(","sessionToken":")" + SESSION_TOKEN +
         R"(","userRole":"PLAYER","catalogId":"c1","serverTime":2000000000,"player":)" + PLAYER + "}";
}

}  // namespace SampleReplies
