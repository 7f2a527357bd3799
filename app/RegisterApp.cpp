/*
 * Registers the splash component and its screen, and gives GameLogic the function that ties each
 * state's id to its class.
 */
#include "app/RegisterApp.h"

#include "app/GameStateLoading.h"
#include "app/GameStateReload.h"
#include "app/GameStates.h"
#include "app/SolvaneSplashScreen.h"

namespace Game {

void RegisterApp(GantryEngine::Registry& registry) {
  registry.Add<Solvane::SolvaneSplash>();
  registry.Add<SolvaneSplashScreen>();
  // Captures nothing and works on the game it is handed, so it can serve more than one.
  GameLogic::SetStatesSetup([](GameLogic& game) {
    game.AddState<GameStateSplash>(GameState::Splash);
    game.AddState<GameStateLoading>(GameState::Loading);
    game.AddState<GameStateMain>(GameState::Main);
    game.AddState<GameStateBattle>(GameState::Battle);
    game.AddState<GameStateReload>(GameState::Reload);
  });
}

}  // namespace Game
