#pragma once

#include <functional>

#include "menus/main/LoadingScreen.h"

namespace Game {

/// The work that the loading states of both test scenes share. They take the game's data from the packaged
/// resources, where the game asks its server.
class TestSceneLoading {
public:
  /// Shows the loading screen and forgets the last load.
  void Begin();
  /// Installs catalogs, properties and scripts, from a progress in percent on, and then calls `onLoaded`. A
  /// failure is logged or thrown, and leaves the loading screen standing.
  void Load(float firstProgress, std::function<void()> onLoaded = nullptr);
  /// Whether all is loaded, and the screen has been shown long enough after so many seconds and frames.
  bool Finished(float seconds, int frames) const;
  /// The screen that Begin has shown. Callbacks are bound to it, so that a reload ends them.
  LoadingScreen& GetScreen() const { return *loadingScreen; }

private:
  GantryEngine::Ref<LoadingScreen> loadingScreen;
  bool loadingComplete = false;
};

}  // namespace Game
