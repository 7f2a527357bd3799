/*
 * Keeps the list of effects on a target and updates them each tick until the battle is finished.
 * AddEffect and RemoveEffect are the two places that change the list, and each calls its hook
 * after the change, so subclasses see the new state. The bulk removals don't touch the list
 * themselves but deactivate the effects.
 */
#include "battle/rules/entities/WorldObjectEffectTarget.h"

#include <algorithm>

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleManager.h"
#include "battle/rules/effects/Effect.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

WorldObjectEffectTarget* WorldObjectEffectTarget::BuildWorldPositionTarget(Simulation& simulation,
                                                                           PlayerTeam team,
                                                                           FVector2 position) {
  auto body = std::make_shared<WorldTransformParameters>();
  body->position = position;
  body->canMove = false;
  body->solid = false;
  body->dynamic = false;
  body->collisionMask = 0;
  // With zero radius, no solidity and an empty collision mask, the marker only holds a place and a
  // team.
  body->shape = WorldShape(fint::zero);
  auto parameters = std::make_shared<WorldObjectEffectTargetParameters>();
  parameters->playerTeam = team;

  EntityTemplate entityTemplate;
  entityTemplate.AddComponent<WorldTransform>(body);
  entityTemplate.AddComponent<WorldObjectEffectTarget>(parameters);
  return simulation.AddEntity(entityTemplate)->GetComponent<WorldObjectEffectTarget>();
}

void WorldObjectEffectTarget::OnInitDependencies() {
  WorldObject::OnInitDependencies();
  battleManager = GetManager<BattleManager>();
  battleContext = GetManager<BattleContext>();
}

void WorldObjectEffectTarget::OnInit(const SimulationParameters* parameters) {
  playerTeam = ParametersAs<WorldObjectEffectTargetParameters>(parameters).playerTeam;
}

void WorldObjectEffectTarget::AddEffect(Effect& effect) {
  // Adding an effect twice keeps one entry and calls the hook once; removing an absent one does
  // nothing.
  if (std::find(activeEffects.begin(), activeEffects.end(), &effect) != activeEffects.end()) return;
  activeEffects.push_back(&effect);
  OnEffectAdded(effect);
}

void WorldObjectEffectTarget::RemoveEffect(Effect& effect) {
  const auto place = std::find(activeEffects.begin(), activeEffects.end(), &effect);
  if (place == activeEffects.end()) return;
  activeEffects.erase(place);
  OnEffectRemoved(effect);
}

void WorldObjectEffectTarget::RemoveAllEffects() {
  // Walking from the last survives effects that end others. If the last of 5 ends and takes two
  // more with it, 2 remain and the walk goes on at index 1.
  ForEachFromLast(activeEffects, [](Effect& effect) { effect.Deactivate(); });
}

void WorldObjectEffectTarget::RemoveNegativeEffects() {
  ForEachFromLast(activeEffects, [](Effect& effect) {
    if (effect.IsNegative()) effect.Deactivate();
  });
}

void WorldObjectEffectTarget::OnUpdate() {
  if (activeEffects.empty() || battleManager->Finished()) return;
  activeEffectsCopy = activeEffects;  // effects begin and end during the walk
  // An effect added during the walk gets its first update next tick, while one removed during it
  // is still updated from the copy.
  for (Effect* effect : activeEffectsCopy) effect->Update(GetSimulationTime().GetDeltaTime());
  activeEffectsCopy.clear();
}

void WorldObjectEffectTarget::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  hashStream.SetFieldValue("playerTeam", static_cast<int>(playerTeam));
}

}  // namespace GameBattle
