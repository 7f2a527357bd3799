#pragma once

#include "model/player/CardData.h"

namespace Game {

/// A confirmed card upgrade, as it is reported to analytics.
class CardUpgradeInfo {
public:
  CardUpgradeInfo(std::shared_ptr<GamePlayer::PlayerData> player, std::shared_ptr<GamePlayer::CardData> card,
                  std::shared_ptr<GameCatalog::CardParameterLevel> level)
      : playerData(std::move(player)), cardData(std::move(card)), cardParameterLevel(std::move(level)) {}

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayerData() const { return playerData; }
  const std::shared_ptr<GamePlayer::CardData>& GetCardData() const { return cardData; }
  /// The costs and the XP of the upgrade; may be null.
  const std::shared_ptr<GameCatalog::CardParameterLevel>& GetCardParameterLevel() const {
    return cardParameterLevel;
  }

private:
  std::shared_ptr<GamePlayer::PlayerData> playerData;
  std::shared_ptr<GamePlayer::CardData> cardData;
  std::shared_ptr<GameCatalog::CardParameterLevel> cardParameterLevel;
};

}  // namespace Game
