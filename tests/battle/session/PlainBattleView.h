#pragma once

#include "battle/session/Battle.h"
#include "battle/session/connection/BattleConnectionClient.h"

namespace GameBattle {

/// The least that a view does: it feeds received commands to the simulation and sends its hashes. It is the
/// facade's view while it lives.
class PlainBattleView : public IBattleView {
public:
  PlainBattleView() {
    current = this;
    Battle::SetViewFinder([]() -> IBattleView* { return current; });
  }
  ~PlainBattleView() override {
    Battle::Instance().EndBattle();
    Battle::SetViewFinder(nullptr);
  }

  /// Hands a command to the running battle, if there is one.
  static void Apply(const BattleCommand& command) {
    const auto battle = Battle::Instance().GetBattleSimulation();
    if (battle == nullptr) return;
    if (command.type == BattleCommandType::Time) battle->HandleTimeCommand(command.timeStep);
    if (command.type == BattleCommandType::EndBattle) battle->HandleEndBattleCommand(command.timeStep);
    if (const auto* playerEvent = command.As<BattleCommandPlayerEvent>())
      if (const auto event = playerEvent->ReadEvent()) battle->HandlePlayerEventCommand(*event);
  }

  void SimulationHashStored(int step, const std::string& hash, const std::string&) override {
    hashes[step] = hash;
    BattleConnectionClient::Instance()->SendSimulationHash(step, hash);
  }
  void EntityAdded(SimulationEntity&) override { ++entities; }
  void EntityDestroyed(SimulationEntity&) override { --entities; }
  void SimulationInitialized() override { calls.push_back("initialized"); }
  void StartBattle() override { calls.push_back("start"); }
  void CardActivated(Player&, ActiveCard&) override { calls.push_back("view activated"); }
  void CardCastFailed(Player&, ActiveCard&, int) override { calls.push_back("view failed"); }
  void CardCasted(Player&, ActiveCard&, int) override { calls.push_back("view casted"); }
  void PowerUpCreated(PowerUp&) override {}

  std::vector<std::string> calls;
  std::map<int, std::string> hashes;  // by step
  int entities = 0;

private:
  static inline PlainBattleView* current = nullptr;
};

}  // namespace GameBattle
