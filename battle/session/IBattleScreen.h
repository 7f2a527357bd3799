#pragma once

#include "battle/rules/Forward.h"

namespace GameBattle {

/// What the battle facade tells the screen that was active when the battle started. The hooks are those of
/// IPlayerListener, for both teams, and do nothing unless the screen overrides them.
class IBattleScreen {
public:
  virtual ~IBattleScreen() = default;

  virtual void OnEffectActivated(PlayerEffect* /*effect*/) {}
  virtual void OnEffectDeactivated(PlayerEffect* /*effect*/) {}
  virtual void OnCardActivated(ActiveCard& /*activeCard*/) {}
  virtual void OnCardDeactivated(ActiveCard& /*activeCard*/) {}
  virtual void OnCardCastFailed(ActiveCard& /*activeCard*/) {}
};

}  // namespace GameBattle
