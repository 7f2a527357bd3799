#pragma once

// A quest stores no progress. It remembers where a lifetime counter of the player stood when it was given,
// and its progress is the counter's growth since.

#include "model/player/Records.h"

namespace GameQuest {

/// The kinds of quest, as the quests catalog names them.
namespace QuestType {
inline constexpr char SIMPLE_VICTORIES[] = "SimpleVictoriesQuest";
inline constexpr char FULL_SCORE_VICTORIES[] = "FullScoreVictoriesQuest";
inline constexpr char SHIPS_DESTROYED[] = "ShipsDestroyedQuest";
}  // namespace QuestType

/// A quest that the catalog lacks shows 0 of 1 and is never completed.
class QuestData {
public:
  /// The empty quest, which stands for none.
  QuestData() = default;
  QuestData(std::string questId, std::int64_t expiration, int startProgress, bool isClaimed);
  static void Describe(GantryEngine::Class<QuestData>& c);

  /// The quest's id in the quests catalog.
  const std::string& GetId() const { return id; }
  /// Whether this is a quest, and not the empty one.
  bool IsValid() const { return !id.empty(); }
  std::int64_t GetExpirationTime() const { return expirationTime; }
  /// The seconds until the quest expires.
  int GetRemainingSeconds(std::int64_t now) const { return GamePlayer::SecondsUntil(expirationTime, now); }
  /// The counter's value when the quest was given.
  int GetQuestStartProgress() const { return questStartProgress; }
  bool Claimed() const { return claimed; }
  void SetClaimed(bool value) { claimed = value; }

  /// The catalog's entry for the quest, or null.
  std::shared_ptr<GameCatalog::QuestDefinition> GetDefinition(const GameCatalog::QuestsCatalog& quests) const;
  /// The goal to reach.
  int GetTargetAmount(const GameCatalog::QuestsCatalog& quests) const;
  /// The progress, from 0 to the goal.
  int GetProgressAmount(const GameCatalog::QuestsCatalog& quests, const GamePlayer::PlayerData& player) const;
  bool IsCompleted(const GameCatalog::QuestsCatalog& quests, const GamePlayer::PlayerData& player) const;
  /// Whether the quest is completed and not claimed yet.
  bool CanBeClaimed(const GameCatalog::QuestsCatalog& quests, const GamePlayer::PlayerData& player) const;

  void CheatSetExpirationTime(int time) { expirationTime = time; }
  /// Moves the starting value so that this much remains to be done.
  void CheatSetRemainingAmount(int remainingAmount, const GameCatalog::QuestsCatalog& quests,
                               const GamePlayer::PlayerData& player);

  std::string ToString() const;
  bool operator==(const QuestData&) const = default;

private:
  std::string id;
  std::int64_t expirationTime = 0;
  int questStartProgress = 0;
  bool claimed = false;
};

/// Holds the player's one active quest.
class QuestsData {
public:
  QuestsData() = default;
  explicit QuestsData(std::shared_ptr<QuestData> quest) : activeQuest(std::move(quest)) {}
  static void Describe(GantryEngine::Class<QuestsData>& c);

  /// The active quest; never null, but the empty quest when there is none.
  const std::shared_ptr<QuestData>& GetActiveQuest() const;
  void SetActiveQuest(std::shared_ptr<QuestData> quest) { activeQuest = std::move(quest); }

  std::string ToString() const { return "ActiveQuest: " + GetActiveQuest()->ToString(); }
  bool operator==(const QuestsData& other) const { return *GetActiveQuest() == *other.GetActiveQuest(); }

private:
  mutable std::shared_ptr<QuestData> activeQuest =
      std::make_shared<QuestData>();  // a reply may leave it null
};

}  // namespace GameQuest
