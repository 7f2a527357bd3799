/*
 * Plays seeded battles between random decks and sums their outcomes into percentages with targets.
 * PlayRandomBattle keeps its generator and battle local and returns the decks beside the result,
 * so calls can be spread over threads; BalanceTable has no lock and is filled afterwards. Add only
 * counts, and Print derives the figures and the verdict from the counts.
 */
#include "tools/balance/BalanceTable.h"

#include <iomanip>
#include <random>

#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace GameBalance {

namespace {

/// The player level that stands as high among the player levels as this one among the card levels.
int GetMatchingPlayerLevel(const Catalogs& catalogs, int cardLevel) {
  // GetMaxCardLevelByRarity is one above the highest level, as levels count from 0.
  const int topCardLevel =
      catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(CardRarity::Common) - 1;
  // Multiplied before the integer division to keep precision: card level 5 of a top 10, with 21
  // player levels, gives 5 * 20 / 10 = 10. The max prevents a division by zero when there is a
  // single card level.
  return cardLevel * (catalogs.GetPlayerLevels().GetMaxLevel() - 1) / std::max(topCardLevel, 1);
}

}  // namespace

BattleOutcome PlayRandomBattle(const Catalogs& catalogs, int seed, int level) {
  // One generator serves the battle's seed and then both shuffles, so adding or reordering a draw
  // changes what every seed plays.
  std::mt19937 random(seed);
  CatalogBattle battle(catalogs, static_cast<int>(random() % 999999),
                       GetMatchingPlayerLevel(catalogs, level));
  BattleOutcome outcome;
  const std::size_t deckSize = GamePlayer::GameData::GetGameConstants().GetNumberOfCardsInDeck();
  for (DeckConfiguration& deck : outcome.decks) {
    deck = GetEnabledCards(catalogs, level);
    std::shuffle(deck.selectedCards.begin(), deck.selectedCards.end(), random);
    // With fewer enabled cards than a deck holds, the deck takes them all.
    deck.selectedCards.resize(std::min(deckSize, deck.selectedCards.size()));
  }
  battle.AddComputer(PlayerTeam::Team1, outcome.decks[0]);
  battle.AddComputer(PlayerTeam::Team2, outcome.decks[1]);
  battle.RunToEnd();

  outcome.result = battle.GetBattle().GetBattleResult();
  outcome.seconds = battle.GetBattle().GetBattleStats().duration;
  outcome.suddenDeath = battle.GetBattle().PlayingSuddenDeath();
  outcome.errors = battle.GetErrors();
  return outcome;
}

void BalanceTable::Add(const BattleOutcome& outcome) {
  battles++;
  overTwoMinutes += outcome.seconds > 120;
  suddenDeaths += outcome.suddenDeath;
  for (const std::string& error : outcome.errors) errors[error]++;

  const PlayerTeam winner = outcome.result.winningPlayerTeam;
  if (winner == PlayerTeam::None) {
    draws++;
    // Cards are scored in decided battles only, which is why Print divides wins by battles minus
    // draws.
    return;
  }
  firstTeamWins += winner == PlayerTeam::Team1;
  fullScores += outcome.result.IsFullScore();
  const DeckConfiguration& winningDeck = outcome.decks[winner == PlayerTeam::Team1 ? 0 : 1];
  for (const DeckConfiguration& deck : outcome.decks)
    for (const DeckCard& card : deck.selectedCards) {
      Score& score = cards[card.definition->GetId()];
      score.decided++;
      // Decks are told apart by address, not content. A card held by both decks gains two decided
      // and one won, which pulls it towards 50 %.
      score.won += &deck == &winningDeck;
    }
}

bool BalanceTable::Print(std::ostream& out) const {
  bool allMet = errors.empty();
  const auto row = [&](const std::string& name, int count, int total, int least = 0, int most = 100) {
    // A total of 0 gives 0 %, which misses a target with a lower bound: a table without battles
    // does not pass.
    const double percent = total == 0 ? 0 : 100.0 * count / total;
    // Compares the unrounded figure, so 58.04 is printed as 58.0 and still misses a limit of 58.
    const bool met = percent >= least && percent <= most;
    allMet = allMet && met;
    out << std::left << std::setw(28) << name << std::right << std::fixed << std::setprecision(1)
        << std::setw(6) << percent << " % of " << std::setw(5) << total;
    // Rows left at 0 to 100 are for information and cannot fail.
    if (least > 0 || most < 100) out << "   target " << least << " to " << most << (met ? "" : "   MISSED");
    out << '\n';
  };

  out << "Decided battles won by the decks that hold a card\n";
  for (const auto& [id, score] : cards) row(id, score.won, score.decided, 39, 58);
  out << "\nBattles\n";
  row("last over two minutes", overTwoMinutes, battles, 90, 100);
  row("end level", draws, battles, 0, 10);
  row("go into sudden death", suddenDeaths, battles);
  row("are won by Team1", firstTeamWins, battles - draws, 47, 53);
  row("are won with a full score", fullScores, battles - draws);
  for (const auto& [error, times] : errors) out << "Logged " << times << " times: " << error << '\n';
  return allMet;
}

}  // namespace GameBalance
