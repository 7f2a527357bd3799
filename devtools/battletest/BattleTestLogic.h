#pragma once

// The state machine of the scene "BattleTest", in the place of GameLogic:
//
//   Loading -> Battle -> Reload -> Loading

#include "foundation/singletons/StateMachineSceneActorSingleton.h"

namespace Game {

enum class BattleTest { Loading = 0, Battle = 1, Reload = 2 };
constexpr auto EnumTable(BattleTest) {
  return Solvane::EnumMembers<BattleTest>(
      {{"Loading", BattleTest::Loading}, {"Battle", BattleTest::Battle}, {"Reload", BattleTest::Reload}});
}

/// The base of the scene's states.
class BattleTestStateLogic : public Solvane::StateLogic<BattleTest, BattleTestStateLogic> {};

class BattleTestLogic final
    : public Solvane::StateMachineSceneActorSingleton<BattleTestLogic, BattleTest, BattleTestStateLogic> {
public:
  static void Describe(GantryEngine::Class<BattleTestLogic>& c);

  /// Drops the battle, logs in again and starts a new one on the stored map.
  void Reload() { SwitchToState(BattleTest::Reload); }

private:
  BattleTest GetDefaultState() override { return BattleTest::Loading; }
  void OnSetupStates() override;
};

/// Starts a battle that lasts a day, without a computer opponent and with harmless, immune main ships.
class BattleTestStateBattle final : public BattleTestStateLogic {
public:
  /// The id of the stored map; without one, that of the player's own map.
  static std::string GetSavedSelectedMapId();
  /// Stores the map of the next battle.
  static void SaveSelectedMapId(const std::string& mapId);

private:
  void OnEnterState() override;
  void OnExitState() override;
};

}  // namespace Game
