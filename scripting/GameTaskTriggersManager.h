#pragma once

#include "tasks/triggers/TaskTriggersManager.h"

namespace Game {

/// The game's trigger manager. It checks the triggers whenever a screen, popup or tooltip shows, a popup
/// closes, the application or the battle enters a state, or the application returns from the background.
class GameTaskTriggersManager final : public Solvane::TaskTriggersManager {
public:
  static void Describe(GantryEngine::Class<GameTaskTriggersManager>& c);

  /// The trigger manager if it is the game's, or else none.
  static GantryEngine::Ref<GameTaskTriggersManager> GetInstance();

  /// The local property "skipTutorial" if it is set, or else whether skipping was forced.
  bool SkipTaskTriggers() const override;
  /// Starts no further trigger's task until the application ends.
  void ForceSkipTaskTriggers() { skipTaskTriggers = true; }

  void OnPaused(bool paused) override;

protected:
  void Initialize() override;
  /// Gives the player all controls, the back key and the cards of a battle again: a lesson takes them away,
  /// and only its last steps give them back.
  void OnTaskFailed() override;

private:
  void ListenForTriggeringEvents();

  bool editorSkipTaskTriggers = false;  // counts only with -dev
  bool skipTaskTriggers = false;
};

}  // namespace Game
