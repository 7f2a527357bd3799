/*
 * Runs several power-ups as one. Use builds them through the manager, at once or when a delay
 * counted in updates has passed; updates, time-out and removal are then handed on in list order.
 * The question whether they can be used goes to a separate set from the plain factory, so that
 * asking announces nothing and leaves nothing in the simulation.
 */
#include "battle/rules/powerups/PowerUpNestedPowerUps.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

bool PowerUpNestedPowerUps::IsInside(const IPowerUpDefinition& definition) const {
  // Compares addresses up the chain of outer power-ups. If A holds B and B holds A, the inner A is
  // refused; the same definition twice side by side is allowed.
  return &definition == &GetDefinition() || (outer != nullptr && outer->IsInside(definition));
}

std::shared_ptr<PowerUp> PowerUpNestedPowerUps::Build(const IPowerUpDefinition* nested,
                                                      IPowerUpFactory& factory) const {
  if (nested == nullptr || IsInside(*nested)) return nullptr;
  std::shared_ptr<PowerUp> powerUp =
      factory.BuildPowerUp(nested->GetPowerUpType(), *nested,
                           *nested->GetLevelDefinition(GetLevelDefinition().GetLevel()), GetTargetTeam());
  // Must be set before the new power-up is used or asked, since it builds its own nested ones only
  // then and needs the whole chain to find a circle.
  if (powerUp->GetPowerUpType() == PowerUpType::NestedPowerUps)
    static_cast<PowerUpNestedPowerUps&>(*powerUp).outer = this;
  return powerUp;
}

bool PowerUpNestedPowerUps::CanUse(const PowerUpUseInfo& useInfo) {
  // Built at the first question and reused. If every entry is skipped the list stays empty, and
  // the answer is yes.
  if (testPowerUps.empty()) {
    PowerUpFactory factory;
    for (const IPowerUpDefinition* nested : GetDefinition().GetNestedPowerUps()) {
      if (std::shared_ptr<PowerUp> powerUp = Build(nested, factory)) testPowerUps.push_back(powerUp);
    }
  }
  return std::all_of(testPowerUps.begin(), testPowerUps.end(),
                     [&](const auto& powerUp) { return powerUp->CanUse(useInfo); });
}

void PowerUpNestedPowerUps::OnUse(const PowerUpUseInfo& useInfo) {
  elapsedUseTime = fint::zero;
  waitingToUse = GetDefinition().GetAttackDelay() > fint::zero;
  if (!waitingToUse) ApplyUse(useInfo);
}

void PowerUpNestedPowerUps::ApplyUse(const PowerUpUseInfo& useInfo) {
  PowerUpManager& manager = *useInfo.simulation->GetManager<PowerUpManager>();
  for (const IPowerUpDefinition* nested : GetDefinition().GetNestedPowerUps()) {
    const std::shared_ptr<PowerUp> powerUp = Build(nested, manager);
    if (powerUp == nullptr) continue;
    // Listed before its use, so that a removal during that use reaches it too.
    nestedPowerUps.push_back(powerUp);
    powerUp->Use(useInfo);
  }
}

void PowerUpNestedPowerUps::OnUpdate(const PowerUpUseInfo& useInfo) {
  if (waitingToUse) {
    elapsedUseTime += useInfo.simulation->GetSimulationTime().GetDeltaTime();
    // With a delay of 0.5 and steps of 0.25, the second update uses them, and the loop below
    // already updates them in that same step.
    if (elapsedUseTime >= GetDefinition().GetAttackDelay()) {
      waitingToUse = false;
      ApplyUse(useInfo);
    }
  }
  // By index: an update may end the battle, which clears the list.
  for (std::size_t i = 0; i < nestedPowerUps.size(); i++) nestedPowerUps[i]->Update(useInfo);
}

void PowerUpNestedPowerUps::OnTimedOut(const PowerUpUseInfo& useInfo) {
  // If the delay has not passed yet, the list is empty and nothing is told.
  for (std::size_t i = 0; i < nestedPowerUps.size(); i++) nestedPowerUps[i]->TimedOut(useInfo);
}

void PowerUpNestedPowerUps::OnRemove() {
  for (std::size_t i = 0; i < nestedPowerUps.size(); i++) nestedPowerUps[i]->Remove();
  nestedPowerUps.clear();
}

}  // namespace GameBattle
