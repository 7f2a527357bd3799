#pragma once

// The pages that change the player through server cheats. They read every value anew in each pass, so a reply
// shows as soon as it has arrived.

#include <string>
#include <vector>

namespace Game::CheatMenu {

/// Draws the rows for gold, gems, level, XP and rating.
void DrawPlayerAmounts();
/// Draws the page of the chest slots; the arguments keep what the next added chest is to be.
void DrawPlayerChests(std::string& selectedChestId, int& selectedChestMapNumber);
void DrawPlayerFreeChests();
/// Draws the page of the owned cards, which offers those of `cardsIds` that the player lacks.
void DrawPlayerCards(const std::vector<std::string>& cardsIds, std::string& selectedCardId);
/// Draws the page of the card parts, which offers those of `cardsIds` that the player has no part of.
void DrawPlayerCardParts(const std::vector<std::string>& cardsIds, std::string& selectedCardPartId);
/// Draws the page of the tutorial's steps.
void DrawPlayerTutorial();
/// Draws the page of the day's gold rewards.
void DrawPlayerRewardsReceivedToday();
/// Draws the page of the active quest.
void DrawPlayerQuests();

}  // namespace Game::CheatMenu
