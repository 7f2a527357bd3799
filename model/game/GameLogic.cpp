/*
 * Lets outside code supply the states and keeps a battle's data for the battle state.
 */
#include "model/game/GameLogic.h"

namespace Game {

namespace {

// Must be set before a GameLogic is initialised; while it is empty, OnSetupStates adds no states.
std::function<void(GameLogic&)> gameStatesSetup;

}  // namespace

void GameLogic::Describe(GantryEngine::Class<GameLogic>& c) { c.Name("Game.GameLogic"); }

void GameLogic::SetStatesSetup(std::function<void(GameLogic&)> setup) { gameStatesSetup = std::move(setup); }

void GameLogic::OnSetupStates() {
  if (gameStatesSetup) gameStatesSetup(*this);
}

void GameLogic::FindBattle(GameBattle::FindBattleOptions options, std::shared_ptr<GamePlayer::DeckData> deck,
                           std::shared_ptr<GameBattle::BattleConfigurationData> configuration) {
  // Stored before the switch, so the new state can read them on entry.
  findBattleOptions = std::move(options);
  deckData = std::move(deck);
  battleConfiguration = std::move(configuration);
  SwitchToState(GameState::Battle);
}

}  // namespace Game
