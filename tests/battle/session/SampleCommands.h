/*
 * Holds reference commands as the JSON that travels and the text that the log shows. Tests compare
 * frames with these texts byte for byte, so field order, written nulls and zeros matter as much as
 * the values. Tests also pick entries by position, such as 2 for the server info and 4 for the
 * battle start, so a new entry belongs at the end. The random traffic test takes them as raw
 * material to damage.
 */
#pragma once

#include <string>
#include <vector>

namespace GameBattle {

// The JSON is kept without its two length bytes, which FrameOf or a peer's Send puts in front. The
// log text is what ToString gives and may hold less than the JSON: the login's token is in the
// first and left out of the second.
struct SampleCommand {
  std::string json;
  std::string logText;
};

/// One command of each type, exactly as it travels.
inline const std::vector<SampleCommand> SAMPLE_COMMANDS = {
    {R"({"type":100,"timeStep":0,"playerId":"ada","playerLevel":3,"token":"s3cret","playerName":"Ada","clientVersion":3})",
     "Type: Login, TimeStep: 0, PlayerId: ada, PlayerLevel: 3, PlayerName: Ada, ClientVersion: 3"},
    {R"({"type":101,"timeStep":0,"state":1,"errorMessage":null})",
     "Type: LoginResponse, TimeStep: 0, State: Ok, ErrorMessage: "},
    {R"({"type":110,"timeStep":0,"serverInfo":{"version":65246},"message":"{0} %s"})",
     "Type: ServerInfo, TimeStep: 0, ServerInfo: GameBattle.Model.BattleServerInfoData, Message: {0} %s"},
    {R"({"type":200,"timeStep":0,"options":{"mapId":"m","battleId":"b"}})",
     "Type: FindBattle, TimeStep: 0, Options: GameBattle.Connection.FindBattleOptions"},
    {R"({"type":300,"timeStep":3,"battleInfo":{"battleId":"b","stepsPerSecond":20,"stepsBetweenHashes":40,)"
     R"("durationInSteps":4800,"suddenDeathDurationInSteps":1200,"delayBetweenTimeCommandsInSteps":2,"seed":7,)"
     R"("mapId":"m","players":[{"id":"ada","level":3,"name":"Ada","rank":100,"playerTeam":1,"playerType":0},)"
     R"({"id":"bob","level":3,"name":"bob","rank":100,"playerTeam":2,"playerType":0}]}})",
     "Type: StartBattle, TimeStep: 3, BattleInfo: BattleId: b, StepsPerSecond: 20, StepsBetweenHashes: 40, "
     "DurationInSteps: 4800, SuddenDeathDurationInSteps: 1200, DelayBetweenTimeCommandsInSteps: 2, Seed: 7, "
     "MapId: m, Players: Id: ada, Level: 3, Name: Ada, Rank: 100, PlayerTeam: Team1, PlayerType: Human,"
     "Id: bob, Level: 3, Name: bob, Rank: 100, PlayerTeam: Team2, PlayerType: Human"},
    {R"({"type":400,"timeStep":43})", "Type: EndBattle, TimeStep: 43"},
    {R"({"type":500,"timeStep":40})", "Type: Time, TimeStep: 40"},
    {R"({"type":600,"timeStep":41,"eventDataJson":"{\"type\":1,\"playerTeam\":1}"})",
     R"(Type: PlayerEvent, TimeStep: 41, EventDataJson: {"type":1,"playerTeam":1})"},
    {R"({"type":700,"timeStep":42,"step":40,"hash":"AB12"})",
     "Type: SimulationHash, TimeStep: 42, Step: 40, Hash: AB12"},
    {R"({"type":800,"timeStep":0,"step":99,"winningPlayerId":"ada","isWinFullScore":true,"team1Score":3,"team2Score":1})",
     "Type: BattleFinished, TimeStep: 0, Step: 99, WinningPlayerId: ada, IsWinFullScore: True, Team1Score: "
     "3, "
     "Team2Score: 1"},
    {R"({"type":900,"timeStep":7,"playerTeam":1,"messageId":77})",
     "Type: Message, TimeStep: 7, PlayerTeam: Team1, MessageId: 77"}};

}  // namespace GameBattle
