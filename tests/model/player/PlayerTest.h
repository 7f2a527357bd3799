/*
 * Gives tests of the player's rules a small, known set of catalogs to start from. Constructing the
 * fixture hands the model's registration to the base class and then loads the set behind the one
 * shared catalogs instance, through which tests read it back. A test that needs certain constants
 * loads the set again with its own entries before it relies on them.
 */
#pragma once

#include "foundation/utils/JsonUtils.h"
#include "model/RegisterModel.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"
#include "tests/foundation/HeadlessTest.h"

/// Catalogs with round numbers, so that the player's rules are tested apart from the game's balance.
class PlayerTest : public HeadlessTest {
protected:
  PlayerTest() : HeadlessTest({Game::RegisterModel}) { Install(); }

  /// Installs the catalogs with these entries of the constants catalog.
  static void Install(const std::string& constants = "") {
    // The constants are pasted between the brackets as they stand, so several entries need commas
    // between them and none at the end; the empty default gives an empty list.
    GameCatalog::Catalogs::LoadFromJson(R"({"GameConstants": {"entries": [)" + constants + R"(]},
      "PlayerLevels": {"entries": [
        {"Id": "0"}, {"Id": "1", "Level": 1, "XP": 100}, {"Id": "2", "Level": 2, "XP": 200}]},
      "CardsParametersLevels": {"entries": [
        {"Id": "0"}, {"Id": "1", "Level": 1, "UpgradeCostCardParts": 2, "UpgradeCostGold": 5},
        {"Id": "2", "Level": 2, "UpgradeCostCardParts": 4, "UpgradeCostGold": 20}]},
      "Cards": {"entries": [{"Id": "a"}, {"Id": "b"}]},
      "CardsLevels": {"entries": [{"Id": "a0", "CardId": "a"}, {"Id": "b0", "CardId": "b"}]},
      "Maps": {"entries": [{"Id": "near"}, {"Id": "far", "MapNumber": 1, "MMR": 400}]},
      "Chests": {"entries": [{"Id": "wood", "Duration": 601}]},
      "QuestDefinition": {"entries": [
        {"Id": "win", "QuestType": "SimpleVictoriesQuest", "GoalAmount": 3},
        {"Id": "full", "QuestType": "FullScoreVictoriesQuest", "GoalAmount": 30},
        {"Id": "sink", "QuestType": "ShipsDestroyedQuest", "GoalAmount": 30},
        {"Id": "odd", "QuestType": "Unknown", "GoalAmount": 3}]},
      "Units": {}, "UnitsLevels": {}, "ChestChances": {}, "ShopItems": {}, "PowerUps": {},
      "PowerUpsLevels": {}, "TutorialProgress": {}})");
  }

  static const GameCatalog::Catalogs& Installed() { return GameCatalog::Catalogs::Instance(); }
};
