/*
 * Registers the daily reward counter and its expiry time, and the record that wraps them, under
 * their JSON names and prints them as text. No rule is applied here: an expired counter is not
 * reset by this code.
 */
#include "model/player/PlayerRewardsData.h"

#include "engine/registry/Conversion.h"

namespace GamePlayer {

void RewardsReceivedTodayData::Describe(GantryEngine::Class<RewardsReceivedTodayData>& c) {
  c.Name("GamePlayer.Model.Progress.RewardsReceivedTodayData")
      .JsonFields()
      .Field<&RewardsReceivedTodayData::goldRewardsReceivedToday>("goldRewardsReceivedToday")
      .Field<&RewardsReceivedTodayData::expirationServerTime>("expirationServerTime");
}

std::string RewardsReceivedTodayData::ToString() const { return GantryEngine::FieldsText(this); }

// The counters are a nested object under this one key, described by their own class above.
void PlayerRewardsData::Describe(GantryEngine::Class<PlayerRewardsData>& c) {
  c.Name("GamePlayer.Model.Progress.PlayerRewardsData")
      .JsonFields()
      .Field<&PlayerRewardsData::rewardsReceivedToday>("rewardsReceivedToday");
}

std::string PlayerRewardsData::ToString() const { return GantryEngine::FieldsText(this); }

}  // namespace GamePlayer
