/*
 * Decides whether a card may be cast at a target and carries the cast out, either by deploying
 * units or by driving a power-up. The factory picks the kind of card from its definition and
 * checks the unit or power-up data beforehand, so the cards themselves use those definitions
 * without testing for null. CanCast guards Cast, while the remaining calls go straight to the
 * card's own handler. Cards keep references to their definitions, which must outlive them.
 */
#include "battle/rules/players/Card.h"

#include "battle/rules/BattleManager.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/definitions/DeckConfiguration.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/TrackUnitFactory.h"
#include "battle/rules/units/UnitUtils.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

PlayerTeam CardCastInfo::GetCasterTeam() const { return caster->GetPlayerTeam(); }

// The definition names a side relative to the caster, which is resolved here into an actual team.
PlayerTeam CardCastInfo::GetTargetTeam(const ICardDefinition& definition) const {
  return Player::GetTargetTeam(GetCasterTeam(), definition.GetTargetTeam());
}

bool Card::CanCast(const CardCastInfo& castInfo) {
  // The order matters: once the simulation is no longer initialized, OnCanCast and its manager
  // lookups are not reached.
  return castInfo.simulation->Initialized() && OnCanCast(castInfo);
}

bool CardSpawnUnit::OnCanCast(const CardCastInfo& castInfo) {
  // OnCast turns the new units by the opposing mothership, so without one there is nothing to cast
  // against.
  if (!UnitUtils::GetOpposingMothership(*castInfo.simulation, castInfo.GetCasterTeam()).IsPresent())
    return false;
  const BattleManager& battleManager = *castInfo.simulation->GetManager<BattleManager>();
  const ICardDefinition& definition = GetDefinition();
  const IUnitDefinition& unitDefinition = *definition.GetUnitDefinition();
  const PlayerTeam team = castInfo.GetTargetTeam(definition);
  switch (definition.GetCardTarget()) {
    case CardTargetType::NearMothership:
    case CardTargetType::NearMothershipNotOnTrack:
      // The tolerance widens the card's radius: 30 becomes 40 metres. The last argument is true
      // only for the target type that excludes the track.
      return battleManager.CanDeployUnitsNearMotherShipAtWorldPosition(
          team, castInfo.targetPosition, definition.GetCardTargetRadius() + NearMotherShipDistanceTolerance,
          unitDefinition, definition.GetCardTarget() == CardTargetType::NearMothershipNotOnTrack);
    case CardTargetType::Track:
      return battleManager.CanDeployUnitsInTrackAtWorldPosition(team, castInfo.targetPosition,
                                                                &unitDefinition);
    // Any other target type cannot be used to deploy units.
    default: return false;
  }
}

void CardSpawnUnit::OnCast(const CardCastInfo& castInfo) {
  const MothershipUnit* reference =
      UnitUtils::GetOpposingMothership(*castInfo.simulation, castInfo.GetCasterTeam()).ValueOrDefault();
  if (reference == nullptr) return;
  const IUnitDefinition& unitDefinition = *GetDefinition().GetUnitDefinition();
  const fint initialRotation = UnitUtils::GetUnitLookAtAngle(reference, castInfo.targetPosition);
  // The spacing is based on twice the unit's size, and the pattern is turned by the angle between
  // the opposing mothership and the target.
  const std::vector<FVector2> deltas = UnitUtils::GetSpawnDeltas(
      GetLevelDefinition().GetUnitsAmount(), unitDefinition.GetSize().MultiplyByTwo(), initialRotation);
  Track& track = *castInfo.simulation->GetManager<TrackManager>()->GetMainShipsTrack();

  // A card that is cast again lists only the units of its latest cast.
  spawnedUnits.clear();
  for (const FVector2 delta : deltas) {
    const FVector2 position = castInfo.targetPosition + delta;
    const fint origin = track.GetClosestTrackPosition(position).normalizedPosition;
    // Asks whether the mothership lies in the half loop ahead of the unit. From 0.8 that half runs
    // past the end of the loop to 0.3, so a mothership at 0.1 is in front and one at 0.5 is not.
    const bool inFront =
        TrackUtils::IsInFront(origin, reference->GetTrackTransform().GetTrackPositionNormalized());
    // With the mothership in front, the unit gets the opposite of its rotation; otherwise it gets
    // the same rotation.
    const fint rotation = reference->GetTransform().GetRotation() + (inFront ? FMath::Angle180 : fint::zero);
    // The index is the size before the unit is added, so it equals the unit's slot. Null results
    // are stored too, which keeps the two in step.
    spawnedUnits.push_back(SpawnUnit(castInfo, position, rotation, static_cast<int>(spawnedUnits.size())));
  }
}

// Builds one unit in one of two ways. Off the track it gets the exact position and rotation, plus
// a record of the cast it came from. On the track it snaps to the closest lane position and takes
// the lane's direction, so rotation and index are not used.
Unit* CardSpawnUnit::SpawnUnit(const CardCastInfo& castInfo, FVector2 position, fint rotation, int index) {
  Simulation& simulation = *castInfo.simulation;
  const ICardDefinition& definition = GetDefinition();
  const IUnitDefinition& unitDefinition = *definition.GetUnitDefinition();
  const IUnitLevelDefinition& unitLevel =
      *unitDefinition.GetLevelDefinition(GetLevelDefinition().GetUnitsLevel());
  const PlayerTeam team = castInfo.GetTargetTeam(definition);
  if (definition.GetCardTarget() != CardTargetType::Track) {
    return UnitFactory::BuildUnit(simulation, team, position, rotation, unitDefinition, unitLevel,
                                  definition.GetCastTime(), {this, castInfo.targetPosition, index});
  }
  const TrackPosition place = simulation.GetManager<TrackManager>()
                                  ->GetClosestTrackPosition(TrackType::MainShips, position, fint::zero)
                                  .ValueOrDefault();
  // An empty search result gives a default place whose track is null, and the unit is then left
  // out.
  if (place.track == nullptr) return nullptr;
  return TrackUnitFactory::BuildTrackUnit(
      simulation, *place.track, team, unitDefinition, unitLevel, definition.GetCastTime(),
      {place.normalizedPosition, fint::CreateFromInt(place.laneNumber), place.laneDirection});
}

// Expects a power-up definition that has an entry for the card's level, as GetCardFromDefinition
// checks before building.
CardPowerUp::CardPowerUp(const ICardDefinition& card, const ICardLevelDefinition& cardLevel,
                         IPowerUpFactory& powerUpFactory)
    : Card(card, cardLevel) {
  const IPowerUpDefinition& definition = *card.GetPowerUpDefinition();
  powerUp =
      powerUpFactory.BuildPowerUp(definition.GetPowerUpType(), definition,
                                  *definition.GetLevelDefinition(cardLevel.GetLevel()), card.GetTargetTeam());
}

WorldEntity* CardPowerUp::GetTargetEntity(const CardCastInfo& castInfo) {
  if (castInfo.targetEntityId < 0) return nullptr;
  const SimulationEntity* target = castInfo.simulation->GetEntityById(castInfo.targetEntityId);
  return target == nullptr ? nullptr : target->GetComponent<WorldEntity>();
}

// The target is looked up for every call, since it may be destroyed in between.
PowerUpUseInfo CardPowerUp::GetPowerUpUseInfo(const CardCastInfo& castInfo) const {
  return {castInfo.simulation, castInfo.caster, castInfo.targetPosition, GetTargetEntity(castInfo)};
}

bool CardPowerUp::OnCanCast(const CardCastInfo& castInfo) {
  return powerUp->CanUse(GetPowerUpUseInfo(castInfo));
}
// Runs during the cast delay without a CanCast test before it, so the target entity may be null
// here.
void CardPowerUp::OnCasting(const CardCastInfo& castInfo, fint remainingCastTime) {
  powerUp->Casting(GetPowerUpUseInfo(castInfo), remainingCastTime);
}
void CardPowerUp::OnCast(const CardCastInfo& castInfo) { powerUp->Use(GetPowerUpUseInfo(castInfo)); }
void CardPowerUp::OnUpdate(const CardCastInfo& castInfo) { powerUp->Update(GetPowerUpUseInfo(castInfo)); }
void CardPowerUp::OnTimedOut(const CardCastInfo& castInfo) { powerUp->TimedOut(GetPowerUpUseInfo(castInfo)); }
// Removal carries no cast info, so the power-up gets neither target nor caster with this call.
void CardPowerUp::OnRemove() { powerUp->Remove(); }

std::shared_ptr<Card> CardFactory::GetCardFromDefinition(const ICardDefinition& definition,
                                                         const ICardLevelDefinition& levelDefinition,
                                                         IPowerUpFactory& powerUpFactory) {
  switch (definition.GetCardAction()) {
    case CardActionType::UsePowerUp:
      // A power-up is looked up by the card's own level, whereas a unit below uses the separate
      // units level. A card of level 5 with units of level 3 needs a unit entry for 3.
      if (definition.GetPowerUpDefinition() == nullptr ||
          definition.GetPowerUpDefinition()->GetLevelDefinition(levelDefinition.GetLevel()) == nullptr)
        return nullptr;
      return std::make_shared<CardPowerUp>(definition, levelDefinition, powerUpFactory);
    case CardActionType::SpawnUnit:
      if (definition.GetUnitDefinition() == nullptr ||
          definition.GetUnitDefinition()->GetLevelDefinition(levelDefinition.GetUnitsLevel()) == nullptr)
        return nullptr;
      // Track cards skip this test because SpawnUnit builds them through TrackUnitFactory instead
      // of UnitFactory.
      if (definition.GetCardTarget() != CardTargetType::Track &&
          !UnitFactory::CanBuildUnit(*definition.GetUnitDefinition()))
        return nullptr;
      return std::make_shared<CardSpawnUnit>(definition, levelDefinition);
    default: return nullptr;
  }
}

// Builds the card as for a real cast and throws it away, so the answer cannot drift from what the
// factory accepts. A card with a definition must also have a level definition, as only the former
// is tested for null.
bool CardFactory::CanBeBuilt(const DeckCard& card) {
  PowerUpFactory powerUpFactory;
  return card.definition != nullptr &&
         GetCardFromDefinition(*card.definition, *card.levelDefinition, powerUpFactory) != nullptr;
}

}  // namespace GameBattle
