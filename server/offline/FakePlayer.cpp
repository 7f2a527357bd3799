/*
 * Assembles a new player from the catalogs, one helper for each part: deck, purse, tutorial
 * progress, shop offers and statistics. The same server time dates both the shop offers and the
 * free chest. The shop offers can also be built alone, and their expiry comes from
 * RoundToEndOfDay. The deck size is read from GameData and not from the catalogs passed in, so
 * GameData's constants must be in place first.
 */
#include "server/offline/FakePlayer.h"

#include <ctime>

#include "base/Strings.h"
#include "engine/scene/Log.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "server/offline/FakeRewards.h"

namespace GameServer {

using namespace GameCatalog;
using namespace GamePlayer;

namespace {

struct DailyOffer {
  const char* id;
  GameBattle::CardRarity rarity;
  int copies;
  int goldStep;  // the first copy's price, and what each further one costs more
};

// By these steps the first three epic copies cost 1000, 2000 and 3000 gold, 6000 together, and the
// first three common ones 2, 4 and 6.
constexpr DailyOffer DAILY_OFFERS[] = {{"common", GameBattle::CardRarity::Common, 100, 2},
                                       {"rare", GameBattle::CardRarity::Rare, 50, 20},
                                       {"epic", GameBattle::CardRarity::Epic, 10, 1000}};

std::shared_ptr<DeckData> BuildFakeDeck(const CardsCatalog& cards, const GameConstantsCatalog& constants) {
  const auto deck = std::make_shared<DeckData>();
  const auto startingCards = constants.FindById("StartingCards");
  // Without the list there is no deck to build, so this throws, whereas a single bad entry in the
  // list is only skipped.
  if (startingCards == nullptr) throw Solvane::KeyNotFoundException("StartingCards");
  for (const std::string_view piece : Solvane::Split(startingCards->GetString(), ',')) {
    const std::string type(piece);
    // An unknown id is logged here, and a repeated one makes AddNewCard throw inside Guard. Either
    // way the loop goes on to the next card.
    if (cards.FindById(type) == nullptr)
      GantryEngine::GetLog().Error("No starting card found with Id: " + type);
    else
      GantryEngine::GetLog().Guard(nullptr, [&] { deck->AddNewCard(type); });
  }

  // A copy, because the resize below must not shorten the list of owned cards.
  CardList selected = deck->GetOwnedCards();
  const int deckSize = GameData::GetGameConstants().GetNumberOfCardsInDeck();
  // Takes the first cards in the order they were added. With a deck size of 8, 12 owned cards give
  // 8 and 5 give all 5; without the upper bound, resize would pad the selection with empty
  // entries.
  selected.resize(std::clamp<std::ptrdiff_t>(deckSize, 0, std::ssize(selected)));
  // Every stock gets the same selection, so whichever one is chosen later has cards.
  for (int stock = 0; stock < DeckData::NumberOfStocks; ++stock) deck->SetSelectedCards(stock, selected);
  deck->SetSelectedStockId(0);
  return deck;
}

InventoryData BuildFakeInventory() {
  InventoryData inventory;
  inventory.GetGold().Add(1000);
  inventory.GetGems().Add(5);
  return inventory;
}

TutorialProgressData BuildTutorialProgress(const TutorialProgressCatalog& tutorials, bool skipTutorial) {
  TutorialProgressData progress;
  if (skipTutorial)
    for (const auto& tutorial : tutorials.GetEntries()) progress.CheatAddFinishedTutorial(tutorial->GetId());
  return progress;
}

GameShop::DynamicShopData BuildFakeDynamicShop(const CardsCatalog& cards, std::int64_t serverTimeNow) {
  return GameShop::DynamicShopData(BuildFakeShopCardsData(serverTimeNow, cards));
}

PlayerStatsData BuildPlayerStats(bool skipTutorial) {
  PlayerStatsData stats;
  stats.SetNameChanges(skipTutorial ? 1 : 0);  // choosing a name is part of the tutorial
  return stats;
}

// The offset is the one in force at that moment, daylight saving included; two hours east of UTC
// gives 7200.
std::int64_t SecondsEastOfUtc(std::time_t moment) {
  std::tm local{};
  localtime_r(&moment, &local);
  return local.tm_gmtoff;
}

}  // namespace

std::shared_ptr<PlayerData> BuildFakePlayer(const Catalogs& catalogs, bool skipTutorial,
                                            std::int64_t serverTimeNow) {
  return std::make_shared<PlayerData>(
      "Fake User Id", "Fake User", BuildFakeDeck(catalogs.GetCards(), catalogs.GetGameConstants()),
      BuildFakeInventory(), PlayerProgressData(),
      BuildTutorialProgress(catalogs.GetTutorialProgress(), skipTutorial), 0,
      BuildFakeDynamicShop(catalogs.GetCards(), serverTimeNow), FreeChestData(serverTimeNow),
      GameQuest::QuestsData(), BuildPlayerStats(skipTutorial), PlayerRewardsData(), "");
}

GameShop::ShopCardsData BuildFakeShopCardsData(std::int64_t serverTime, const CardsCatalog& cardsCatalog) {
  std::vector<std::shared_ptr<GameShop::ShopCardData>> offers;
  // A rarity with no enabled card yields null and gets no offer, so the list may hold fewer than
  // three.
  for (const DailyOffer& offer : DAILY_OFFERS)
    if (const auto card = DrawEnabledCard(cardsCatalog, offer.rarity))
      offers.push_back(std::make_shared<GameShop::ShopCardData>(offer.id, card->GetId(), offer.copies,
                                                                offer.copies, offer.goldStep, offer.goldStep,
                                                                GameShop::PriceType::Gold));
  return {std::move(offers), RoundToEndOfDay(serverTime)};
}

std::int64_t RoundToEndOfDay(std::int64_t serverTime) {
  constexpr std::int64_t day = 24 * 60 * 60, shortestRest = 5 * 60;
  // The last second of the UTC day: a time of 43200, noon, gives 86399.
  std::int64_t end = serverTime - serverTime % day + day - 1;
  if (end - serverTime < shortestRest) end += day;
  // Moves from UTC to the device's midnight. For noon, two hours east gives 86399 - 7200 = 79199.
  // Fourteen hours east gives 35999, which is already past, so the loop below adds a day and
  // returns 122399.
  end -= SecondsEastOfUtc(serverTime);
  while (end - serverTime < shortestRest) end += day;  // east of UTC the local day may be over already
  return end;
}

}  // namespace GameServer
