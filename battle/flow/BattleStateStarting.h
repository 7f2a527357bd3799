#pragma once

#include "battle/hud/BattleScreen.h"
#include "battle/session/BattleState.h"
#include "engine/scene/Scenes.h"

namespace GameBattle {

/// Loads the map's scene, builds the battle in it and switches to Playing. Whatever keeps a battle from being
/// built is logged, and cancels it.
class BattleStateStarting : public BattleStateLogic {
protected:
  void OnEnterState() override;
  void OnUpdateState() override;
  /// Shows the screen on which the battle is played.
  virtual Ref<Game::BattleScreen> CreateBattleScreen();

private:
  void BuildBattle();

  Ref<Scene> mapScene;  // none when the map is unknown or its scene cannot be read
};

}  // namespace GameBattle
