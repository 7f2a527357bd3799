#pragma once

// What a realtime battle server tells its clients about itself and about a battle.

#include "battle/rules/definitions/BattleConfigurations.h"
#include "engine/registry/Value.h"

namespace GameBattle {

class BattleServerInfoData {
public:
  static void Describe(GantryEngine::Class<BattleServerInfoData>& c);

  int version = 0;  // of the server's protocol
};

class BattlePlayerData : public IBattlePlayerInfo {
public:
  static void Describe(GantryEngine::Class<BattlePlayerData>& c);

  const std::string& GetId() const { return id; }
  int GetLevel() const override { return level; }
  const std::string& GetName() const { return name; }
  int GetRank() const { return rank; }
  PlayerTeam GetPlayerTeam() const override { return playerTeam; }
  PlayerType GetPlayerType() const override { return playerType; }

  std::string ToString() const;

  std::string id;  // the login id
  int level = 0;
  std::string name;
  int rank = 0;  // the matchmaking rating
  PlayerTeam playerTeam = PlayerTeam::None;
  PlayerType playerType = PlayerType::Human;
};

/// One battle as its server has set it up; IBattleInfo explains the values.
class BattleInfoData : public IBattleInfo {
public:
  using Players = std::vector<std::shared_ptr<BattlePlayerData>>;

  /// Leaves map and players absent.
  BattleInfoData() = default;
  /// Makes map and players present but empty.
  explicit BattleInfoData(std::string id);
  static void Describe(GantryEngine::Class<BattleInfoData>& c);

  const std::string& GetBattleId() const override { return battleId; }
  int GetStepsPerSecond() const override { return stepsPerSecond; }
  int GetStepsBetweenHashes() const override { return stepsBetweenHashes; }
  int GetDurationInSteps() const override { return durationInSteps; }
  int GetSuddenDeathDurationInSteps() const override { return suddenDeathDurationInSteps; }
  int GetDelayBetweenTimeCommandsInSteps() const override { return delayBetweenTimeCommandsInSteps; }
  int GetSeed() const override { return seed; }
  /// The map's id; empty when it is absent.
  const std::string& GetMapId() const override;
  std::vector<const IBattlePlayerInfo*> GetPlayers() const override;
  /// The players' whole records, without null entries.
  Players GetPlayersData() const;

  std::string ToString() const;

  std::string battleId;
  int stepsPerSecond = 0;
  int stepsBetweenHashes = 0;
  int durationInSteps = 0;
  int suddenDeathDurationInSteps = 0;
  int delayBetweenTimeCommandsInSteps = 0;
  int seed = 0;
  // A start command that lacks one of these two is invalid.
  Solvane::Optional<std::string> mapId;
  Solvane::Optional<Players> players;
};

}  // namespace GameBattle
