/*
 * Fills the chat reactions of the computer opponent and finds the one that fits an event. A
 * reaction is chosen by its trigger and team together. Its chance, amount and duration play no
 * part in the search, so the caller has to apply them to the result.
 */
#include "model/views/BotReactionViewDefinition.h"

#include "foundation/simulation/FixedPointTypes.h"

namespace GameCatalog {

BotReactionViewDefinition::BotReactionViewDefinition(std::string reactionId, Game::BotReactionTrigger trigger,
                                                     TargetTeamType team, int chance,
                                                     std::vector<BattleMessageType> messages,
                                                     fint triggerAmount, fint window)
    : BaseCatalogEntry(std::move(reactionId)),
      reactionTrigger(trigger),
      targetTeam(team),
      triggerChance(chance),
      reactionTypes(std::move(messages)),
      amount(triggerAmount),
      duration(window) {}

void BotReactionViewDefinition::Describe(Class<BotReactionViewDefinition>& c) {
  c.Name("GameCatalog.Model.BotReactionViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&BotReactionViewDefinition::reactionTrigger>("ReactionTrigger")
      .Field<&BotReactionViewDefinition::targetTeam>("TargetTeam")
      .Field<&BotReactionViewDefinition::triggerChance>("TriggerChance")
      .Field<&BotReactionViewDefinition::reactionTypes>("ReactionTypes")
      .Field<&BotReactionViewDefinition::amount>("Amount")
      .Field<&BotReactionViewDefinition::duration>("Duration");
}

std::shared_ptr<BotReactionViewDefinition> BotReactionsViewCatalog::FindReaction(
    Game::BotReactionTrigger reactionTrigger, TargetTeamType targetTeam) const {
  // The order of the entries matters: if two share a trigger and team, the later one is never
  // returned. An entry for BattleWon with SameTeam does not answer a BattleWon for another team.
  for (const auto& reaction : entries)
    if (reaction->GetReactionTrigger() == reactionTrigger && reaction->GetTargetTeam() == targetTeam)
      return reaction;
  // Having no reaction to an event is an ordinary result, so callers must test for null.
  return nullptr;
}

}  // namespace GameCatalog
