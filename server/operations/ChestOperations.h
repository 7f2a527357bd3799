#pragma once

// Opening chests. The server decides times, rewards and costs, so nothing changes before its reply. The chest
// of a request must not be null.

#include "model/player/RewardData.h"
#include "server/operations/Operation.h"

namespace GamePlayer {

class StartOpeningChestActionResponse {
public:
  StartOpeningChestActionResponse() = default;
  explicit StartOpeningChestActionResponse(std::shared_ptr<ChestData> opening) : chest(std::move(opening)) {}
  static void Describe(GantryEngine::Class<StartOpeningChestActionResponse>& c);

  /// The chest as the server now holds it, with its opening times.
  const std::shared_ptr<ChestData>& GetChest() const { return chest; }

  std::string ToString() const;
  bool operator==(const StartOpeningChestActionResponse& other) const;

private:
  std::shared_ptr<ChestData> chest;
};

/// Starts the timer of a closed chest.
class StartOpeningChestActionParameter {
public:
  using Response = StartOpeningChestActionResponse;

  StartOpeningChestActionParameter() = default;
  StartOpeningChestActionParameter(std::shared_ptr<ChestData> closed,
                                   const GameCatalog::ChestsCatalog& chests)
      : chest(std::move(closed)), chestsCatalog(&chests), chestId(chest->GetId()) {}
  static void Describe(GantryEngine::Class<StartOpeningChestActionParameter>& c);

  const std::shared_ptr<ChestData>& GetChest() const { return chest; }
  const GameCatalog::ChestsCatalog& GetChestsCatalog() const { return *chestsCatalog; }
  int GetChestId() const { return chestId; }

  /// Gives the local chest the server's opening times.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<ChestData> chest;
  const GameCatalog::ChestsCatalog* chestsCatalog = nullptr;
  int chestId = 0;
};

class FinishOpeningChestActionResponse {
public:
  FinishOpeningChestActionResponse() = default;
  explicit FinishOpeningChestActionResponse(Rewards content) : rewards(std::move(content)) {}
  static void Describe(GantryEngine::Class<FinishOpeningChestActionResponse>& c);

  const Rewards& GetRewards() const { return rewards; }

  std::string ToString() const;
  bool operator==(const FinishOpeningChestActionResponse& other) const;

private:
  void OnDeserialized() { CheckRecords(rewards); }

  Rewards rewards;
};

/// Takes the content of a chest whose timer has run out.
class FinishOpeningChestActionParameter {
public:
  using Response = FinishOpeningChestActionResponse;

  FinishOpeningChestActionParameter() = default;
  FinishOpeningChestActionParameter(std::shared_ptr<ChestData> ready, std::shared_ptr<PlayerData> owner,
                                    std::int64_t now)
      : player(std::move(owner)), chest(std::move(ready)), serverTime(now), chestId(chest->GetId()) {}
  static void Describe(GantryEngine::Class<FinishOpeningChestActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  const std::shared_ptr<ChestData>& GetChest() const { return chest; }
  /// The server time at which the player asked.
  std::int64_t GetServerTime() const { return serverTime; }
  int GetChestId() const { return chestId; }

  /// Removes the chest, then gives the rewards.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
  std::shared_ptr<ChestData> chest;
  std::int64_t serverTime = 0;
  int chestId = 0;
};

class SpeedupOpeningChestActionResponse {
public:
  SpeedupOpeningChestActionResponse() = default;
  SpeedupOpeningChestActionResponse(Rewards content, int cost)
      : rewards(std::move(content)), costInGems(cost) {}
  static void Describe(GantryEngine::Class<SpeedupOpeningChestActionResponse>& c);

  const Rewards& GetRewards() const { return rewards; }
  /// The gems that the server has charged.
  int GetCostInGems() const { return costInGems; }

  std::string ToString() const;
  bool operator==(const SpeedupOpeningChestActionResponse& other) const;

private:
  void OnDeserialized() { CheckRecords(rewards); }

  Rewards rewards;
  int costInGems = 0;
};

/// Opens a chest at once, for gems.
class SpeedupOpeningChestActionParameter {
public:
  using Response = SpeedupOpeningChestActionResponse;

  SpeedupOpeningChestActionParameter() = default;
  SpeedupOpeningChestActionParameter(std::shared_ptr<ChestData> unready,
                                     const GameCatalog::ChestsCatalog& chests,
                                     std::shared_ptr<PlayerData> owner, std::int64_t now)
      : player(std::move(owner)),
        chest(std::move(unready)),
        chestsCatalog(&chests),
        serverTime(now),
        chestId(chest->GetId()) {}
  static void Describe(GantryEngine::Class<SpeedupOpeningChestActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  const std::shared_ptr<ChestData>& GetChest() const { return chest; }
  const GameCatalog::ChestsCatalog& GetChestsCatalog() const { return *chestsCatalog; }
  /// The server time at which the player asked.
  std::int64_t GetServerTime() const { return serverTime; }
  int GetChestId() const { return chestId; }

  /// Removes the chest, pays the gems, then gives the rewards.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
  std::shared_ptr<ChestData> chest;
  const GameCatalog::ChestsCatalog* chestsCatalog = nullptr;
  std::int64_t serverTime = 0;
  int chestId = 0;
};

class OpenFreeChestActionResponse {
public:
  OpenFreeChestActionResponse() = default;
  OpenFreeChestActionResponse(Rewards content, std::int64_t referenceTime)
      : rewards(std::move(content)), newLastChestOpeningServerTime(referenceTime) {}
  static void Describe(GantryEngine::Class<OpenFreeChestActionResponse>& c);

  const Rewards& GetRewards() const { return rewards; }
  /// The time from which free chests accrue now.
  std::int64_t GetNewLastChestOpeningServerTime() const { return newLastChestOpeningServerTime; }

  std::string ToString() const;
  bool operator==(const OpenFreeChestActionResponse& other) const;

private:
  void OnDeserialized() { CheckRecords(rewards); }

  Rewards rewards;
  std::int64_t newLastChestOpeningServerTime = 0;
};

/// Opens one of the free chests.
class OpenFreeChestActionParameter {
public:
  using Response = OpenFreeChestActionResponse;

  OpenFreeChestActionParameter() = default;
  explicit OpenFreeChestActionParameter(std::shared_ptr<PlayerData> owner) : player(std::move(owner)) {}
  static void Describe(GantryEngine::Class<OpenFreeChestActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }

  /// Sets the free chests' reference time, then gives the rewards.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
};

using StartOpeningChestAction = GameServer::OperationAction<StartOpeningChestActionParameter>;
using FinishOpeningChestAction = GameServer::OperationAction<FinishOpeningChestActionParameter>;
using SpeedupOpeningChestAction = GameServer::OperationAction<SpeedupOpeningChestActionParameter>;
using OpenFreeChestAction = GameServer::OperationAction<OpenFreeChestActionParameter>;

}  // namespace GamePlayer
