/*
 * Picks, from a quest's type, a small stateless object that reads one lifetime match counter of
 * the player. The factory compares the type with the known ones, and the caller then passes the
 * player to the result's GetProgress. A new kind of quest needs both an alias of the counter
 * template and a branch in the factory.
 */
#include "model/player/QuestProgressCalculator.h"

#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"

namespace GameQuest {

namespace {

using GamePlayer::MatchStatsData;

/// Reads one of the match counters.
template <int (MatchStatsData::*COUNTER)() const>
class MatchCounterCalculator : public IQuestProgressCalculator {
public:
  int GetProgress(const GameCatalog::QuestDefinition&, const GamePlayer::PlayerData& player) const override {
    // COUNTER is fixed at compile time, so each alias below is a class of its own and no object
    // stores which counter it reads. The parentheses are needed because a call binds tighter than
    // .* does.
    return (player.GetPlayerStats().GetMatchStats().*COUNTER)();
  }
};

using QuestProgressCalculatorSimpleVictories = MatchCounterCalculator<&MatchStatsData::GetMultiplayerWon>;
using QuestProgressCalculatorFullScoreVictories =
    MatchCounterCalculator<&MatchStatsData::GetMultiplayerWonFullScore>;
using QuestProgressCalculatorShipsDestroyed =
    MatchCounterCalculator<&MatchStatsData::GetOpponentShipsDestroyed>;

class QuestProgressCalculatorDummy : public IQuestProgressCalculator {
public:
  int GetProgress(const GameCatalog::QuestDefinition&, const GamePlayer::PlayerData&) const override {
    return 0;
  }
};

}  // namespace

std::unique_ptr<IQuestProgressCalculator> QuestProgressCalculatorFactory::BuildProgressCalculator(
    const GameCatalog::QuestDefinition& questDefinition) {
  const auto& type = questDefinition.GetQuestType();
  if (type == QuestType::FULL_SCORE_VICTORIES)
    return std::make_unique<QuestProgressCalculatorFullScoreVictories>();
  if (type == QuestType::SHIPS_DESTROYED) return std::make_unique<QuestProgressCalculatorShipsDestroyed>();
  if (type == QuestType::SIMPLE_VICTORIES) return std::make_unique<QuestProgressCalculatorSimpleVictories>();
  // An unmatched type still gets an object, so the caller need not test for null.
  return std::make_unique<QuestProgressCalculatorDummy>();
}

}  // namespace GameQuest
