#pragma once

#include "loading/ReloadSteps.h"
#include "model/game/GameLogic.h"

namespace Game {

/// Tears down whatever runs behind a blank screen, tells the player of lasting connection trouble, and goes
/// on to Loading.
class GameStateReload final : public GameStateLogic {
  void OnEnterState() override;
  void OnUpdateState() override;

  ReloadSteps steps;
};

}  // namespace Game
