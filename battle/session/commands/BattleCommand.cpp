/*
 * Defines how each battle command looks as JSON and as a line of log text. The Describe functions
 * list the fields under their JSON keys, and the ToString overrides append their own values to the
 * text of the base. A card use is wrapped once more: UseCard turns the event into JSON text inside
 * the command, and ReadEvent unpacks it again and gives it the command's time step.
 */
#include "battle/session/commands/BattleCommand.h"

#include "base/NumberText.h"
#include "foundation/utils/JsonUtils.h"

namespace GameBattle {

namespace {

/// Starts the description of a command class with its name and the fields of its base.
template <class T>
Class<T>& DescribeCommand(Class<T>& c, const std::string& suffix) {
  // Extends brings in type and timeStep, so the command classes below list just their own fields.
  // It needs the template keyword because c depends on T.
  return c.Name("GameBattle.Connection.BattleCommand" + suffix)
      .JsonFields()
      .template Extends<BattleCommand>();
}

}  // namespace

// The factory reads a document as this base class first to learn its type, so the type key has to
// be the same for all commands.
void BattleCommand::Describe(Class<BattleCommand>& c) {
  c.Name("GameBattle.Connection.BattleCommand")
      .JsonFields()
      .Field<&BattleCommand::type>("type")
      .Field<&BattleCommand::timeStep>("timeStep");
}

// The overrides call this first, so a log line opens with type and step, such as "Type: Time,
// TimeStep: 42".
std::string BattleCommand::ToString() const {
  return "Type: " + EnumText(type) + ", TimeStep: " + std::to_string(timeStep);
}

// Secret applies to the field named just before it, here the token. Keep the two together when
// adding or moving fields, or the mark lands on another value.
void BattleCommandLogin::Describe(Class<BattleCommandLogin>& c) {
  DescribeCommand(c, "Login")
      .Field<&BattleCommandLogin::playerId>("playerId")
      .Field<&BattleCommandLogin::playerLevel>("playerLevel")
      .Field<&BattleCommandLogin::token>("token")
      .Secret()
      .Field<&BattleCommandLogin::playerName>("playerName")
      .Field<&BattleCommandLogin::clientVersion>("clientVersion");
}

// Leaves the token out on purpose, since this text goes to the log. A new field that holds a
// credential must stay out as well.
std::string BattleCommandLogin::ToString() const {
  return BattleCommand::ToString() + ", PlayerId: " + playerId +
         ", PlayerLevel: " + std::to_string(playerLevel) + ", PlayerName: " + playerName +
         ", ClientVersion: " + std::to_string(clientVersion);
}

void BattleCommandLoginResponse::Describe(Class<BattleCommandLoginResponse>& c) {
  DescribeCommand(c, "LoginResponse")
      .Field<&BattleCommandLoginResponse::state>("state")
      .Field<&BattleCommandLoginResponse::errorMessage>("errorMessage");
}

// A successful login usually carries no error message, and ValueOrDefault lets the text be built
// without one.
std::string BattleCommandLoginResponse::ToString() const {
  return BattleCommand::ToString() + ", State: " + EnumText(state) +
         ", ErrorMessage: " + errorMessage.ValueOrDefault();
}

// The version has no field of its own in the command: it travels inside serverInfo, and the
// greeting travels beside it as message.
BattleCommandServerInfo::BattleCommandServerInfo(int version, std::string greeting)
    : BattleCommand(BattleCommandType::ServerInfo), message(std::move(greeting)) {
  serverInfo.version = version;
}

void BattleCommandServerInfo::Describe(Class<BattleCommandServerInfo>& c) {
  DescribeCommand(c, "ServerInfo")
      .Field<&BattleCommandServerInfo::serverInfo>("serverInfo")
      .Field<&BattleCommandServerInfo::message>("message");
}

// Logs the registered type name of serverInfo, not its contents, so the version does not show up
// in this text.
std::string BattleCommandServerInfo::ToString() const {
  return BattleCommand::ToString() + ", ServerInfo: " + TypeOf<BattleServerInfoData>().name +
         ", Message: " + message;
}

void BattleCommandFindBattle::Describe(Class<BattleCommandFindBattle>& c) {
  DescribeCommand(c, "FindBattle").Field<&BattleCommandFindBattle::options>("options");
}

// As with the server info, the options appear by type name alone; the map asked for has to be
// looked up in the JSON.
std::string BattleCommandFindBattle::ToString() const {
  return BattleCommand::ToString() + ", Options: " + TypeOf<FindBattleOptions>().name;
}

void BattleCommandStartBattle::Describe(Class<BattleCommandStartBattle>& c) {
  DescribeCommand(c, "StartBattle").Field<&BattleCommandStartBattle::battleInfo>("battleInfo");
}

// The constructor's default leaves battleInfo null, so a command that has not been filled in yet
// must still be printable.
std::string BattleCommandStartBattle::ToString() const {
  return BattleCommand::ToString() + ", BattleInfo: " + (battleInfo == nullptr ? "" : battleInfo->ToString());
}

// Carries no data beyond the inherited fields: the type says what happens and timeStep says when.
// It therefore has no ToString of its own and logs through the base, as does the time command
// below.
void BattleCommandEndBattle::Describe(Class<BattleCommandEndBattle>& c) { DescribeCommand(c, "EndBattle"); }

void BattleCommandTime::Describe(Class<BattleCommandTime>& c) { DescribeCommand(c, "Time"); }

void BattleCommandPlayerEvent::Describe(Class<BattleCommandPlayerEvent>& c) {
  DescribeCommand(c, "PlayerEvent").Field<&BattleCommandPlayerEvent::eventDataJson>("eventDataJson");
}

std::string BattleCommandPlayerEvent::ToString() const {
  return BattleCommand::ToString() + ", EventDataJson: " + eventDataJson;
}

// Leaves both the command's timeStep and the event's step at their defaults, because the sender
// does not decide when the card takes effect. The server stamps the command, and ReadEvent carries
// that stamp over.
std::shared_ptr<BattleCommandPlayerEvent> BattleCommandPlayerEvent::UseCard(PlayerTeam team,
                                                                            FVector2 position, int entityId,
                                                                            const std::string& cardId,
                                                                            int cardLevel,
                                                                            int clientEventId) {
  auto command = std::make_shared<BattleCommandPlayerEvent>();
  // The event becomes a string within the command's JSON, so it is parsed separately, by ReadEvent
  // and not by the command factory.
  command->eventDataJson = ToJson(BattlePlayerEventData{.type = BattlePlayerEventDataType::UseCard,
                                                        .playerTeam = team,
                                                        .position = position,
                                                        .entityId = entityId,
                                                        .cardId = cardId,
                                                        .cardLevel = cardLevel,
                                                        .clientEventId = clientEventId});
  return command;
}

std::shared_ptr<BattlePlayerEventData> BattleCommandPlayerEvent::ReadEvent() const {
  auto event = JsonUtils::ToObject<BattlePlayerEventData>(eventDataJson);
  // The stamp wins over whatever step the text holds: a command stamped 42 yields an event for
  // step 42. Without this line, the sender's own step would stand.
  if (event != nullptr) event->step = timeStep;
  return event;
}

// The step here is the one whose state was hashed. It is separate from the inherited timeStep,
// which clients leave at 0, so compare hashes by step.
void BattleCommandSimulationHash::Describe(Class<BattleCommandSimulationHash>& c) {
  DescribeCommand(c, "SimulationHash")
      .Field<&BattleCommandSimulationHash::step>("step")
      .Field<&BattleCommandSimulationHash::hash>("hash");
}

std::string BattleCommandSimulationHash::ToString() const {
  return BattleCommand::ToString() + ", Step: " + std::to_string(step) + ", Hash: " + hash;
}

// A draw has an empty winningPlayerId, but the key must still be present with a value that is not
// null, or the factory rejects the command.
void BattleCommandBattleFinished::Describe(Class<BattleCommandBattleFinished>& c) {
  DescribeCommand(c, "BattleFinished")
      .Field<&BattleCommandBattleFinished::step>("step")
      .Field<&BattleCommandBattleFinished::winningPlayerId>("winningPlayerId")
      .Field<&BattleCommandBattleFinished::isWinFullScore>("isWinFullScore")
      .Field<&BattleCommandBattleFinished::team1Score>("team1Score")
      .Field<&BattleCommandBattleFinished::team2Score>("team2Score");
}

std::string BattleCommandBattleFinished::ToString() const {
  return BattleCommand::ToString() + ", Step: " + std::to_string(step) +
         ", WinningPlayerId: " + winningPlayerId +
         ", IsWinFullScore: " + std::string(BoolText(isWinFullScore)) +
         ", Team1Score: " + std::to_string(team1Score) + ", Team2Score: " + std::to_string(team2Score);
}

void BattleCommandMessage::Describe(Class<BattleCommandMessage>& c) {
  DescribeCommand(c, "Message")
      .Field<&BattleCommandMessage::playerTeam>("playerTeam")
      .Field<&BattleCommandMessage::messageId>("messageId");
}

std::string BattleCommandMessage::ToString() const {
  return BattleCommand::ToString() + ", PlayerTeam: " + EnumText(playerTeam) +
         ", MessageId: " + EnumText(messageId);
}

// The key names are shared by both ends of UseCard and ReadEvent. The step is listed too, though
// ReadEvent replaces it after parsing.
void Describe(Class<BattlePlayerEventData>& c) {
  c.Name("GameBattle.Simulation.BattlePlayerEventData")
      .JsonFields()
      .Field<&BattlePlayerEventData::type>("type")
      .Field<&BattlePlayerEventData::step>("step")
      .Field<&BattlePlayerEventData::playerTeam>("playerTeam")
      .Field<&BattlePlayerEventData::position>("position")
      .Field<&BattlePlayerEventData::entityId>("entityId")
      .Field<&BattlePlayerEventData::cardId>("cardId")
      .Field<&BattlePlayerEventData::cardLevel>("cardLevel")
      .Field<&BattlePlayerEventData::clientEventId>("clientEventId");
}

}  // namespace GameBattle
