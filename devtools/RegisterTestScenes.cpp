/*
 * Adds the classes of both test scenes to the given registry, seven for the battle test and three
 * for the animations test.
 */
#include "devtools/RegisterTestScenes.h"

#include "devtools/animationstest/AnimationsTestCardInfoPopup.h"
#include "devtools/animationstest/AnimationsTestLogic.h"
#include "devtools/battletest/BattleTestBattleLogic.h"
#include "devtools/battletest/BattleTestBattleScreen.h"
#include "devtools/battletest/BattleTestCardSelectorUI.h"
#include "devtools/battletest/BattleTestLogic.h"
#include "devtools/battletest/BattleTestSettingsPopup.h"

namespace Game {

void RegisterTestScenes(Registry& registry) {
  registry.Add<BattleTestLogic>();
  registry.Add<BattleTestBattleLogic>();
  registry.Add<BattleTestBattleScreen>();
  registry.Add<BattleTestDeckUI>();
  registry.Add<BattleTestCardUI>();
  registry.Add<BattleTestCardSelectorUI>();
  registry.Add<BattleTestSettingsPopup>();
  // The scene's states are not listed here, since OnSetupStates adds them.
  registry.Add<AnimationsTestLogic>();
  // Declared in the header of the popup that it opens.
  registry.Add<AnimationsTestScreen>();
  registry.Add<AnimationsTestCardInfoPopup>();
}

}  // namespace Game
