#pragma once

// What the game server does around a multiplayer battle: matchmaking before it, rewards after it.

#include "model/player/RewardData.h"
#include "server/operations/Operation.h"

namespace GameBattle {

class BattleInfoData;

struct OpponentData {
  static void Describe(GantryEngine::Class<OpponentData>& c);

  std::string ToString() const;
  /// Ignores isBot.
  bool operator==(const OpponentData& other) const {
    return id == other.id && level == other.level && name == other.name;
  }

  std::string id = {};
  int level = 0;
  std::string name = {};
  bool isBot = false;
};

/// Where a battle takes place, and with which cards. A single-player battle fills one in itself.
struct FindOpponentActionResponse {
  static void Describe(GantryEngine::Class<FindOpponentActionResponse>& c);

  std::string ToString() const;
  /// Ignores the opponent's cards.
  bool operator==(const FindOpponentActionResponse& other) const;

  std::string battleId = {};
  GamePlayer::CardList playerCards = {};
  GamePlayer::CardList opponentCards = {};
  std::shared_ptr<OpponentData> opponent = {};
  int seed = 0;
  std::string mapId = {};
  std::string realtimeServerUrl = {};         // host:port
  std::string realtimeServerSessionKey = {};  // a secret
  std::string extraData = {};                 // the battle rules as JSON; empty for the default ones

private:
  void OnDeserialized();
};

/// Asks the matchmaking service for an opponent.
class FindOpponentActionParameter {
public:
  using Response = FindOpponentActionResponse;

  FindOpponentActionParameter() = default;
  FindOpponentActionParameter(std::string map, std::string rules)
      : mapId(std::move(map)), extraData(std::move(rules)) {}
  static void Describe(GantryEngine::Class<FindOpponentActionParameter>& c);

  const std::string& GetMapId() const { return mapId; }
  /// The battle rules as JSON; empty when there are none.
  const std::string& GetExtraData() const { return extraData; }

  std::string ToString() const;

private:
  std::string mapId;
  std::string extraData;
};

/// The server's view of a finished battle. A single-player battle fills one in itself.
struct ApplyBattleRewardsActionResponse {
  static void Describe(GantryEngine::Class<ApplyBattleRewardsActionResponse>& c);

  std::string ToString() const;
  bool operator==(const ApplyBattleRewardsActionResponse& other) const;

  GamePlayer::Rewards rewards = {};
  int mmr = 0;                // the player's rating after the battle
  std::string winnerId = {};  // empty for a draw
  bool isWinFullScore = false;
  int team1Score = 0;
  int team2Score = 0;

private:
  void OnDeserialized() { GamePlayer::CheckRecords(rewards); }
};

/// Collects what a finished battle has earned. The battle information must not be null.
class ApplyBattleRewardsActionParameter {
public:
  using Response = ApplyBattleRewardsActionResponse;

  ApplyBattleRewardsActionParameter() = default;
  ApplyBattleRewardsActionParameter(std::shared_ptr<GamePlayer::PlayerData> playerData,
                                    std::shared_ptr<BattleInfoData> battle);
  static void Describe(GantryEngine::Class<ApplyBattleRewardsActionParameter>& c);

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayer() const { return player; }
  const std::string& GetBattleId() const { return battleId; }
  const std::shared_ptr<BattleInfoData>& GetBattleInfo() const { return battleInfo; }

  /// Sets the rating, gives the rewards and counts the battle in the player's statistics.
  void Apply(const Response& reply) const;
  std::string ToString() const { return "[ApplyBattleRewardsActionParameters: battleId=" + battleId + "]"; }

private:
  std::shared_ptr<GamePlayer::PlayerData> player;
  std::string battleId;
  std::shared_ptr<BattleInfoData> battleInfo;
};

using FindOpponentAction = GameServer::OperationAction<FindOpponentActionParameter>;
using ApplyBattleRewardsAction = GameServer::OperationAction<ApplyBattleRewardsActionParameter>;

}  // namespace GameBattle
