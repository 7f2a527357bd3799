#pragma once

// The three small states of the application. Loading and Reload have files of their own.
//
//   Splash -> Loading -> Main <-> Battle
//                ^-- Reload <-- any state

#include "model/game/GameLogic.h"

namespace Game {

/// Plays the maker's splash, and goes on to Loading when it has ended.
class GameStateSplash final : public GameStateLogic {
  void OnEnterState() override;
};

/// Shows the menus. With -dev, Shift+R reloads.
class GameStateMain final : public GameStateLogic {
  void OnEnterState() override;
  void OnUpdateState() override;
  void OnExitState() override;
};

/// Hands over to the battle flow, which returns to Main. With -dev, Shift+R reloads and Shift+D disconnects.
class GameStateBattle final : public GameStateLogic {
  void OnEnterState() override;
  void OnUpdateState() override;
  void OnExitState() override;
};

}  // namespace Game
