#pragma once

#include "battle/session/commands/BattleCommand.h"

namespace GameBattle::BattleCommandFactory {

/// The command that a JSON text holds. Null when the text is unreadable, which is logged, or has an unknown
/// type or lacks a required value, which is reported on the standard error stream.
std::shared_ptr<BattleCommand> FromJson(std::string_view json);

/// The JSON text of a command, with the fields of its real class.
std::string ToJson(const BattleCommand& command);

}  // namespace GameBattle::BattleCommandFactory
