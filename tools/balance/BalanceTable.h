#pragma once

// What battles between two computers with random decks say about the cards. A battle depends on its seed
// alone, so a table comes out the same on any number of threads.

#include <ostream>

#include "tools/balance/CatalogBattle.h"

namespace GameBalance {

struct BattleOutcome {
  std::array<DeckConfiguration, 2> decks;  // of Team1 and Team2
  BattleResult result;
  int seconds = 0;
  bool suddenDeath = false;
  std::vector<std::string> errors;
};

/// Plays one battle between two random decks, with cards at this level and main ships to match.
BattleOutcome PlayRandomBattle(const Catalogs& catalogs, int seed, int level);

class BalanceTable {
public:
  /// Counts one battle.
  void Add(const BattleOutcome& outcome);
  /// Prints every figure beside its target. Returns whether all are met and no battle logged an error.
  bool Print(std::ostream& out) const;

private:
  struct Score {
    int won = 0, decided = 0;
  };

  std::map<std::string, Score> cards;  // of the decks that hold a card, by its id
  std::map<std::string, int> errors;   // how often each was logged
  int battles = 0, draws = 0, firstTeamWins = 0;
  int overTwoMinutes = 0, suddenDeaths = 0, fullScores = 0;
};

}  // namespace GameBalance
