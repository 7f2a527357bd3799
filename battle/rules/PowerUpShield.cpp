/*
 * Shields the motherships and companion ships of the target team. OnUse creates one effect per
 * ship, with duration and health from the level definition, and activates them afterwards.
 */
#include "battle/rules/PowerUpShield.h"

#include "battle/rules/BattleDefinitions.h"
#include "battle/rules/MainShipUnit.h"
#include "battle/rules/WorldEntityEffect.h"
#include "battle/rules/WorldEntityManager.h"
#include "simulation/Simulation.h"

namespace GameBattle {

void PowerUpShield::OnUse(const PowerUpUseInfo& useInfo) {
  const auto addShields = [&](const auto& ships) {
    for (WorldEntity* ship : ships) {
      // The simulation is given the shared object; shieldEffects holds plain pointers for the
      // activation below.
      shieldEffects.push_back(useInfo.simulation->Keep(
          std::make_shared<WorldEntityEffectShield>(*useInfo.caster, GetLevelDefinition().GetDuration(),
                                                    *ship, this, GetLevelDefinition().GetHealth())));
    }
  };
  const auto& entities = *useInfo.simulation->GetManager<WorldEntityManager>();
  const PlayerTeam team = useInfo.GetTargetTeam(*this);
  addShields(entities.GetPlayerTeamMotherships(team));
  addShields(entities.GetPlayerTeamCompanionShips(team));
  // Activation waits until both groups of ships have their effects.
  for (WorldEntityEffectShield* effect : shieldEffects) effect->Activate();
}

}  // namespace GameBattle
