/*
 * Puts a shield on each mothership and companion ship of the target team, with the level's
 * duration and health. All effects are created first and activated afterwards in the same order.
 */
#include "battle/rules/powerups/PowerUpShield.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/effects/WorldEntityEffect.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void PowerUpShield::OnUse(const PowerUpUseInfo& useInfo) {
  const auto addShields = [&](const auto& ships) {
    for (WorldEntity* ship : ships) {
      // The simulation keeps the effect; the list holds only a plain pointer to it. The caster and
      // this power-up go along as its source.
      shieldEffects.push_back(useInfo.simulation->Keep(
          std::make_shared<WorldEntityEffectShield>(*useInfo.caster, GetLevelDefinition().GetDuration(),
                                                    *ship, this, GetLevelDefinition().GetHealth())));
    }
  };
  const auto& entities = *useInfo.simulation->GetManager<WorldEntityManager>();
  const PlayerTeam team = useInfo.GetTargetTeam(*this);
  addShields(entities.GetPlayerTeamMotherships(team));
  addShields(entities.GetPlayerTeamCompanionShips(team));
  for (WorldEntityEffectShield* effect : shieldEffects) effect->Activate();
}

}  // namespace GameBattle
