/*
 * Makes up the rewards of chests, shop items and battles. Free and sped-up chests and battles use
 * fixed amounts, while a chest from the shop draws its amounts between the limits in its chances.
 * Card parts go through AddCardParts, which also attaches the card they unlock, if there is one.
 * That step looks at the rewards gathered so far, so each reward has to be in the list before the
 * next card parts are added.
 */
#include "server/offline/FakeRewards.h"

#include "foundation/collections/CollectionsExtension.h"

namespace GameServer {

using namespace GameCatalog;
using namespace GamePlayer;
using GameBattle::CardRarity;
using Solvane::CollectionsExtension::RandomElement;
using Solvane::CollectionsExtension::RandomElementOrDefault;

namespace {

constexpr int PARTS_PER_REWARD = 5;

std::shared_ptr<RewardData> FlatGoldReward() { return std::make_shared<RewardData>(RewardType::Gold, 100); }

// Filters a copy of the entries, so the catalog keeps its disabled cards.
CardsCatalog::EntryList EnabledCards(const CardsCatalog& cardsCatalog) {
  CardsCatalog::EntryList cards = cardsCatalog.GetEntries();
  std::erase_if(cards, [](const auto& card) { return !card->Enabled(); });
  return cards;
}

/// A number from `low` to just below `end`; `low` when there is none between them.
int DrawAmount(int low, std::int64_t end) {
  // The end is 64 bits wide so that a caller can pass a maximum plus one without overflow. Limits
  // of 10 and 20 give 10 to 20 for a currency, which passes 21, and 10 to 19 for card parts, which
  // pass 20; 5 and 5 give 5.
  return low < ClampToInt(end) ? GantryEngine::Random::Int(low, ClampToInt(end)) : low;
}

void AddCardParts(Rewards& rewards, const std::string& cardType, int amount, const PlayerData& player) {
  // The unlocked card is worked out before this reward joins the list, so the reward cannot count
  // itself as the one that unlocks the type.
  rewards.push_back(std::make_shared<RewardData>(RewardType::CardParts, cardType, amount,
                                                 BuildUnlockedCardIfUnlocked(cardType, player, rewards)));
}

Rewards DrawChestContents(const ChestChancesDefinition& chances, const PlayerData& player,
                          const CardsCatalog& cards) {
  Rewards rewards;
  // A currency may reach its maximum, card parts stay below theirs.
  const auto addCurrency = [&](const char* type, int least, std::int64_t most) {
    if (most > 0) rewards.push_back(std::make_shared<RewardData>(type, DrawAmount(least, most + 1)));
  };
  const auto addParts = [&](CardRarity rarity, int least, int most) {
    // A maximum of 0 or less switches the rarity off before any card is drawn, and a rarity
    // without enabled cards is skipped too.
    if (const auto card = most > 0 ? DrawEnabledCard(cards, rarity) : nullptr)
      AddCardParts(rewards, card->GetId(), DrawAmount(least, most), player);
  };
  addCurrency(RewardType::Gold, chances.GetMinGold(), chances.GetMaxGold());
  addCurrency(RewardType::Gems, chances.GetMinGems(), chances.GetMaxGems());
  addParts(CardRarity::Common, chances.GetMinCommon(), chances.GetMaxCommon());
  addParts(CardRarity::Rare, chances.GetMinRare(), chances.GetMaxRare());
  addParts(CardRarity::Epic, chances.GetMinEpic(), chances.GetMaxEpic());
  return rewards;
}

}  // namespace

std::shared_ptr<CardDefinition> DrawEnabledCard(const CardsCatalog& cardsCatalog, CardRarity rarity) {
  CardsCatalog::EntryList cards = EnabledCards(cardsCatalog);
  std::erase_if(cards, [rarity](const auto& card) { return card->GetCardRarity() != rarity; });
  return RandomElementOrDefault(cards);
}

std::shared_ptr<CardData> BuildUnlockedCardIfUnlocked(const std::string& cardType, const PlayerData& player,
                                                      const Rewards& rewards) {
  if (player.GetDeck()->FindOwnedCardByCardType(cardType)) return nullptr;
  // Nothing is added to the deck yet, so each card that earlier rewards unlock has to be counted
  // here, or two would share an id. If the next id is 7 and two other cards are already unlocked
  // in the list, this one gets 9. Rewards without a card do not count.
  int id = player.GetDeck()->GetNextCardId();
  for (const auto& reward : rewards) {
    if (reward->GetCard() == nullptr) continue;
    if (reward->GetCard()->GetCardType() == cardType) return nullptr;
    ++id;
  }
  return std::make_shared<CardData>(id, cardType, 0);
}

Rewards GetChestRewards(const PlayerData& player, const CardsCatalog& cardsCatalog) {
  const CardsCatalog::EntryList cards = EnabledCards(cardsCatalog);
  // With no enabled card nothing is drawn, so RandomElement never gets an empty list. A single
  // enabled card is drawn twice, for 10 parts; otherwise three draws give 15. The same card may
  // come up again, and then only its first reward can carry the unlocked card.
  const int draws = cards.empty() ? 0 : cards.size() == 1 ? 2 : 3;
  Rewards rewards;
  for (int i = 0; i < draws; ++i)
    AddCardParts(rewards, RandomElement(cards)->GetId(), PARTS_PER_REWARD, player);
  return rewards;
}

Rewards GetOpenedChestRewards(const PlayerData& player, const CardsCatalog& cardsCatalog) {
  Rewards rewards = GetChestRewards(player, cardsCatalog);
  // Gold goes in front only after the parts are drawn; it carries no card, so it has no bearing on
  // their ids.
  rewards.insert(rewards.begin(), FlatGoldReward());
  return rewards;
}

Rewards GetSpeedupRewards(const PlayerData& player) {
  Rewards rewards = {FlatGoldReward()};
  const CardList& owned = player.GetDeck()->GetOwnedCards();
  // The card is already owned, so its parts never unlock anything. A player without cards gets the
  // gold alone.
  if (!owned.empty()) AddCardParts(rewards, owned.front()->GetCardType(), PARTS_PER_REWARD, player);
  return rewards;
}

Rewards GetShopItemRewards(const ShopItemDefinition& item, const PlayerData& player,
                           const ChestsChancesCatalog& chestsChancesCatalog,
                           const CardsCatalog& cardsCatalog) {
  const std::string& type = item.GetItemType();
  if (type == ShopItemType::Gold)
    return {std::make_shared<RewardData>(RewardType::Gold, item.GetItemQuantity())};
  if (type == ShopItemType::Gems)
    return {std::make_shared<RewardData>(RewardType::Gems, item.GetItemQuantity())};
  // An item of another type gives nothing, and so does a chest that has no chances for map number
  // 0.
  if (type != ShopItemType::Chest) return {};
  const auto chances = chestsChancesCatalog.FindChancesByChestTypeAndMapNumber(item.GetItemId(), 0);
  return chances ? DrawChestContents(*chances, player, cardsCatalog) : Rewards();
}

Rewards GetBattleRewards(const PlayerData& player, const ChestsCatalog& chestsCatalog) {
  Rewards rewards = {FlatGoldReward()};
  // With an empty chest catalog the battle gives gold only.
  if (const auto type = RandomElementOrDefault(chestsCatalog.GetEntries())) {
    const int id = player.GetInventory().GetChests().GetNextChestId();
    rewards.push_back(std::make_shared<RewardData>(std::make_shared<ChestData>(id, type->GetId(), 0, -1)));
  }
  return rewards;
}

}  // namespace GameServer
