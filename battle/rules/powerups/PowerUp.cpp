#include "battle/rules/powerups/PowerUp.h"

#include "battle/rules/players/Player.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

PlayerTeam PowerUpUseInfo::GetTargetTeam(const PowerUp& powerUp) const {
  return Player::GetTargetTeam(GetCasterTeam(), powerUp.GetTargetTeam());
}

template <class Call>
void PowerUp::Notify(Call&& call) const {
  if (simulation != nullptr) {
    simulation->Notify(listener, call);
  } else if (listener != nullptr) {
    call(*listener);
  }
}

void PowerUp::Casting(const PowerUpUseInfo& useInfo, fint remainingCastTime) {
  OnCasting(useInfo, remainingCastTime);
  Notify([&](auto& view) { view.OnCasting(useInfo, remainingCastTime); });
}

// A view may end the battle in the middle of a step. Who goes through several power-ups then still comes to
// the next one, which has nothing left to act on.

void PowerUp::Use(const PowerUpUseInfo& useInfo) {
  if (!useInfo.simulation->Initialized()) return;
  OnUse(useInfo);
  Notify([&](auto& view) { view.OnUse(useInfo); });
}

void PowerUp::Update(const PowerUpUseInfo& useInfo) {
  if (!useInfo.simulation->Initialized()) return;
  OnUpdate(useInfo);
  Notify([&](auto& view) { view.OnUpdate(useInfo); });
}

void PowerUp::TimedOut(const PowerUpUseInfo& useInfo) {
  OnTimedOut(useInfo);
  Notify([&](auto& view) { view.OnTimedOut(useInfo); });
}

void PowerUp::Remove() {
  OnRemove();
  Notify([](auto& view) { view.OnRemove(); });
}

}  // namespace GameBattle
