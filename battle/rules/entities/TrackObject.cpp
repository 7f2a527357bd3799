/*
 * Runs the objects on a track lane and their collisions. HitByTrackUnit asks the virtual
 * IsTrackUnitHitValid, then lets OnHitByTrackUnit act, then tells the view. Movable objects also
 * advance along their lane in each update until the battle is finished, and look for another
 * movable object nearby. The factory assembles such an object from a world body, a place on the
 * track and its own parameters.
 */
#include "battle/rules/entities/TrackObject.h"

#include "battle/rules/BattleManager.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/units/TrackUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// --- TrackObject ---

void TrackObject::OnInitDependencies() {
  WorldEntity::OnInitDependencies();
  trackTransform = GetComponent<TrackTransform>();
}

void TrackObject::OnInit(const SimulationParameters* parameters) {
  trackObjectId = ParametersAs<TrackObjectParameters>(parameters).trackObjectId;
  WorldEntity::OnInit(parameters);
}

// A hit that is not valid has no effect and is not reported. The view hears of a valid one after
// the hook, when the object has already called DestroySelfEntity.
void TrackObject::HitByTrackUnit(TrackUnit& trackUnit) {
  if (!IsTrackUnitHitValid(trackUnit)) return;
  OnHitByTrackUnit(trackUnit);
  GetSimulation()->Notify(trackObjectListener, [&](auto& view) { view.OnTrackObjectHit(trackUnit); });
}

void TrackObject::OnHitByTrackUnit(TrackUnit&) { DestroySelfEntity(); }

// --- MovableTrackObject ---

void MovableTrackObject::OnInit(const SimulationParameters* initParameters) {
  const auto& parameters = ParametersAs<MovableTrackObjectParameters>(initParameters);
  // Both amounts travel in one DamageInfo, and the entity that is hit picks the one for its kind.
  attackDamage = parameters.attackDamage;
  mainShipsAttackDamage = parameters.mainShipsAttackDamage;
  moveSpeed = parameters.moveSpeed;
  TrackObjectDefault::OnInit(initParameters);
}

void MovableTrackObject::OnUpdate() {
  TrackObjectDefault::OnUpdate();
  // The base update may have ended this object. Without the check it would still move and could
  // take another object with it.
  if (Destroyed() || battleManager->Finished()) return;
  // The position grows past the loop's length; the track wraps it.
  trackTransform->MoveTo(trackTransform->GetTrackLane(),
                         trackTransform->GetTrackPosition() + moveSpeed * GetSimulationTime().GetDeltaTime(),
                         true);
  HitMovableTrackObjects();
}

// Ends this object and the one it meets. Teams are not compared, so two objects of the same team
// also end each other if their collision masks match.
void MovableTrackObject::HitMovableTrackObjects() {
  // The query returns the first object there, so of two that meet, the later-created one finds the other.
  auto* other = trackTransform->GetTrack().GetFirstComponentInRadius<MovableTrackObject>(
      trackTransform->GetTrackLane(), trackTransform->GetTrackPosition(), PickupItemsRadius, nullptr);
  // The query can return this very object, which must not count as a meeting.
  if (other == nullptr || other == this ||
      other->trackTransform->GetCollisionMask() != trackTransform->GetCollisionMask())
    return;
  // Both views are told before either object is destroyed, and each is passed its own object, not
  // the one it met.
  for (MovableTrackObject* object : {this, other}) {
    GetSimulation()->Notify(object->trackObjectListener,
                            [&](auto& view) { view.OnMovableTrackObjectHit(*object); });
  }
  DestroySelfEntity();
  other->DestroySelfEntity();
}

bool MovableTrackObject::IsTrackUnitHitValid(const TrackUnit& trackUnit) const {
  return trackUnit.GetPlayerTeam() != GetPlayerTeam();
}

void MovableTrackObject::OnHitByTrackUnit(TrackUnit& trackUnit) {
  // The damage comes before the destruction because ReceiveDamage reports back only to a damager
  // that is still live. The object is used up even if the unit is immune.
  trackUnit.ReceiveDamage({DamageType::Default, attackDamage, mainShipsAttackDamage}, *this);
  DestroySelfEntity();
}

// --- Building ---

MovableTrackObject* TrackObjectFactory::BuildMovableTrackObject(
    Track& track, const std::string& trackObjectId, fint trackPositionNormalized, int trackLaneNumber,
    PlayerTeam playerTeam, fint attackDamage, fint mainShipsAttackDamage, fint moveSpeed) {
  auto body = std::make_shared<WorldTransformParameters>();
  // The body has no extent and is not solid; meetings between movable objects are found on the
  // track, with PickupItemsRadius.
  body->shape = WorldShape(fint::zero);
  body->solid = false;
  body->collisionMask = 0;

  auto place = std::make_shared<TrackTransformParameters>();
  place->track = &track;
  place->trackPositionNormalized = trackPositionNormalized;
  place->trackLane = fint::CreateFromInt(trackLaneNumber);
  // Only the sign counts here: -4 gives Backward, 4 and 0 give Forward. OnUpdate adds the signed
  // speed itself, so the two agree.
  place->trackDirection = moveSpeed < fint::zero ? TrackDirection::Backward : TrackDirection::Forward;
  place->solid = false;

  auto parameters = std::make_shared<MovableTrackObjectParameters>();
  parameters->playerTeam = playerTeam;
  // The collisions above destroy the object outright, without going through its health.
  parameters->maxHealth = fint::one;
  parameters->trackObjectId = trackObjectId;
  parameters->attackDamage = attackDamage;
  parameters->mainShipsAttackDamage = mainShipsAttackDamage;
  parameters->moveSpeed = moveSpeed;

  EntityTemplate entityTemplate;
  entityTemplate.AddComponent<WorldTransform>(body);
  entityTemplate.AddComponent<TrackTransform>(place);
  entityTemplate.AddComponent<MovableTrackObject>(parameters);
  return track.GetSimulation()->AddEntity(entityTemplate)->GetComponent<MovableTrackObject>();
}

}  // namespace GameBattle
