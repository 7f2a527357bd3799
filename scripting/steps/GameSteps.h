#pragma once

// The steps through which scripts drive the game. Each table says what its steps read and write, and
// resources/Data/tasks/game-steps.txt gives them their short names.

namespace Game {

/// Adds the steps that wait for something to happen in the menus.
void AddUIWaitSteps();
/// Adds the steps that find screens, tabs, buttons, cards and chests.
void AddUILookupSteps();
/// Adds the steps that steer screens and popups.
void AddUIControlSteps();
/// Adds the steps that read and steer a running battle.
void AddBattleSteps();
/// Adds the steps for the tutorial's progress, dialogs and widgets.
void AddTutorialSteps();
/// Adds the steps that start a tutorial battle and change its rules.
void AddTutorialBattleSteps();

}  // namespace Game
