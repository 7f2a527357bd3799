/*
 * Builds, loads and compares the player's state, pays out rewards and checks whether a card
 * upgrade can be afforded. The deck is the one part held by pointer, and both the constructor and
 * the hook that runs after reading replace a null one, so the other methods dereference it
 * unchecked. Rewards are sent by their type to the inventory or the deck; the upgrade check reads
 * the same two places and spends nothing.
 */
#include "model/player/PlayerData.h"

#include <tuple>

#include "engine/registry/Conversion.h"
#include "model/catalogs/Catalogs.h"

namespace GamePlayer {

using namespace GameCatalog;

PlayerData::PlayerData(std::string id, std::string playerName, std::shared_ptr<DeckData> deckData,
                       InventoryData inventoryData, PlayerProgressData progressData,
                       TutorialProgressData tutorialData, int rating, GameShop::DynamicShopData shopData,
                       FreeChestData freeChestData, GameQuest::QuestsData questsData,
                       PlayerStatsData statsData, PlayerRewardsData rewardsData, std::string tag)
    : userId(std::move(id)),
      name(std::move(playerName)),
      deck(std::move(deckData)),
      inventory(std::move(inventoryData)),
      progress(progressData),
      tutorialProgress(std::move(tutorialData)),
      dynamicShop(std::move(shopData)),
      freeChest(freeChestData),
      quests(std::move(questsData)),
      playerStats(statsData),
      playerRewards(rewardsData),
      mmr(rating),
      abTag(std::move(tag)) {
  // The caller may pass a null deck, and this overrides the member's default, so the empty deck
  // has to be put in here again.
  EnsureDeck();
}

// The hook at the end checks the name and restores a deck that the data left null. Without it, a
// reply with a null deck would break the methods that dereference the pointer.
void PlayerData::Describe(GantryEngine::Class<PlayerData>& c) {
  c.Name("GamePlayer.Model.PlayerData")
      .JsonFields()
      .Field<&PlayerData::userId>("userId")
      .Field<&PlayerData::name>("name")
      .Field<&PlayerData::deck>("deck")
      .Field<&PlayerData::inventory>("inventory")
      .Field<&PlayerData::progress>("progress")
      .Field<&PlayerData::tutorialProgress>("tutorialProgress")
      .Field<&PlayerData::dynamicShop>("dynamicShop")
      .Field<&PlayerData::freeChest>("freeChest")
      .Field<&PlayerData::quests>("quests")
      .Field<&PlayerData::playerStats>("playerStats")
      .Field<&PlayerData::playerRewards>("playerRewards")
      .Field<&PlayerData::mmr>("mmr")
      .Field<&PlayerData::abTag>("abTag")
      .Secret()
      .AfterReading<&PlayerData::OnDeserialized>();
}

void PlayerData::EnsureDeck() {
  if (deck == nullptr) deck = std::make_shared<DeckData>();
}

// Null entries are skipped. There is no rollback: if the third reward throws, the first two stay
// applied and the later ones are not reached.
void PlayerData::ApplyRewards(const Rewards& rewards) {
  for (const auto& reward : rewards)
    if (reward) ApplyReward(*reward);
}

void PlayerData::ApplyReward(const RewardData& reward) {
  const std::string& type = reward.GetRewardType();
  if (type == RewardType::Gold) {
    inventory.GetGold().Add(reward.GetAmount());
  } else if (type == RewardType::Gems) {
    inventory.GetGems().Add(reward.GetAmount());
  } else if (type == RewardType::Chest) {
    inventory.GetChests().AddChest(reward.GetChest());
  } else if (type == RewardType::CardParts) {
    // A card comes along only when the reward unlocks one. It is added before the parts, so if the
    // deck throws because the card is owned already, the part count is still unchanged.
    if (reward.GetCard()) deck->AddNewCard(reward.GetCard());
    // For this type the reward id serves as the card type under which the parts are counted.
    inventory.GetCardParts().Add(reward.GetRewardId(), reward.GetAmount());
  }
}

bool PlayerData::HasResourcesToUpgradeCard(const std::shared_ptr<CardData>& card, const CardsCatalog& cards,
                                           const CardsParametersLevelsCatalog& levels) const {
  if (!card || !card->HasNextLevel(cards)) return false;
  // The parameters may be missing even though a next level exists; the null test below then makes
  // the answer false.
  const auto next = card->GetNextLevelParameters(cards, levels).ValueOrDefault();
  // Exact amounts suffice: 100 gold covers a cost of 100.
  return next && inventory.GetGold().GetAmount() >= next->GetUpgradeCostGold() &&
         inventory.GetCardParts().GetAmount(card->GetCardType()) >= next->GetUpgradeCostCardParts();
}

bool PlayerData::HasResourcesToUpgradeCard(std::string_view cardType, const CardsCatalog& cards,
                                           const CardsParametersLevelsCatalog& levels) const {
  // A type that the player doesn't own is expected to give a null card, which the other overload
  // answers with false.
  return HasResourcesToUpgradeCard(deck->FindOwnedCardByCardType(cardType), cards, levels);
}

std::string PlayerData::ToString() const { return GantryEngine::FieldsText(this); }

bool PlayerData::operator==(const PlayerData& other) const {
  const auto fields = [](const PlayerData& p) {
    // The deck is dereferenced so that its contents are compared; comparing the pointers would
    // make two equal players with separate decks differ. A new member must be added to this list
    // by hand, or equality ignores it.
    return std::tie(p.userId, p.name, *p.deck, p.inventory, p.progress, p.tutorialProgress, p.dynamicShop,
                    p.freeChest, p.quests, p.playerStats, p.playerRewards, p.mmr, p.abTag);
  };
  return fields(*this) == fields(other);
}

}  // namespace GamePlayer
