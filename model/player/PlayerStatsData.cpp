/*
 * Registers the battle counters and the player's statistics under their JSON names and turns them
 * into text. The counters sit as a nested object inside the statistics, and the text nests in the
 * same way.
 */
#include "model/player/PlayerStatsData.h"

#include "engine/registry/Conversion.h"

namespace GamePlayer {

void MatchStatsData::Describe(GantryEngine::Class<MatchStatsData>& c) {
  c.Name("GamePlayer.Model.Stats.MatchStatsData")
      .JsonFields()
      .Field<&MatchStatsData::multiplayerPlayed>("multiplayerPlayed")
      .Field<&MatchStatsData::multiplayerWon>("multiplayerWon")
      .Field<&MatchStatsData::multiplayerLost>("multiplayerLost")
      .Field<&MatchStatsData::multiplayerWonFullScore>("multiplayerWonFullScore")
      .Field<&MatchStatsData::opponentShipsDestroyed>("opponentShipsDestroyed");
}

std::string MatchStatsData::ToString() const { return GantryEngine::FieldsText(this); }

void PlayerStatsData::Describe(GantryEngine::Class<PlayerStatsData>& c) {
  c.Name("GamePlayer.Model.Stats.PlayerStatsData")
      .JsonFields()
      .Field<&PlayerStatsData::maxMMR>("maxMMR")
      .Field<&PlayerStatsData::nameChanges>("nameChanges")
      .Field<&PlayerStatsData::matchStats>("matchStats");
}

std::string PlayerStatsData::ToString() const {
  // Built by hand, so a new field has to be added here as well as in the registration. The labels
  // differ in spelling from the JSON names.
  return "MaxMmr: " + std::to_string(maxMMR) + ", NameChanges: " + std::to_string(nameChanges) +
         ", MatchStats: " + matchStats.ToString();
}

}  // namespace GamePlayer
