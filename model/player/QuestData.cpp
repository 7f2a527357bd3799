/*
 * Computes quest progress on demand from the player's counters and the quests catalog. The
 * definition is looked up by id, selects a calculator for the right counter, and the growth since
 * the stored start is clamped to the goal. Completion and claiming build on that figure, so they
 * need the same catalog and player.
 */
#include "model/player/QuestData.h"

#include "engine/registry/Conversion.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/QuestProgressCalculator.h"

namespace GameQuest {

using GameCatalog::QuestDefinition;
using GameCatalog::QuestsCatalog;
using GamePlayer::PlayerData;

namespace {

std::int64_t QuestCounter(const QuestDefinition& definition, const PlayerData& player) {
  return QuestProgressCalculatorFactory::BuildProgressCalculator(definition)->GetProgress(definition, player);
}

int ClampToGoal(std::int64_t progress, const QuestDefinition& definition) {
  // The upper limit is applied first, so the result is never negative, even for a goal below 0.
  return std::max(0, std::min(GamePlayer::ClampToInt(progress), definition.GetGoalAmount()));
}

}  // namespace

QuestData::QuestData(std::string questId, std::int64_t expiration, int startProgress, bool isClaimed)
    : id(std::move(questId)),
      expirationTime(expiration),
      questStartProgress(startProgress),
      claimed(isClaimed) {}

void QuestData::Describe(GantryEngine::Class<QuestData>& c) {
  c.Name("GameQuest.Model.QuestData")
      .JsonFields()
      .Field<&QuestData::id>("id")
      .Field<&QuestData::expirationTime>("expirationTime")
      .Field<&QuestData::questStartProgress>("questStartProgress")
      .Field<&QuestData::claimed>("claimed");
}

std::shared_ptr<QuestDefinition> QuestData::GetDefinition(const QuestsCatalog& quests) const {
  return quests.FindById(id);
}

int QuestData::GetTargetAmount(const QuestsCatalog& quests) const {
  const auto definition = GetDefinition(quests);
  // The 1 pairs with the progress of 0 for an unknown quest, which keeps it from counting as
  // completed.
  return definition ? definition->GetGoalAmount() : 1;
}

int QuestData::GetProgressAmount(const QuestsCatalog& quests, const PlayerData& player) const {
  const auto definition = GetDefinition(quests);
  // With a start of 40, a counter at 47 and a goal of 5, the growth of 7 shows as 5. A counter
  // below its start shows 0.
  return definition ? ClampToGoal(QuestCounter(*definition, player) - questStartProgress, *definition) : 0;
}

bool QuestData::IsCompleted(const QuestsCatalog& quests, const PlayerData& player) const {
  return GetProgressAmount(quests, player) >= GetTargetAmount(quests);
}

bool QuestData::CanBeClaimed(const QuestsCatalog& quests, const PlayerData& player) const {
  return !claimed && IsCompleted(quests, player);
}

void QuestData::CheatSetRemainingAmount(int remainingAmount, const QuestsCatalog& quests,
                                        const PlayerData& player) {
  const auto definition = GetDefinition(quests);
  if (!definition) return;
  const int progress = ClampToGoal(std::int64_t{definition->GetGoalAmount()} - remainingAmount, *definition);
  // With a goal of 10, 3 remaining and a counter at 20, progress is 7 and the start becomes 13.
  // The start turns negative when the counter is smaller than the wanted progress.
  questStartProgress = GamePlayer::ClampToInt(QuestCounter(*definition, player) - progress);
}

std::string QuestData::ToString() const { return GantryEngine::FieldsText(this); }

void QuestsData::Describe(GantryEngine::Class<QuestsData>& c) {
  c.Name("GameQuest.Model.QuestsData").JsonFields().Field<&QuestsData::activeQuest>("activeQuest");
}

const std::shared_ptr<QuestData>& QuestsData::GetActiveQuest() const {
  // Fills in the empty quest even on a const object, which is why the member is mutable. It is
  // stored, so later calls return the same instance and changes made through it last.
  if (activeQuest == nullptr) activeQuest = std::make_shared<QuestData>();
  return activeQuest;
}

}  // namespace GameQuest
