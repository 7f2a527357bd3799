/*
 * Runs one card through its life: a countdown to the cast, the cast itself, then a second
 * countdown for its power-up. Each Update advances one of the two countdowns and reports which
 * stage it was in. The cast info is kept from the start, so the target is tested when the delay
 * ends, not when the card is played.
 */
#include "battle/rules/players/ActiveCard.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "simulation/kernel/Simulation.h"
#include "simulation/world/WorldTransform.h"

namespace GameBattle {

// GetDuration reads the card member, so card must stay declared before remainingTime in the class;
// members are initialized in that order.
ActiveCard::ActiveCard(std::shared_ptr<Card> usedCard, const CardCastInfo& info, int eventId)
    : castInfo(info), card(std::move(usedCard)), remainingTime(GetDuration()), clientEventId(eventId) {
  const BattleContext* context = castInfo.simulation->GetManager<BattleContext>();
  remainingCastTime = context->GetBattleConstants().GetCardCastDelay();
}

ActiveCardUpdateResult ActiveCard::Update(fint deltaTime) {
  if (!casted) {
    // With a delay of 1 and steps of 0.4, two calls wait at 0.6 and 0.2, and the third reaches 0
    // and casts.
    remainingCastTime = FMath::Max(remainingCastTime - deltaTime, fint::zero);
    if (remainingCastTime != fint::zero) {
      card->Casting(castInfo, remainingCastTime);
      return ActiveCardUpdateResult::WaitingCast;
    }
    // Cast would silently do nothing here, so the test is made first to report the failure.
    if (!card->CanCast(castInfo)) return ActiveCardUpdateResult::CastFailed;
    card->Cast(castInfo);
    casted = true;
    return ActiveCardUpdateResult::Casted;
  }
  card->Update(castInfo);
  remainingTime = FMath::Max(remainingTime - deltaTime, fint::zero);
  // A card without a duration times out in the first Update after its cast. Any later call would
  // run TimedOut again.
  if (!IsActive()) card->TimedOut(castInfo);
  return ActiveCardUpdateResult::Updated;
}

fint ActiveCard::GetDuration() const {
  const IPowerUpDefinition* powerUp = GetDefinition().GetPowerUpDefinition();
  if (powerUp == nullptr) return fint::zero;
  const IPowerUpLevelDefinition* level = powerUp->GetLevelDefinition(GetLevelDefinition().GetLevel());
  return level == nullptr ? fint::zero : level->GetDuration();
}

FVector2 ActiveCard::GetTargetPosition() const {
  // A negative id means that the cast named no entity.
  if (castInfo.targetEntityId < 0) return castInfo.targetPosition;
  const SimulationEntity* target = castInfo.simulation->GetEntityById(castInfo.targetEntityId);
  const WorldTransform* transform = target == nullptr ? nullptr : target->GetComponent<WorldTransform>();
  return transform == nullptr ? castInfo.targetPosition : transform->GetPosition();
}

}  // namespace GameBattle
