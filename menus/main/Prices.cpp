/*
 * Reads the player's balances and opens the popups that refuse a purchase. Both getters need a
 * player to be present.
 */
#include "menus/main/Prices.h"

#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "ui/common/popups/MessagePopup.h"

namespace Game::Prices {

int GetGold() { return GamePlayer::GameData::GetPlayer()->GetInventory().GetGold().GetAmount(); }

int GetGems() { return GamePlayer::GameData::GetPlayer()->GetInventory().GetGems().GetAmount(); }

void ShowNotEnoughGold() { MessagePopup::Show("TID_not_enough_coins", "TID_short_on_coins", {}, nullptr); }

// The first text id is fixed; callers vary only the second and its values.
void ShowNotEnoughGems(std::string messageId, std::vector<std::string> values) {
  MessagePopup::Show("TID_not_enough_gems_", std::move(messageId), std::move(values), nullptr);
}

}  // namespace Game::Prices
