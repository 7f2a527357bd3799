#pragma once

// How the menus show a price, and how they refuse a player who cannot pay it.

#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "ui/common/Namespaces.h"

namespace Game::Prices {

/// The colour of a price that the player cannot pay.
inline constexpr Color TOO_DEAR{1, 122 / 255.0F, 133 / 255.0F, 1};

/// The player's gold.
int GetGold();
/// The player's gems.
int GetGems();

void ShowNotEnoughGold();
void ShowNotEnoughGems(std::string messageId = "TID_short_on_gems", std::vector<std::string> values = {});

}  // namespace Game::Prices
