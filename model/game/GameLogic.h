#pragma once

// The application's state machine. It holds only data, so that everybody may ask it; its five states call
// everybody, and so stand in app/, which hands them in through SetStatesSetup.

#include "foundation/singletons/StateMachineSceneActorSingleton.h"
#include "model/battle/FindBattleOptions.h"

namespace GameBattle {
class BattleConfigurationData;
}
namespace GamePlayer {
class DeckData;
}

namespace Game {

enum class GameState { Splash = 0, Loading = 1, Main = 2, Battle = 3, Reload = 4 };
constexpr auto EnumTable(GameState) {
  return Solvane::EnumMembers<GameState>({{"Splash", GameState::Splash},
                                          {"Loading", GameState::Loading},
                                          {"Main", GameState::Main},
                                          {"Battle", GameState::Battle},
                                          {"Reload", GameState::Reload}});
}

/// The base of the application's states.
class GameStateLogic : public Solvane::StateLogic<GameState, GameStateLogic> {};

class GameLogic : public Solvane::StateMachineSceneActorSingleton<GameLogic, GameState, GameStateLogic> {
public:
  static void Describe(GantryEngine::Class<GameLogic>& c);

  /// Sets the function that calls AddState for each state when a GameLogic is initialised.
  static void SetStatesSetup(std::function<void(GameLogic&)> setup);
  using StateMachineSceneActorSingleton::AddState;

  /// Drops whatever is going on and logs in again.
  void Reload() { SwitchToState(GameState::Reload); }
  /// Enters the battle state, which hands these three to the battle flow.
  void FindBattle(GameBattle::FindBattleOptions options, std::shared_ptr<GamePlayer::DeckData> deck,
                  std::shared_ptr<GameBattle::BattleConfigurationData> configuration);

  /// The map and battle id of the last FindBattle.
  const GameBattle::FindBattleOptions& GetFindBattleOptions() const { return findBattleOptions; }
  /// The deck of the last FindBattle.
  const std::shared_ptr<GamePlayer::DeckData>& GetDeckData() const { return deckData; }
  /// The rules of the last FindBattle.
  const std::shared_ptr<GameBattle::BattleConfigurationData>& GetBattleConfiguration() const {
    return battleConfiguration;
  }

protected:
  GameState GetDefaultState() override { return GameState::Splash; }
  void OnSetupStates() override;

private:
  GameBattle::FindBattleOptions findBattleOptions;
  std::shared_ptr<GamePlayer::DeckData> deckData;
  std::shared_ptr<GameBattle::BattleConfigurationData> battleConfiguration;
};

}  // namespace Game
