#pragma once

// What the offline server's chests, shop items and battles give. Nothing here changes the player: the
// operations apply the rewards, as they do a real server's. Where the catalog has nothing to draw from, that
// reward is left out.

#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"

namespace GameServer {

/// A random one of the enabled cards of a rarity, or null.
std::shared_ptr<GameCatalog::CardDefinition> DrawEnabledCard(const GameCatalog::CardsCatalog& cardsCatalog,
                                                             GameBattle::CardRarity rarity);

/// The card that parts of this type unlock; null when the player owns it or one of the `rewards` unlocks it.
std::shared_ptr<GamePlayer::CardData> BuildUnlockedCardIfUnlocked(const std::string& cardType,
                                                                  const GamePlayer::PlayerData& player,
                                                                  const GamePlayer::Rewards& rewards);

/// The card parts of any chest: three times five parts of a random enabled card.
GamePlayer::Rewards GetChestRewards(const GamePlayer::PlayerData& player,
                                    const GameCatalog::CardsCatalog& cardsCatalog);

/// The contents of a free chest, or one that has opened by itself: gold and the chest's card parts.
GamePlayer::Rewards GetOpenedChestRewards(const GamePlayer::PlayerData& player,
                                          const GameCatalog::CardsCatalog& cardsCatalog);

/// The contents of a chest that was opened with gems: gold and five parts of the player's first card.
GamePlayer::Rewards GetSpeedupRewards(const GamePlayer::PlayerData& player);

/// What a shop item gives; a chest's contents are drawn from its chances on the first map.
GamePlayer::Rewards GetShopItemRewards(const GameCatalog::ShopItemDefinition& item,
                                       const GamePlayer::PlayerData& player,
                                       const GameCatalog::ChestsChancesCatalog& chestsChancesCatalog,
                                       const GameCatalog::CardsCatalog& cardsCatalog);

/// What a battle gives: gold and a closed chest of a random type.
GamePlayer::Rewards GetBattleRewards(const GamePlayer::PlayerData& player,
                                     const GameCatalog::ChestsCatalog& chestsCatalog);

}  // namespace GameServer
