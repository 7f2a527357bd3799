/*
 * Holds the player's statistics as plain values: a block of battle counters inside a record with
 * the top rating and the number of name changes. The setters store what they get, without range
 * checks or links between fields, so callers must keep the figures consistent. Equality compares
 * all fields.
 */
#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

/// Lifetime counters of multiplayer battles. Quests measure their growth.
class MatchStatsData {
public:
  static void Describe(GantryEngine::Class<MatchStatsData>& c);

  int GetMultiplayerPlayed() const { return multiplayerPlayed; }
  // Stored on its own and not derived from wins and losses, so whoever records a battle has to
  // update each counter concerned.
  void SetMultiplayerPlayed(int value) { multiplayerPlayed = value; }
  int GetMultiplayerWon() const { return multiplayerWon; }
  void SetMultiplayerWon(int value) { multiplayerWon = value; }
  int GetMultiplayerLost() const { return multiplayerLost; }
  void SetMultiplayerLost(int value) { multiplayerLost = value; }
  int GetMultiplayerWonFullScore() const { return multiplayerWonFullScore; }
  void SetMultiplayerWonFullScore(int value) { multiplayerWonFullScore = value; }
  int GetOpponentShipsDestroyed() const { return opponentShipsDestroyed; }
  void SetOpponentShipsDestroyed(int value) { opponentShipsDestroyed = value; }

  std::string ToString() const;
  bool operator==(const MatchStatsData&) const = default;

private:
  int multiplayerPlayed = 0;
  int multiplayerWon = 0;
  int multiplayerLost = 0;
  int multiplayerWonFullScore = 0;
  int opponentShipsDestroyed = 0;
};

class PlayerStatsData {
public:
  static void Describe(GantryEngine::Class<PlayerStatsData>& c);

  /// The highest matchmaking rating that the player has reached.
  int GetMaxMmr() const { return maxMMR; }
  // Doesn't compare with the old value; a caller that passes a lower rating lowers the maximum.
  void SetMaxMmr(int value) { maxMMR = value; }
  int GetNameChanges() const { return nameChanges; }
  void SetNameChanges(int value) { nameChanges = value; }
  // Gives write access to the counters in place, so single ones can change without replacing the
  // block.
  MatchStatsData& GetMatchStats() { return matchStats; }
  const MatchStatsData& GetMatchStats() const { return matchStats; }
  void SetMatchStats(const MatchStatsData& value) { matchStats = value; }

  std::string ToString() const;
  bool operator==(const PlayerStatsData&) const = default;

private:
  int maxMMR = 0;
  int nameChanges = 0;
  MatchStatsData matchStats;
};

}  // namespace GamePlayer
