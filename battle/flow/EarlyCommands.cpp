#include "battle/flow/EarlyCommands.h"

#include "battle/session/connection/BattleConnectionClient.h"

namespace GameBattle {

namespace {

/// Appends a copy of the command if it is of one of these types.
template <class... Types>
void KeepCopy(const BattleCommand& command, std::vector<std::unique_ptr<BattleCommand>>& kept) {
  ((command.As<Types>() != nullptr ? kept.push_back(std::make_unique<Types>(*command.As<Types>())) : void()),
   ...);
}

}  // namespace

void EarlyCommands::Start() {
  listening = BattleConnectionClient::Instance()->onBattleCommandReceived.Subscribe(
      [this](const BattleCommand& command) {
        KeepCopy<BattleCommandTime, BattleCommandPlayerEvent, BattleCommandSimulationHash,
                 BattleCommandMessage, BattleCommandEndBattle>(command, kept);
      });
}

std::vector<std::unique_ptr<BattleCommand>> EarlyCommands::Take() {
  listening.End();
  return std::exchange(kept, {});
}

}  // namespace GameBattle
