/*
 * Converts battle commands to and from JSON through one table keyed by command type. FromJson
 * parses the text, reads the type, lets the matching entry build the concrete command and then
 * checks the required values in the document itself. Input that fails is reported and becomes
 * null, while ToJson goes straight to the entry's writer.
 */
#include "battle/session/commands/BattleCommandFactory.h"

#include <algorithm>
#include <iostream>
#include <nlohmann/json.hpp>

#include "base/Strings.h"
#include "engine/scene/Log.h"
#include "foundation/utils/JsonUtils.h"
#include "server/web/SecretMask.h"

namespace GameBattle::BattleCommandFactory {

namespace {

/// The keys that lead from a command's JSON object to one of its values.
using KeyPath = std::vector<std::string_view>;

// What the table holds for one command type. Plain function pointers suffice, as neither function
// keeps any state.
struct CommandKind {
  std::shared_ptr<BattleCommand> (*read)(const Json& document);
  std::string (*write)(const BattleCommand& command);
  std::vector<KeyPath> required;  // values that may be empty, but neither missing nor null
};

template <class T>
std::shared_ptr<BattleCommand> ReadCommand(const Json& document) {
  auto command = std::make_shared<T>();
  ReadJson(document, TypeOf<T>(), command.get(), JsonTarget::New);
  return command;
}

// Takes the key from a default-constructed T, so the constructor of T must set its own type. The
// writer's cast throws when a command's type field does not match its class.
template <class T>
std::pair<const BattleCommandType, CommandKind> KindOf(std::vector<KeyPath> required = {}) {
  const auto write = [](const BattleCommand& command) {
    return GantryEngine::ToJson(dynamic_cast<const T&>(command));
  };
  return {T().type, {ReadCommand<T>, write, std::move(required)}};
}

// A new command class needs an entry here; otherwise FromJson reports its type as missing and
// ToJson throws. Two entries with the same type would leave just the first.
const std::map<BattleCommandType, CommandKind>& GetKinds() {
  static const std::map<BattleCommandType, CommandKind> kinds = {
      KindOf<BattleCommandLogin>({{"playerId"}, {"token"}, {"playerName"}}),
      KindOf<BattleCommandLoginResponse>(),
      KindOf<BattleCommandServerInfo>({{"serverInfo"}, {"message"}}),
      KindOf<BattleCommandFindBattle>({KeyPath{"options", "mapId"}}),
      KindOf<BattleCommandStartBattle>({KeyPath{"battleInfo", "players"}, KeyPath{"battleInfo", "mapId"}}),
      KindOf<BattleCommandEndBattle>(),
      KindOf<BattleCommandTime>(),
      KindOf<BattleCommandPlayerEvent>({{"eventDataJson"}}),
      KindOf<BattleCommandSimulationHash>({{"hash"}}),
      KindOf<BattleCommandBattleFinished>({{"winningPlayerId"}}),
      KindOf<BattleCommandMessage>()};
  return kinds;
}

/// Follows the keys as the JSON reader does: in any letter case, and of equal ones the last.
bool HasValue(const Json& document, const KeyPath& path) {
  const Json* value = &document;
  for (const std::string_view wanted : path) {
    const Json* found = nullptr;
    if (value->is_object())
      for (const auto& [key, item] : value->get_ref<const Json::object_t&>())
        if (EqualsIgnoreCase(key, wanted)) found = &item;
    // Empty values pass: with "players": [] and "mapId": null, the players path holds and the
    // mapId path fails.
    if (found == nullptr || found->is_null()) return false;
    value = found;
  }
  return true;
}

bool Validate(const CommandKind& kind, const Json& document) {
  return std::all_of(kind.required.begin(), kind.required.end(),
                     [&](const KeyPath& path) { return HasValue(document, path); });
}

void ReportBadCommand(std::string line) {
  // The unsigned parameter matters: as signed chars, the bytes of non-ASCII letters would be
  // negative and turn into spaces too.
  std::replace_if(
      line.begin(), line.end(), [](unsigned char c) { return c < ' '; }, ' ');  // it quotes a stranger
  std::cerr << line << '\n';
}

std::shared_ptr<BattleCommand> ReadDocument(const Json& document, std::string_view json) {
  // Reads the document as the bare base class, just to learn which entry applies; the full read
  // follows below.
  const BattleCommandType type = ReadCommand<BattleCommand>(document)->type;
  const auto kind = GetKinds().find(type);
  if (kind == GetKinds().end()) {
    ReportBadCommand("Missing command type " + EnumText(type) + " in BattleCommandFactory");
    return nullptr;
  }
  auto command = kind->second.read(document);
  // Checks the document and not the command, where a missing string looks the same as an empty
  // one.
  if (Validate(kind->second, document)) return command;
  ReportBadCommand("Error in command " + EnumText(type) +
                   " in BattleCommandFactory. Json: " + MaskSecrets(json));
  return nullptr;
}

}  // namespace

// Gives null for a JSON null, malformed text, an unknown type or a missing required value, so
// callers must test the result.
std::shared_ptr<BattleCommand> FromJson(std::string_view json) {
  try {
    const Json document = ParseJson(json);
    return document.is_null() ? nullptr : ReadDocument(document, json);
  } catch (const JsonException& error) {
    GetLog().Exception(error);
    return nullptr;
  }
}

// Throws std::out_of_range for a type without an entry, such as None.
std::string ToJson(const BattleCommand& command) { return GetKinds().at(command.type).write(command); }

}  // namespace GameBattle::BattleCommandFactory
