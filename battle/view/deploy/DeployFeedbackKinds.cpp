/*
 * Specialises the preview for ships, areas and directions. Each Init runs the base version first,
 * since that binds the battle, and then adds its own part: ghosts of the spawned ships, an area
 * scaled to a power-up's radius, or the mothership to stand on. The two mothership markers share
 * one update and differ in the point that GetLookPoint returns.
 */
#include "battle/view/deploy/DeployFeedbackKinds.h"

#include "battle/rules/BattleManager.h"
#include "battle/rules/BattleSimulation.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/view/WorldView.h"
#include "battle/view/deploy/CardTargeting.h"
#include "engine/registry/Class.h"

namespace Game {

// --- Ships ---

void DeployUnitFeedback::Describe(Class<DeployUnitFeedback>& c) {
  c.Name("Game.View.DeployUnitFeedback").Extends<DeployFeedback>();
  c.Field<&DeployUnitFeedback::validPositionViewColor>("ValidPositionViewColor");
  c.Field<&DeployUnitFeedback::invalidPositionViewColor>("InvalidPositionViewColor");
}

void DeployUnitFeedback::Init(const Card& previewed, PlayerTeam team) {
  DeployFeedback::Init(previewed, team);
  if (previewed.GetDefinition().GetUnitDefinition() != nullptr)
    unitsPreview.emplace(previewed, team, *battle);
}

void DeployUnitFeedback::Show() {
  DeployFeedback::Show();
  // The base Init already calls this, before the ghosts exist, so the first call finds none.
  if (unitsPreview) unitsPreview->Update();
}

void DeployUnitFeedback::Hide() {
  DeployFeedback::Hide();
  if (unitsPreview) unitsPreview->Hide();
}

void DeployUnitFeedback::UpdatePosition(FVector2 worldPos) {
  DeployFeedback::UpdatePosition(worldPos);
  // Ghosts exist only for a card with a unit definition, so the dereference below relies on this
  // return.
  if (!unitsPreview) return;
  unitsPreview->UpdatePosition(worldPos);
  const ICardDefinition& definition = GetCard().GetDefinition();
  const fint reach = definition.GetCardTargetRadius() + CardSpawnUnit::NearMotherShipDistanceTolerance;
  const bool offTrack = definition.GetCardTarget() == CardTargetType::NearMothershipNotOnTrack;
  // The spot itself first: the search that has found it may find none from there.
  const bool valid = battle->GetManager()->CanDeployUnitsNearMotherShipAtWorldPosition(
                         GetPlayerTeam(), worldPos, reach, *definition.GetUnitDefinition(), offTrack) ||
                     CardTargeting::GetTarget(definition, GetPlayerTeam(), worldPos).position.IsPresent();
  // One passing test is enough: a spot refused directly still counts as valid when the targeting
  // finds a place for it.
  unitsPreview->SetColor(valid ? validPositionViewColor : invalidPositionViewColor);
}

void DeployUnitFeedback::Destroy() {
  if (unitsPreview) unitsPreview->Destroy();
  // Emptied so that a later call on this preview skips the ghosts.
  unitsPreview.reset();
  DeployFeedback::Destroy();
}

// --- An area ---

void DeployGenericFeedback::Describe(Class<DeployGenericFeedback>& c) {
  c.Name("Game.View.DeployGenericFeedback").Extends<DeployFeedback>();
  c.Field<&DeployGenericFeedback::rangeFeedback>("rangeFeedback");
}

void DeployGenericFeedback::Init(const Card& previewed, PlayerTeam team) {
  DeployFeedback::Init(previewed, team);
  const IPowerUpDefinition* powerUp = previewed.GetDefinition().GetPowerUpDefinition();
  const float radius = powerUp == nullptr ? 0 : powerUp->GetRadius().ToFloat();
  // The node is one metre across, so a radius of 3 needs a scale of 6. Without a power-up the
  // radius is 0 and the area vanishes.
  rangeFeedback->SetLocalScale(Vector3::one * (2 * radius));
  rangeFeedback->SetLocalPosition({0, rangeFeedback->GetLocalPosition().y, 0});
}

// --- From the mothership ---

void DeploySkillshotFeedback::Describe(Class<DeploySkillshotFeedback>& c) {
  c.Name("Game.View.DeploySkillshotFeedback").Extends<DeployFeedback>();
}

void DeploySkillshotFeedback::Init(const Card& previewed, PlayerTeam team) {
  DeployFeedback::Init(previewed, team);
  // Null when the side has no mothership, which is why the update tests it before use.
  mothership = UnitUtils::GetMothership(*battle, team).ValueOrDefault();
}

void DeploySkillshotFeedback::UpdatePosition(FVector2 worldPos) {
  if (!IsLive(mothership)) return;
  // This puts the label over the ship too; the last line then moves it over the look point.
  DeployFeedback::UpdatePosition(mothership->GetPosition());
  const Vector3 lookPoint = WorldView::ToVector3(GetLookPoint(*mothership, worldPos));
  GetTransform().LookAt(lookPoint);
  UpdateUIPosition(lookPoint);
}

void DeployMovableTrackObjectFeedback::Describe(Class<DeployMovableTrackObjectFeedback>& c) {
  c.Name("Game.View.DeployMovableTrackObjectFeedback").Extends<DeploySkillshotFeedback>();
}

FVector2 DeployMovableTrackObjectFeedback::GetLookPoint(const MothershipUnit& ship, FVector2 target) const {
  const TrackTransform& place = ship.GetTrackTransform();
  const fint aimed = place.GetTrack().GetClosestTrackPosition(target).normalizedPosition;
  // Only the side counts, not the distance: the result lies one forward vector before or behind
  // the ship, so the marker follows the ship's heading however far the target is.
  const bool ahead = TrackUtils::IsInFront(place.GetTrackPositionNormalized(), aimed);
  return ahead ? ship.GetPosition() + ship.GetForward() : ship.GetPosition() - ship.GetForward();
}

}  // namespace Game
