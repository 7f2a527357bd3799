#pragma once

#include "engine/registry/Class.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIScreen.h"

namespace Game {

/// Stands behind the finding popup while an opponent is found and the map loads.
class LoadingBattleScreen final : public UIScreen {
public:
  static constexpr const char* SCREEN_NAME = "LoadingBattleScreen";

  static void Describe(Class<LoadingBattleScreen>& c) {
    c.Name("Game.UI.LoadingBattleScreen").Extends<UIScreen>();
  }
};

}  // namespace Game
