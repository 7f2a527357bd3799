/*
 * Resolves a card and a battlefield point into the place where the card acts, by a switch on its
 * target type. The point is kept, moved to a deploy position near the mothership, replaced by a
 * unit's position, or projected onto the track. A case that finds nothing returns an empty target,
 * with no position and the entity id -1.
 */
#include "battle/view/deploy/CardTargeting.h"

#include "battle/rules/map/Track.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleSimulationView.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace Game::CardTargeting {

namespace {

// The card's action decides the search: a power-up looks in the team its definition names, seen
// from the player's side, and a spawning card looks by its unit definition. Other actions get
// null, and so no target.
const TrackUnit* FindTargetUnit(const ICardDefinition& card, PlayerTeam playerTeam, FVector2 point) {
  BattleSimulationView& view = *BattleSimulationView::Instance();
  switch (card.GetCardAction()) {
    case CardActionType::UsePowerUp:
      return view.GetClosestAvailableTrackUnit(point, Player::GetTargetTeam(playerTeam, card.GetTargetTeam()),
                                               false);
    case CardActionType::SpawnUnit: return view.GetClosestAvailableTrackUnit(point, card.GetUnitDefinition());
    default: return nullptr;
  }
}

}  // namespace

CardTarget GetTarget(const ICardDefinition& card, PlayerTeam playerTeam, FVector2 point) {
  switch (card.GetCardTarget()) {
    case CardTargetType::Anywhere: return {Just(point)};
    case CardTargetType::NearMothership:
    case CardTargetType::NearMothershipNotOnTrack:
      // Both kinds share this search, and the last argument tells them apart.
      return {BattleSimulationView::Instance()->GetClosestAvailableNearMothershipDeployPosition(
          playerTeam, point, card.GetUnitDefinition(), card.GetCardTargetRadius(),
          GamePlayer::GameData::GetGameConstants().GetCardCastDelay(),
          card.GetCardTarget() == CardTargetType::NearMothershipNotOnTrack)};
    case CardTargetType::MainUnit:
      if (const TrackUnit* unit = FindTargetUnit(card, playerTeam, point))
        return {Just(unit->GetPosition()), unit->GetEntity()->GetId()};
      return {};
    case CardTargetType::Track:
      if (const MothershipUnit* ship = GetTargetMothership(card, playerTeam))
        return {Just(ship->GetTrackTransform().GetTrack().GetClosestTrackPosition(point).worldPosition)};
      return {};
    default: return {};
  }
}

const MothershipUnit* GetTargetMothership(const ICardDefinition& card, PlayerTeam playerTeam) {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (!battle) return nullptr;
  return UnitUtils::GetMothership(*battle, Player::GetTargetTeam(playerTeam, card.GetTargetTeam()))
      .ValueOrDefault();
}

}  // namespace Game::CardTargeting
