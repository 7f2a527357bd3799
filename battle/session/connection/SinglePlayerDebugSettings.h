#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/rules/definitions/DeckConfiguration.h"
#include "foundation/Engine.h"
#include "model/battle/BattleConfigurationData.h"

namespace GameBattle {

/// A seed for something of a single-player battle, from the engine's random source.
int NewSinglePlayerSeed();

/// One card of a stored deck.
class DeckCardLevelConfiguration {
public:
  DeckCardLevelConfiguration() = default;
  DeckCardLevelConfiguration(std::string cardId, int levelIndex) : id(std::move(cardId)), level(levelIndex) {}
  explicit DeckCardLevelConfiguration(const DeckCard& deckCard);
  static void Describe(GantryEngine::Class<DeckCardLevelConfiguration>& c);

  const std::string& GetId() const { return id; }
  /// The level's index, 0 for the first.
  int GetLevel() const { return level; }
  /// The card from the installed catalogs; without a definition when they have no such card.
  DeckCard GetDeckCard() const;

private:
  std::string id;
  int level = 0;
};

/// How developers shape battles against the computer. The developer tools edit it and store it as JSON.
class SinglePlayerDebugSettings {
public:
  static constexpr const char* PREFERENCE_KEY = "SinglePlayerDebugSettings";

  static void Describe(GantryEngine::Class<SinglePlayerDebugSettings>& c);

  bool assignMainPlayerToFirstTeam = true;
  bool useDefaultConfiguration = true;  // false: battles start with GetBattleConfiguration
  bool usePlayerDefaultCards = true;    // false: the stored deck and playerLevel
  int playerLevel = 0;
  bool useOpponentDefaultCards = true;  // false: the stored deck and opponentLevel
  int opponentLevel = 0;
  float simulatedSendDelay = 0.25F;  // seconds

  /// The custom rules. They start as the default ones of the game constants at the first call.
  const std::shared_ptr<BattleConfigurationData>& GetBattleConfiguration();
  void SetBattleConfiguration(std::shared_ptr<BattleConfigurationData> value) {
    battleConfiguration = std::move(value);
  }

  // A stored deck loses the cards that cannot be built; the default deck stands in when fewer than five are
  // left.
  /// The deck that the player's side is given.
  DeckConfiguration GetPlayerDeckConfiguration() const;
  void SetPlayerDeckConfiguration(const DeckConfiguration& deckConfiguration);
  DeckConfiguration GetOpponentDeckConfiguration() const;
  void SetOpponentDeckConfiguration(const DeckConfiguration& deckConfiguration);
  /// All enabled cards that can be built, at their first level, in a new random order.
  static DeckConfiguration GetDefaultDeckConfiguration();

private:
  using StoredDeck = Optional<std::vector<DeckCardLevelConfiguration>>;

  static StoredDeck Store(const DeckConfiguration& deckConfiguration);
  static DeckConfiguration Restore(const StoredDeck& stored);

  std::shared_ptr<BattleConfigurationData> battleConfiguration;
  StoredDeck playerDeck;
  StoredDeck opponentDeck;
};

}  // namespace GameBattle
