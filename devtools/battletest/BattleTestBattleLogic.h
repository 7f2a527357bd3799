#pragma once

#include "battle/session/BattleLogic.h"

namespace Game {

/// The battle flow of the test scene: it shows the test screen, and reloads the scene where the game would
/// return to its menu.
class BattleTestBattleLogic final : public GameBattle::BattleLogic {
public:
  static void Describe(GantryEngine::Class<BattleTestBattleLogic>& c);

  void ReturnToMainMenu() override { ReloadApplication(); }
  void ReloadApplication() override;

private:
  void OnSetupStates() override;
};

}  // namespace Game
