/*
 * Builds the rewards, names their fields for the registry and compares them by content. A reward
 * is one flat record: the type tells which of the id, chest and card matter, and the rest stay
 * empty or null.
 */
#include "model/player/RewardData.h"

#include "engine/registry/Conversion.h"
#include "foundation/collections/CollectionUtils.h"

namespace GamePlayer {

RewardData::RewardData(std::string type, std::string id, int quantity, std::shared_ptr<CardData> unlockedCard)
    : rewardType(std::move(type)), rewardId(std::move(id)), amount(quantity), card(std::move(unlockedCard)) {}

// The id stays empty here, since the chest object itself tells what is given.
RewardData::RewardData(std::shared_ptr<ChestData> givenChest)
    : rewardType(RewardType::Chest), amount(1), chest(std::move(givenChest)) {}

void RewardData::Describe(GantryEngine::Class<RewardData>& c) {
  c.Name("GamePlayer.Model.Reward.RewardData")
      .JsonFields()
      .Field<&RewardData::rewardType>("rewardType")
      .Field<&RewardData::rewardId>("rewardId")
      .Field<&RewardData::amount>("amount")
      .Field<&RewardData::chest>("chest")
      .Field<&RewardData::card>("card");
}

std::string RewardData::ToString() const { return GantryEngine::FieldsText(this); }

bool RewardData::operator==(const RewardData& other) const {
  using Game::CollectionUtils::ValuesEqual;
  // A plain == on the two shared pointers would compare addresses, and equal rewards from two
  // replies would then differ.
  return rewardType == other.rewardType && rewardId == other.rewardId && amount == other.amount &&
         ValuesEqual(chest, other.chest) && ValuesEqual(card, other.card);
}

}  // namespace GamePlayer
