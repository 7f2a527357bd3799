/*
 * Gives the four chest operations their registered names, log texts, equality and the local
 * changes that follow the server's answer. Describe lists the fields that travel, and Apply runs
 * when the reply arrives, before the caller hears of it. No request here has an optimistic step,
 * so chests, gems and rewards stay as they were until then. The chest and player pointers are not
 * described and so not sent: they lead Apply to the local objects, and the ones it uses must be
 * set by then.
 */
#include "server/operations/ChestOperations.h"

#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "server/operations/RecordHelpers.h"

namespace GamePlayer {

using namespace GameServer;
using namespace Game::CollectionUtils;
using GameAnalytics::AnalyticsManager;
using GantryEngine::Class;

// Start.

void StartOpeningChestActionResponse::Describe(Class<StartOpeningChestActionResponse>& c) {
  c.Name("GamePlayer.Actions.StartOpeningChestActionResponse").JsonFields();
  c.Field<&StartOpeningChestActionResponse::chest>("chest");
}

std::string StartOpeningChestActionResponse::ToString() const {
  return RecordText("[StartOpeningChestActionResponse: chest={0}]", {chest});
}

bool StartOpeningChestActionResponse::operator==(const StartOpeningChestActionResponse& other) const {
  return ValuesEqual(chest, other.chest);
}

void StartOpeningChestActionParameter::Describe(Class<StartOpeningChestActionParameter>& c) {
  c.Name("GamePlayer.Actions.StartOpeningChestActionParameter").JsonFields();
  // The id alone tells the server which chest is meant; the chest pointer stays local for Apply.
  c.Field<&StartOpeningChestActionParameter::chestId>("chestId");
}

void StartOpeningChestActionParameter::Apply(const Response& reply) const {
  // A reply without a chest is refused here, before the local chest is touched. The reference
  // points into the chest that the reply owns, so it stays valid for the analytics step below.
  const ChestData& opening = *Required(reply.GetChest(), "the reply's chest");
  chest->StartOpening(opening);
  // This request holds no player, so the current one is looked up. Without one the chest still
  // starts opening and only the analytics event is skipped.
  if (const auto& player = GameData::GetPlayer())
    AnalyticsManager::IfAvailable(
        [&](AnalyticsManager& analytics) { analytics.ChestOpening(*player, opening); });
}

std::string StartOpeningChestActionParameter::ToString() const {
  return RecordText("[StartOpeningChestActionParameter: chest={0}]", {chest});
}

// Finish.

void FinishOpeningChestActionResponse::Describe(Class<FinishOpeningChestActionResponse>& c) {
  c.Name("GamePlayer.Actions.FinishOpeningChestActionResponse").JsonFields();
  c.Field<&FinishOpeningChestActionResponse::rewards>("rewards");
  // The rewards are checked once they have been read, so Apply does no check of its own.
  c.AfterReading<&FinishOpeningChestActionResponse::OnDeserialized>();
}

std::string FinishOpeningChestActionResponse::ToString() const {
  return RecordText("[FinishOpeningChestActionResponse: rewards={0}]", {JoinedText(rewards)});
}

bool FinishOpeningChestActionResponse::operator==(const FinishOpeningChestActionResponse& other) const {
  return ArraysEqual(rewards, other.rewards);
}

void FinishOpeningChestActionParameter::Describe(Class<FinishOpeningChestActionParameter>& c) {
  c.Name("GamePlayer.Actions.FinishOpeningChestActionParameter").JsonFields();
  c.Field<&FinishOpeningChestActionParameter::chestId>("chestId");
}

void FinishOpeningChestActionParameter::Apply(const Response& reply) const {
  // The time is the one stored when the request was made, not when the reply came. For a request
  // made at 1000 and answered at 1030, the inventory is given 1000.
  player->GetInventory().GetChests().FinishOpeningChest(*chest, serverTime);
  // If giving the rewards throws, the operation fails with the chest already removed; nothing here
  // puts it back.
  player->ApplyRewards(reply.GetRewards());
}

std::string FinishOpeningChestActionParameter::ToString() const {
  return RecordText("[FinishOpeningChestActionParameter: player={0}, chest={1}, serverTime={2}, chestId={3}]",
                    {player, chest, serverTime, chestId});
}

// Speed up.

void SpeedupOpeningChestActionResponse::Describe(Class<SpeedupOpeningChestActionResponse>& c) {
  c.Name("GamePlayer.Actions.SpeedupOpeningChestActionResponse").JsonFields();
  c.Field<&SpeedupOpeningChestActionResponse::rewards>("rewards");
  c.Field<&SpeedupOpeningChestActionResponse::costInGems>("costInGems");
  c.AfterReading<&SpeedupOpeningChestActionResponse::OnDeserialized>();
}

std::string SpeedupOpeningChestActionResponse::ToString() const {
  return RecordText("[SpeedupOpeningChestActionResponse: rewards={0} costInGems={1}]",
                    {JoinedText(rewards), costInGems});
}

bool SpeedupOpeningChestActionResponse::operator==(const SpeedupOpeningChestActionResponse& other) const {
  return ArraysEqual(rewards, other.rewards) && costInGems == other.costInGems;
}

void SpeedupOpeningChestActionParameter::Describe(Class<SpeedupOpeningChestActionParameter>& c) {
  c.Name("GamePlayer.Actions.SpeedupOpeningChestActionParameter").JsonFields();
  c.Field<&SpeedupOpeningChestActionParameter::chestId>("chestId");
}

void SpeedupOpeningChestActionParameter::Apply(const Response& reply) const {
  const ChestData spedUp = *chest;  // the chest itself is emptied
  player->GetInventory().GetChests().SpeedupOpeningChest(*chest, serverTime);
  // The charge is the reply's figure, not one worked out from the chests catalog: with costInGems
  // at 12, exactly 12 is passed on for removal.
  player->GetInventory().GetGems().Remove(reply.GetCostInGems());
  player->ApplyRewards(reply.GetRewards());
  // Comes last, so no event is sent when a step above throws. It gets the copy, which still
  // describes the chest as it was before opening.
  AnalyticsManager::IfAvailable([&](AnalyticsManager& analytics) { analytics.SpeedUpOpeningChest(spedUp); });
}

std::string SpeedupOpeningChestActionParameter::ToString() const {
  // A text made after Apply shows the chest as Apply left it, while chestId keeps the number taken
  // when the request was built.
  return RecordText(
      "[SpeedupOpeningChestActionParameter: player={0}, chest={1}, serverTime={2}, chestId={3}]",
      {player, chest, serverTime, chestId});
}

// Free chest.

void OpenFreeChestActionResponse::Describe(Class<OpenFreeChestActionResponse>& c) {
  c.Name("GamePlayer.Actions.OpenFreeChestActionResponse").JsonFields();
  c.Field<&OpenFreeChestActionResponse::rewards>("rewards");
  c.Field<&OpenFreeChestActionResponse::newLastChestOpeningServerTime>("newLastChestOpeningServerTime");
  c.AfterReading<&OpenFreeChestActionResponse::OnDeserialized>();
}

std::string OpenFreeChestActionResponse::ToString() const {
  return RecordText("Rewards: {0}, NewLastChestOpeningServerTime: {1}",
                    {JoinedText(rewards), newLastChestOpeningServerTime});
}

bool OpenFreeChestActionResponse::operator==(const OpenFreeChestActionResponse& other) const {
  return ArraysEqual(rewards, other.rewards) &&
         newLastChestOpeningServerTime == other.newLastChestOpeningServerTime;
}

void OpenFreeChestActionParameter::Describe(Class<OpenFreeChestActionParameter>& c) {
  // No field is registered, so the request sends no data of its own; the player is there for
  // Apply.
  c.Name("GamePlayer.Actions.OpenFreeChestActionParameter");
}

void OpenFreeChestActionParameter::Apply(const Response& reply) const {
  // The new reference time comes from the reply and is not computed from a local clock, which
  // keeps the local free chests in step with the server.
  player->GetFreeChest().SetLastChestOpeningServerTime(reply.GetNewLastChestOpeningServerTime());
  player->ApplyRewards(reply.GetRewards());
}

std::string OpenFreeChestActionParameter::ToString() const { return RecordText("Player: {0}", {player}); }

}  // namespace GamePlayer
