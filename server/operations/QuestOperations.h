/*
 * Declares a request and a reply record for each of the two quest operations, and the actions that
 * run them. The action sends the request, hands the reply to the request's Apply, and completes
 * only if that does not throw. Both requests share the caller's player, so a change made by Apply
 * is seen by everyone who holds that player. Neither has an optimistic step, so the quests stay
 * unchanged until the reply.
 */
#pragma once

// Claiming the active quest's reward, and fetching the next quest.

#include "model/player/QuestData.h"
#include "model/player/RewardData.h"
#include "server/operations/Operation.h"

namespace GameQuest {

class ClaimActiveQuestActionResponse {
public:
  ClaimActiveQuestActionResponse() = default;
  explicit ClaimActiveQuestActionResponse(GamePlayer::Rewards rewards)
      : rewardResponses(std::move(rewards)) {}
  static void Describe(GantryEngine::Class<ClaimActiveQuestActionResponse>& c);

  /// The quest's rewards.
  const GamePlayer::Rewards& GetRewardResponses() const { return rewardResponses; }

  std::string ToString() const;
  bool operator==(const ClaimActiveQuestActionResponse& other) const;

private:
  // Registered in Describe to run after a reply has been read; a reply made with the constructor
  // does not pass through it.
  void OnDeserialized() { GamePlayer::CheckRecords(rewardResponses); }

  GamePlayer::Rewards rewardResponses;
};

/// Claims the reward of the completed active quest.
class ClaimActiveQuestActionParameter {
public:
  using Response = ClaimActiveQuestActionResponse;

  // Leaves the player null. Apply dereferences it, so a request that is to be executed needs the
  // other constructor.
  ClaimActiveQuestActionParameter() = default;
  explicit ClaimActiveQuestActionParameter(std::shared_ptr<GamePlayer::PlayerData> owner)
      : player(std::move(owner)) {}
  static void Describe(GantryEngine::Class<ClaimActiveQuestActionParameter>& c);

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayer() const { return player; }

  /// Gives the rewards and marks the quest as claimed.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  // Shared with the caller, which keeps the player alive until the reply has been applied.
  std::shared_ptr<GamePlayer::PlayerData> player;
};

class RefreshActiveQuestActionResponse {
public:
  RefreshActiveQuestActionResponse() = default;
  explicit RefreshActiveQuestActionResponse(std::shared_ptr<QuestData> quest) : newQuest(std::move(quest)) {}
  static void Describe(GantryEngine::Class<RefreshActiveQuestActionResponse>& c);

  const std::shared_ptr<QuestData>& GetNewQuest() const { return newQuest; }

  std::string ToString() const;
  bool operator==(const RefreshActiveQuestActionResponse& other) const;

private:
  // Null in a default reply, or when none was read; the request's Apply refuses that case.
  std::shared_ptr<QuestData> newQuest;
};

/// Replaces the active quest, whatever its state.
class RefreshActiveQuestActionParameter {
public:
  using Response = RefreshActiveQuestActionResponse;

  RefreshActiveQuestActionParameter() = default;
  explicit RefreshActiveQuestActionParameter(std::shared_ptr<GamePlayer::PlayerData> owner)
      : player(std::move(owner)) {}
  static void Describe(GantryEngine::Class<RefreshActiveQuestActionParameter>& c);

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayer() const { return player; }

  /// Makes the reply's quest the active one; refuses a reply without one.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  // Not among the described fields, so it never goes to the server.
  std::shared_ptr<GamePlayer::PlayerData> player;
};

using ClaimActiveQuestAction = GameServer::OperationAction<ClaimActiveQuestActionParameter>;
using RefreshActiveQuestAction = GameServer::OperationAction<RefreshActiveQuestActionParameter>;

}  // namespace GameQuest
