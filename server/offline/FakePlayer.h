#pragma once

// The player that the offline server invents at every login, and the day's card offers.

#include "model/player/PlayerData.h"

namespace GameServer {

/// A new player with the catalog's starting cards, 1000 gold and 5 gems, whose first free chest starts to
/// accrue now. Starting cards that are unknown or repeated are logged and skipped.
std::shared_ptr<GamePlayer::PlayerData> BuildFakePlayer(const GameCatalog::Catalogs& catalogs,
                                                        bool skipTutorial, std::int64_t serverTimeNow);

/// One offer for each of the common, rare and epic cards, drawn from the enabled ones and valid for the day.
GameShop::ShopCardsData BuildFakeShopCardsData(std::int64_t serverTime,
                                               const GameCatalog::CardsCatalog& cardsCatalog);

/// 23:59:59 in the device's time zone on the UTC day of `serverTime`, or on the first later day on which that
/// is at least five minutes ahead.
std::int64_t RoundToEndOfDay(std::int64_t serverTime);

}  // namespace GameServer
