#pragma once

#include "model/player/DeckData.h"
#include "model/player/DynamicShopData.h"
#include "model/player/FreeChestData.h"
#include "model/player/InventoryData.h"
#include "model/player/PlayerProgressData.h"
#include "model/player/PlayerRewardsData.h"
#include "model/player/PlayerStatsData.h"
#include "model/player/QuestData.h"
#include "model/player/RewardData.h"
#include "model/player/TutorialProgressData.h"

namespace GamePlayer {

/// The player's whole state. It comes with the login reply and is changed in place until the next one.
class PlayerData {
public:
  PlayerData() = default;
  PlayerData(std::string id, std::string playerName, std::shared_ptr<DeckData> deckData,
             InventoryData inventoryData, PlayerProgressData progressData, TutorialProgressData tutorialData,
             int rating, GameShop::DynamicShopData shopData, FreeChestData freeChestData,
             GameQuest::QuestsData questsData, PlayerStatsData statsData, PlayerRewardsData rewardsData,
             std::string tag);
  static void Describe(GantryEngine::Class<PlayerData>& c);

  /// The id by which the server names the winner of a battle.
  const std::string& GetUserId() const { return userId; }
  const std::string& GetName() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  /// The matchmaking rating, which also selects the player's map.
  int GetMMR() const { return mmr; }
  void SetMMR(int value) { mmr = value; }
  /// The test group that the server has put the player in.
  const std::string& GetAbTag() const { return abTag; }

  /// The owned cards and stored decks; never null.
  const std::shared_ptr<DeckData>& GetDeck() const { return deck; }
  InventoryData& GetInventory() { return inventory; }
  const InventoryData& GetInventory() const { return inventory; }
  PlayerProgressData& GetProgress() { return progress; }
  const PlayerProgressData& GetProgress() const { return progress; }
  TutorialProgressData& GetTutorialProgress() { return tutorialProgress; }
  const TutorialProgressData& GetTutorialProgress() const { return tutorialProgress; }
  GameShop::DynamicShopData& GetDynamicShop() { return dynamicShop; }
  const GameShop::DynamicShopData& GetDynamicShop() const { return dynamicShop; }
  FreeChestData& GetFreeChest() { return freeChest; }
  const FreeChestData& GetFreeChest() const { return freeChest; }
  GameQuest::QuestsData& GetQuests() { return quests; }
  const GameQuest::QuestsData& GetQuests() const { return quests; }
  PlayerStatsData& GetPlayerStats() { return playerStats; }
  const PlayerStatsData& GetPlayerStats() const { return playerStats; }
  PlayerRewardsData& GetPlayerRewards() { return playerRewards; }
  const PlayerRewardsData& GetPlayerRewards() const { return playerRewards; }

  /// Applies the rewards in their order, up to one that throws.
  void ApplyRewards(const Rewards& rewards);
  /// Gives the player a reward; unknown kinds are skipped. Throws when it unlocks a card that is owned
  /// already.
  void ApplyReward(const RewardData& reward);

  /// Whether the card has a next level, and the player the gold and the parts for it. False for null.
  bool HasResourcesToUpgradeCard(const std::shared_ptr<CardData>& card,
                                 const GameCatalog::CardsCatalog& cards,
                                 const GameCatalog::CardsParametersLevelsCatalog& levels) const;
  /// The same for the owned card of a type.
  bool HasResourcesToUpgradeCard(std::string_view cardType, const GameCatalog::CardsCatalog& cards,
                                 const GameCatalog::CardsParametersLevelsCatalog& levels) const;

  /// Repairs the chests' slot numbers; loading calls it once after the login.
  void CheckAndFixIntegrity(const GameCatalog::Catalogs& catalogs) {
    inventory.CheckAndFixIntegrity(catalogs);
  }

  std::string ToString() const;
  bool operator==(const PlayerData& other) const;

private:
  void OnDeserialized() {
    CheckName(name);
    EnsureDeck();
  }
  void EnsureDeck();

  std::string userId;
  std::string name;
  std::shared_ptr<DeckData> deck = std::make_shared<DeckData>();
  InventoryData inventory;
  PlayerProgressData progress;
  TutorialProgressData tutorialProgress;
  GameShop::DynamicShopData dynamicShop;
  FreeChestData freeChest;
  GameQuest::QuestsData quests;
  PlayerStatsData playerStats;
  PlayerRewardsData playerRewards;
  int mmr = 0;
  std::string abTag;
};

}  // namespace GamePlayer
