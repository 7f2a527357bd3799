#pragma once

// The one operation through which testers change a player. The table in the .cpp lists the cheats.

#include "model/player/CardData.h"
#include "model/player/ChestData.h"
#include "model/player/PlayerRewardsData.h"
#include "server/operations/Operation.h"

namespace GamePlayer {

/// Each cheat fills one member.
class CheatActionResponse {
public:
  CheatActionResponse() = default;
  explicit CheatActionResponse(std::shared_ptr<ChestData> value) : chest(std::move(value)) {}
  explicit CheatActionResponse(std::shared_ptr<CardData> value) : card(std::move(value)) {}
  explicit CheatActionResponse(int value) : number(value) {}
  explicit CheatActionResponse(std::string value) : str(std::move(value)) {}
  explicit CheatActionResponse(const RewardsReceivedTodayData& value)
      : rewardsReceivedToday(std::make_shared<RewardsReceivedTodayData>(value)) {}
  static void Describe(GantryEngine::Class<CheatActionResponse>& c);

  const std::shared_ptr<ChestData>& GetChest() const { return chest; }
  const std::shared_ptr<CardData>& GetCard() const { return card; }
  int GetNumber() const { return number; }
  /// A tutorial id, or a new password: keep it out of the log.
  const std::string& GetStr() const { return str; }
  const std::shared_ptr<RewardsReceivedTodayData>& GetRewardsReceivedToday() const {
    return rewardsReceivedToday;
  }

  std::string ToString() const;
  bool operator==(const CheatActionResponse& other) const;

private:
  std::shared_ptr<ChestData> chest;
  std::shared_ptr<CardData> card;
  int number = 0;
  std::string str;
  std::shared_ptr<RewardsReceivedTodayData> rewardsReceivedToday;
};

/// Asks for a cheat. One that the client does not know is sent all the same, and changes nothing here.
class CheatActionParameter {
public:
  using Response = CheatActionResponse;

  CheatActionParameter() = default;
  CheatActionParameter(std::shared_ptr<PlayerData> playerData, const GameCatalog::Catalogs& installed,
                       std::string id, std::vector<std::string> values)
      : player(std::move(playerData)),
        catalogs(&installed),
        cheatId(std::move(id)),
        parameters(std::move(values)) {}
  static void Describe(GantryEngine::Class<CheatActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  const GameCatalog::Catalogs& GetCatalogs() const { return *catalogs; }
  const std::string& GetCheatId() const { return cheatId; }
  const std::vector<std::string>& GetParameters() const { return parameters; }
  /// One of the parameters. A missing one raises a FormatException.
  const std::string& GetText(std::size_t index) const;
  /// One of the parameters as a 32-bit decimal integer. Anything else raises a FormatException.
  int GetNumber(std::size_t index) const;

  /// Checks the parameters, then runs a cheat that needs no reply.
  void ApplyOptimistically() const;
  /// Runs a cheat that takes its value from the reply.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
  const GameCatalog::Catalogs* catalogs = nullptr;
  std::string cheatId;
  std::vector<std::string> parameters;
};

using CheatAction = GameServer::OperationAction<CheatActionParameter>;

}  // namespace GamePlayer
