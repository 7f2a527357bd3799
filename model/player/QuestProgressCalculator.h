#pragma once

#include "model/player/Records.h"

namespace GameQuest {

/// Reads the lifetime counter that one kind of quest measures.
class IQuestProgressCalculator {
public:
  virtual ~IQuestProgressCalculator() = default;
  /// The counter's present value.
  virtual int GetProgress(const GameCatalog::QuestDefinition& questDefinition,
                          const GamePlayer::PlayerData& player) const = 0;
};

namespace QuestProgressCalculatorFactory {

/// The calculator for the definition's kind of quest; that of an unknown kind always gives 0.
std::unique_ptr<IQuestProgressCalculator> BuildProgressCalculator(
    const GameCatalog::QuestDefinition& questDefinition);

}  // namespace QuestProgressCalculatorFactory

}  // namespace GameQuest
