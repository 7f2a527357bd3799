/*
 * Defines the messages exchanged with the game server before and after a multiplayer battle, and
 * folds the battle's result into the player. The Describe methods register each message's fields
 * under their JSON names, and the matchmaking half otherwise only checks, prints and compares. The
 * rewards half changes local state: Apply takes the reply, sets the rating, gives the rewards,
 * updates the statistics with the help of the battle information, and then reports to analytics.
 * It reads the quest's state before and after those changes, so their order matters.
 */
#include "server/operations/BattleOperations.h"

#include "base/NumberText.h"
#include "model/battle/BattleInfoData.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "server/analytics/AnalyticsManager.h"
#include "server/operations/RecordHelpers.h"

namespace GameBattle {

using namespace GameServer;
using namespace Game::CollectionUtils;
using GameAnalytics::AnalyticsManager;
using GameCatalog::Catalogs;
using GamePlayer::PlayerData;
using GantryEngine::Class;

// Matchmaking.

void OpponentData::Describe(Class<OpponentData>& c) {
  c.Name("GameBattle.Actions.OpponentData").JsonFields();
  c.Field<&OpponentData::id>("id").Field<&OpponentData::level>("level");
  c.Field<&OpponentData::name>("name").Field<&OpponentData::isBot>("isBot");
}

std::string OpponentData::ToString() const {
  return RecordText("[OpponentData: id={0}, level={1}, name={2}, isBot={3}]", {id, level, name, isBot});
}

void FindOpponentActionResponse::Describe(Class<FindOpponentActionResponse>& c) {
  c.Name("GameBattle.Actions.FindOpponentActionResponse").JsonFields();
  c.Field<&FindOpponentActionResponse::battleId>("battleId");
  c.Field<&FindOpponentActionResponse::playerCards>("playerCards");
  c.Field<&FindOpponentActionResponse::opponentCards>("opponentCards");
  c.Field<&FindOpponentActionResponse::opponent>("opponent");
  c.Field<&FindOpponentActionResponse::seed>("seed");
  c.Field<&FindOpponentActionResponse::mapId>("mapId");
  c.Field<&FindOpponentActionResponse::realtimeServerUrl>("realtimeServerUrl");
  c.Field<&FindOpponentActionResponse::realtimeServerSessionKey>("realtimeServerSessionKey").Secret();
  c.Field<&FindOpponentActionResponse::extraData>("extraData");
  // The card lists are checked only after the fields above have been read. A reply that a
  // single-player battle fills in itself is not read from JSON.
  c.AfterReading<&FindOpponentActionResponse::OnDeserialized>();
}

void FindOpponentActionResponse::OnDeserialized() {
  GamePlayer::CheckRecords(playerCards);
  GamePlayer::CheckRecords(opponentCards);
}

// Leaves out the session key, which is a secret, and the opponent's cards. The numbers in braces
// are positions in the value list, so a new value has to be added to both.
std::string FindOpponentActionResponse::ToString() const {
  return RecordText(
      "[FindOpponentActionResponse: battleId={0}, playerCards={1}, opponent={2}, seed={3}, mapId={4}, "
      "realtimeServerUrl={5}, extraData={6}]",
      {battleId, JoinedText(playerCards), opponent, seed, mapId, realtimeServerUrl, extraData});
}

bool FindOpponentActionResponse::operator==(const FindOpponentActionResponse& other) const {
  return battleId == other.battleId && ArraysEqual(playerCards, other.playerCards) &&
         ValuesEqual(opponent, other.opponent) && seed == other.seed && mapId == other.mapId &&
         realtimeServerUrl == other.realtimeServerUrl &&
         realtimeServerSessionKey == other.realtimeServerSessionKey && extraData == other.extraData;
}

void FindOpponentActionParameter::Describe(Class<FindOpponentActionParameter>& c) {
  c.Name("GameBattle.Actions.FindOpponentActionParameter").JsonFields();
  c.Field<&FindOpponentActionParameter::mapId>("mapId");
  c.Field<&FindOpponentActionParameter::extraData>("extraData");
}

std::string FindOpponentActionParameter::ToString() const {
  return RecordText("[FindOpponentActionParameter: mapId={0}, extraData={1}]", {mapId, extraData});
}

// Rewards.

namespace {

// Returns false while the catalogs are unavailable, because completion is measured against the
// quest catalog. Apply then gets false both before and after its changes, and reports no finished
// quest.
bool IsActiveQuestCompleted(const PlayerData& player) {
  return Catalogs::IsAvailable() &&
         player.GetQuests().GetActiveQuest()->IsCompleted(Catalogs::Instance().GetQuests(), player);
}

// Reads the catalogs without checking for them. Apply calls it only after IsActiveQuestCompleted
// has returned true, which implies that they are available.
void SendQuestCompletedToAnalytics(AnalyticsManager& analytics, const PlayerData& player) {
  const GameQuest::QuestData& quest = *player.GetQuests().GetActiveQuest();
  // The time left is measured against the server's clock.
  analytics.QuestFinished(std::string(Solvane::BoolText(true)), quest.GetId(),
                          quest.GetProgressAmount(Catalogs::Instance().GetQuests(), player),
                          quest.GetRemainingSeconds(Server::Instance()->GetServerTime().GetNow()));
}

/// The first player of the battle has the first team's score, the second one the other.
int GetOpponentShipsDestroyed(const std::string& userId, const BattleInfoData& battleInfo,
                              const ApplyBattleRewardsActionResponse& reply) {
  const BattleInfoData::Players players = battleInfo.GetPlayersData();
  // With scores of 3 and 1, the first player is credited with 3 and the second with 1. A user who
  // is neither of them gets 0. The size checks allow for a list with fewer than two players.
  if (players.size() > 0 && players[0]->id == userId) return reply.team1Score;
  return players.size() > 1 && players[1]->id == userId ? reply.team2Score : 0;
}

// Expects the player to have the new rating already, and adds one battle to the counters.
void UpdatePlayerStats(PlayerData& player, const BattleInfoData& battleInfo,
                       const ApplyBattleRewardsActionResponse& reply) {
  GamePlayer::PlayerStatsData& stats = player.GetPlayerStats();
  // With a maximum of 1200, a new rating of 1230 raises it to 1230, while 1180 leaves it at 1200.
  stats.SetMaxMmr(std::max(stats.GetMaxMmr(), player.GetMMR()));

  // The draw is settled first, so an empty winner id cannot count as a win for a player whose own
  // id is empty.
  const bool draw = reply.winnerId.empty();
  const bool won = !draw && reply.winnerId == player.GetUserId();
  // Adding in 64 bits keeps a full counter from overflowing: 2147483647 + 1 gives 2147483648 here,
  // before ClampToInt turns it back into an int. The bool arguments below add 1 or 0.
  const auto sum = [](std::int64_t count, int more) { return GamePlayer::ClampToInt(count + more); };
  GamePlayer::MatchStatsData& matches = stats.GetMatchStats();
  // A draw raises only this counter and perhaps the ships destroyed. If the winner is someone
  // else, the battle is also counted as lost.
  matches.SetMultiplayerPlayed(sum(matches.GetMultiplayerPlayed(), 1));
  matches.SetMultiplayerWon(sum(matches.GetMultiplayerWon(), won));
  // The flag belongs to the battle and not to this player, so without the test for a win the loser
  // would be credited too.
  matches.SetMultiplayerWonFullScore(sum(matches.GetMultiplayerWonFullScore(), won && reply.isWinFullScore));
  matches.SetMultiplayerLost(sum(matches.GetMultiplayerLost(), !won && !draw));
  matches.SetOpponentShipsDestroyed(sum(matches.GetOpponentShipsDestroyed(),
                                        GetOpponentShipsDestroyed(player.GetUserId(), battleInfo, reply)));
}

}  // namespace

void ApplyBattleRewardsActionResponse::Describe(Class<ApplyBattleRewardsActionResponse>& c) {
  c.Name("GameBattle.Actions.ApplyBattleRewardsActionResponse").JsonFields();
  c.Field<&ApplyBattleRewardsActionResponse::rewards>("rewards");
  c.Field<&ApplyBattleRewardsActionResponse::mmr>("mmr");
  c.Field<&ApplyBattleRewardsActionResponse::winnerId>("winnerId");
  c.Field<&ApplyBattleRewardsActionResponse::isWinFullScore>("isWinFullScore");
  c.Field<&ApplyBattleRewardsActionResponse::team1Score>("team1Score");
  c.Field<&ApplyBattleRewardsActionResponse::team2Score>("team2Score");
  c.AfterReading<&ApplyBattleRewardsActionResponse::OnDeserialized>();
}

std::string ApplyBattleRewardsActionResponse::ToString() const {
  return RecordText(
      "Rewards: {0}, Mmr: {1}, WinnerId: {2}, IsWinFullScore: {3}, Team1Score: {4}, Team2Score: {5}",
      {JoinedText(rewards), mmr, winnerId, isWinFullScore, team1Score, team2Score});
}

bool ApplyBattleRewardsActionResponse::operator==(const ApplyBattleRewardsActionResponse& other) const {
  return ArraysEqual(rewards, other.rewards) && mmr == other.mmr && winnerId == other.winnerId &&
         isWinFullScore == other.isWinFullScore && team1Score == other.team1Score &&
         team2Score == other.team2Score;
}

// Members are initialized in the order of their declaration, so battleId is copied from the battle
// before the pointer is moved into battleInfo. Declaring battleInfo ahead of battleId would make
// this read a pointer that has been moved from.
ApplyBattleRewardsActionParameter::ApplyBattleRewardsActionParameter(std::shared_ptr<PlayerData> playerData,
                                                                     std::shared_ptr<BattleInfoData> battle)
    : player(std::move(playerData)), battleId(battle->battleId), battleInfo(std::move(battle)) {}

// Only the battle's id is registered as a field; the player and the battle information serve the
// local step in Apply.
void ApplyBattleRewardsActionParameter::Describe(Class<ApplyBattleRewardsActionParameter>& c) {
  c.Name("GameBattle.Actions.ApplyBattleRewardsActionParameter").JsonFields();
  c.Field<&ApplyBattleRewardsActionParameter::battleId>("battleId");
}

void ApplyBattleRewardsActionParameter::Apply(const Response& reply) const {
  // Must be read before the player changes, as the rating, rewards and statistics below may be
  // what completes the quest.
  const bool questWasCompleted = IsActiveQuestCompleted(*player);
  player->SetMMR(reply.mmr);
  player->ApplyRewards(reply.rewards);
  UpdatePlayerStats(*player, *battleInfo, reply);
  AnalyticsManager::IfAvailable([&](AnalyticsManager& analytics) {
    for (const auto& reward : reply.rewards) analytics.ApplyReward(*reward);
    // Reports the quest only when this battle completed it; one that was complete beforehand is
    // not reported again.
    if (!questWasCompleted && IsActiveQuestCompleted(*player))
      SendQuestCompletedToAnalytics(analytics, *player);
  });
}

}  // namespace GameBattle
