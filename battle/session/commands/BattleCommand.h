#pragma once

// What a client and a battle server say to each other; docs/battle-server.md has the whole exchange.
//
//   if (const auto* hash = command.As<BattleCommandSimulationHash>()) Compare(hash->step, hash->hash);

#include <memory>
#include <string>

#include "battle/rules/players/BattlePlayerEvents.h"
#include "foundation/Engine.h"
#include "model/battle/BattleInfoData.h"
#include "model/battle/BattleMessageType.h"
#include "model/battle/FindBattleOptions.h"

namespace GameBattle {

using namespace Solvane;

/// The protocol versions that a login and a greeting carry.
constexpr int BATTLE_CLIENT_VERSION = 3;
constexpr int BATTLE_SERVER_VERSION = 65246;

enum class BattleCommandType {
  None = 0,
  Login = 100,
  LoginResponse = 101,
  ServerInfo = 110,
  FindBattle = 200,
  StartBattle = 300,
  EndBattle = 400,
  Time = 500,
  PlayerEvent = 600,
  SimulationHash = 700,
  BattleFinished = 800,
  Message = 900
};
constexpr auto EnumTable(BattleCommandType) {
  using T = BattleCommandType;
  return EnumMembers<T>({{"None", T::None},
                         {"Login", T::Login},
                         {"LoginResponse", T::LoginResponse},
                         {"ServerInfo", T::ServerInfo},
                         {"FindBattle", T::FindBattle},
                         {"StartBattle", T::StartBattle},
                         {"EndBattle", T::EndBattle},
                         {"Time", T::Time},
                         {"PlayerEvent", T::PlayerEvent},
                         {"SimulationHash", T::SimulationHash},
                         {"BattleFinished", T::BattleFinished},
                         {"Message", T::Message}});
}

enum class BattleCommandLoginState { Error = 0, Ok = 1 };
constexpr auto EnumTable(BattleCommandLoginState) {
  return EnumMembers<BattleCommandLoginState>(
      {{"Error", BattleCommandLoginState::Error}, {"Ok", BattleCommandLoginState::Ok}});
}

struct BattleCommand {
  explicit BattleCommand(BattleCommandType commandType = BattleCommandType::None) : type(commandType) {}
  virtual ~BattleCommand() = default;
  static void Describe(Class<BattleCommand>& c);

  /// The command as a T, or null when it is of another type.
  template <class T>
  const T* As() const {
    return dynamic_cast<const T*>(this);
  }
  /// The command's text for the log.
  virtual std::string ToString() const;

  BattleCommandType type;
  int timeStep = 0;  // the simulation step with which a server has stamped it; clients leave it 0
};

struct BattleCommandLogin final : BattleCommand {
  BattleCommandLogin() : BattleCommand(BattleCommandType::Login) {}
  static void Describe(Class<BattleCommandLogin>& c);
  std::string ToString() const override;

  std::string playerId;
  int playerLevel = 0;
  std::string token;  // the session key from matchmaking; never logged
  std::string playerName;
  int clientVersion = 0;
};

struct BattleCommandLoginResponse final : BattleCommand {
  explicit BattleCommandLoginResponse(BattleCommandLoginState result = BattleCommandLoginState::Error,
                                      Optional<std::string> error = {})
      : BattleCommand(BattleCommandType::LoginResponse), state(result), errorMessage(std::move(error)) {}
  static void Describe(Class<BattleCommandLoginResponse>& c);
  std::string ToString() const override;

  BattleCommandLoginState state;
  Optional<std::string> errorMessage;
};

/// A server's greeting.
struct BattleCommandServerInfo final : BattleCommand {
  explicit BattleCommandServerInfo(int version = 0, std::string greeting = "");
  static void Describe(Class<BattleCommandServerInfo>& c);
  std::string ToString() const override;

  BattleServerInfoData serverInfo;
  std::string message;
};

struct BattleCommandFindBattle final : BattleCommand {
  BattleCommandFindBattle() : BattleCommand(BattleCommandType::FindBattle) {}
  static void Describe(Class<BattleCommandFindBattle>& c);
  std::string ToString() const override;

  FindBattleOptions options;
};

struct BattleCommandStartBattle final : BattleCommand {
  explicit BattleCommandStartBattle(std::shared_ptr<BattleInfoData> info = nullptr)
      : BattleCommand(BattleCommandType::StartBattle), battleInfo(std::move(info)) {}
  static void Describe(Class<BattleCommandStartBattle>& c);
  std::string ToString() const override;

  std::shared_ptr<BattleInfoData> battleInfo;  // never null in a received command
};

/// Ends the battle at its time step.
struct BattleCommandEndBattle final : BattleCommand {
  BattleCommandEndBattle() : BattleCommand(BattleCommandType::EndBattle) {}
  static void Describe(Class<BattleCommandEndBattle>& c);
};

/// Grants simulation time up to its time step.
struct BattleCommandTime final : BattleCommand {
  BattleCommandTime() : BattleCommand(BattleCommandType::Time) {}
  static void Describe(Class<BattleCommandTime>& c);
};

struct BattleCommandPlayerEvent final : BattleCommand {
  BattleCommandPlayerEvent() : BattleCommand(BattleCommandType::PlayerEvent) {}
  static void Describe(Class<BattleCommandPlayerEvent>& c);
  std::string ToString() const override;

  /// The command for one use of a card; `entityId` is -1 without a target entity.
  static std::shared_ptr<BattleCommandPlayerEvent> UseCard(PlayerTeam team, FVector2 position, int entityId,
                                                           const std::string& cardId, int cardLevel,
                                                           int clientEventId);
  /// The event, with the command's time step as its step. Null when its text cannot be read, which is logged.
  std::shared_ptr<BattlePlayerEventData> ReadEvent() const;

  std::string eventDataJson;
};

struct BattleCommandSimulationHash final : BattleCommand {
  BattleCommandSimulationHash() : BattleCommand(BattleCommandType::SimulationHash) {}
  static void Describe(Class<BattleCommandSimulationHash>& c);
  std::string ToString() const override;

  int step = 0;
  std::string hash;
};

/// The result as the sender's simulation found it.
struct BattleCommandBattleFinished final : BattleCommand {
  BattleCommandBattleFinished() : BattleCommand(BattleCommandType::BattleFinished) {}
  static void Describe(Class<BattleCommandBattleFinished>& c);
  std::string ToString() const override;

  int step = 0;
  std::string winningPlayerId;  // empty for a draw
  bool isWinFullScore = false;
  int team1Score = 0;
  int team2Score = 0;
};

/// A quick chat message. A received one may hold numbers that the enumerations have no name for.
struct BattleCommandMessage final : BattleCommand {
  BattleCommandMessage() : BattleCommand(BattleCommandType::Message) {}
  static void Describe(Class<BattleCommandMessage>& c);
  std::string ToString() const override;

  PlayerTeam playerTeam = PlayerTeam::None;
  BattleMessageType messageId = BattleMessageType::Easy;
};

/// The JSON form of a player event.
void Describe(Class<BattlePlayerEventData>& c);

}  // namespace GameBattle
