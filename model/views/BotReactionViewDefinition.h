#pragma once

#include "model/battle/BattleMessageType.h"
#include "model/catalogs/BaseCatalog.h"
#include "model/views/BotReactionTrigger.h"

namespace GameCatalog {

/// One chat reaction of the computer opponent.
class BotReactionViewDefinition final : public BaseCatalogEntry {
public:
  BotReactionViewDefinition() = default;
  BotReactionViewDefinition(std::string reactionId, Game::BotReactionTrigger trigger, TargetTeamType team,
                            int chance, std::vector<BattleMessageType> messages, fint triggerAmount,
                            fint window);
  static void Describe(Class<BotReactionViewDefinition>& c);

  Game::BotReactionTrigger GetReactionTrigger() const { return reactionTrigger; }
  /// Whom the event concerns, as the computer opponent sees it.
  TargetTeamType GetTargetTeam() const { return targetTeam; }
  /// The chance of the reaction in percent.
  int GetTriggerChance() const { return triggerChance; }
  /// The messages, one of which is sent at random.
  const std::vector<BattleMessageType>& GetReactionTypes() const { return reactionTypes; }
  fint GetAmount() const { return amount; }
  /// The trigger's time window: for UnitPreKilled, the unit must have lived less than this.
  fint GetDuration() const { return duration; }

private:
  Game::BotReactionTrigger reactionTrigger = Game::BotReactionTrigger::BattleStarted;
  TargetTeamType targetTeam = TargetTeamType::SameTeam;
  int triggerChance = 0;
  std::vector<BattleMessageType> reactionTypes;
  fint amount;
  fint duration;
};

class BotReactionsViewCatalog final : public BaseCatalog<BotReactionViewDefinition> {
public:
  BotReactionsViewCatalog() : BaseCatalog("BotReactionsViewCatalog") {}

  /// The first reaction to this event for this team, or null.
  std::shared_ptr<BotReactionViewDefinition> FindReaction(Game::BotReactionTrigger reactionTrigger,
                                                          TargetTeamType targetTeam) const;
};

}  // namespace GameCatalog
