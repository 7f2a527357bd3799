/*
 * Implements the claim and the refresh of the active quest: what is registered for reading
 * replies, the log texts, and the local change each reply brings. Neither request registers a
 * field, so the player they hold is not sent and only lets Apply reach the local quests.
 */
#include "server/operations/QuestOperations.h"

#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GameQuest {

using namespace GameServer;
using namespace Game::CollectionUtils;
using GantryEngine::Class;

// Claim.

void ClaimActiveQuestActionResponse::Describe(Class<ClaimActiveQuestActionResponse>& c) {
  c.Name("GameQuest.Actions.ClaimActiveQuestActionResponse").JsonFields();
  c.Field<&ClaimActiveQuestActionResponse::rewardResponses>("rewardResponses");
  c.AfterReading<&ClaimActiveQuestActionResponse::OnDeserialized>();
}

std::string ClaimActiveQuestActionResponse::ToString() const {
  return "RewardResponses: " + JoinedText(rewardResponses);
}

bool ClaimActiveQuestActionResponse::operator==(const ClaimActiveQuestActionResponse& other) const {
  return ArraysEqual(rewardResponses, other.rewardResponses);
}

void ClaimActiveQuestActionParameter::Describe(Class<ClaimActiveQuestActionParameter>& c) {
  c.Name("GameQuest.Actions.ClaimActiveQuestActionParameter");
}

void ClaimActiveQuestActionParameter::Apply(const Response& reply) const {
  // The rewards come first: if giving them throws, the quest is not marked and the operation
  // fails.
  player->ApplyRewards(reply.GetRewardResponses());
  // The quest is looked up when the reply arrives, not when the request was made, so an active
  // quest must still be there at that moment.
  player->GetQuests().GetActiveQuest()->SetClaimed(true);
}

std::string ClaimActiveQuestActionParameter::ToString() const { return RecordText("Player: {0}", {player}); }

// Refresh.

void RefreshActiveQuestActionResponse::Describe(Class<RefreshActiveQuestActionResponse>& c) {
  c.Name("GameQuest.Actions.RefreshActiveQuestActionResponse").JsonFields();
  c.Field<&RefreshActiveQuestActionResponse::newQuest>("newQuest");
}

std::string RefreshActiveQuestActionResponse::ToString() const {
  return RecordText("NewQuest: {0}", {newQuest});
}

bool RefreshActiveQuestActionResponse::operator==(const RefreshActiveQuestActionResponse& other) const {
  return ValuesEqual(newQuest, other.newQuest);
}

void RefreshActiveQuestActionParameter::Describe(Class<RefreshActiveQuestActionParameter>& c) {
  c.Name("GameQuest.Actions.RefreshActiveQuestActionParameter");
}

void RefreshActiveQuestActionParameter::Apply(const Response& reply) const {
  // A missing quest is refused before the setter runs, so the current active quest then stays in
  // place. Otherwise the player's quests and the reply are given the same quest pointer.
  player->GetQuests().SetActiveQuest(Required(reply.GetNewQuest(), "the reply's quest"));
}

std::string RefreshActiveQuestActionParameter::ToString() const {
  return RecordText("Player: {0}", {player});
}

}  // namespace GameQuest
