#pragma once

#include "battle/rules/Forward.h"
#include "simulation/kernel/Interfaces.h"

namespace GameBattle {

/// What the battle facade tells the view of a battle, besides all that a simulation tells its listener.
class IBattleView : public ISimulationListener {
public:
  /// The facade has a new simulation, which is initialised next.
  virtual void StartBattle() = 0;
  /// A player's card use has entered the simulation.
  virtual void CardActivated(Player& player, ActiveCard& activeCard) = 0;
  virtual void CardCastFailed(Player& player, ActiveCard& activeCard, int clientEventId) = 0;
  virtual void CardCasted(Player& player, ActiveCard& activeCard, int clientEventId) = 0;
  virtual void PowerUpCreated(PowerUp& powerUp) = 0;
};

}  // namespace GameBattle
