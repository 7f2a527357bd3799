/*
 * Shows a card's units as ghosts at the place where they would be deployed. The constructor fills
 * one container node with ghost views and leaves it hidden; UpdatePosition moves and shows that
 * container, and Update spreads the ghosts inside it and turns them to their headings. Both
 * motherships are looked up once, at construction, and Update hides the whole container when
 * either is no longer live.
 */
#include "battle/view/deploy/UnitsPreview.h"

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleExtensions.h"
#include "battle/view/WorldView.h"
#include "battle/view/units/UnitView.h"
#include "battle/view/units/UnitViewFactory.h"

namespace Game {

UnitsPreview::UnitsPreview(const Card& spawnCard, PlayerTeam playerTeam, const BattleSimulation& battle)
    : card(spawnCard),
      playerMothership(UnitUtils::GetMothership(battle, playerTeam).ValueOrDefault()),
      opponentMothership(
          UnitUtils::GetOpposingMothership(*battle.GetSimulation(), playerTeam).ValueOrDefault()),
      trackManager(*battle.GetTrackManager()),
      container(SceneNode::Create("UnitsPreview[" + card.GetDefinition().GetId() + "]")) {
  const std::string blueprint = BattleExtensions::GetBlueprint(*card.GetDefinition().GetUnitDefinition());
  for (int i = 0; i < card.GetLevelDefinition().GetUnitsAmount(); ++i) {
    const Ref<UnitView> ghost = UnitViewFactory::Instance()->GetInstance(blueprint);
    // The list may end up shorter than the card's amount, which is why the later loops run over
    // unitPreviews and not over that amount.
    if (!ghost) break;
    ghost->GetTransform().SetParent(&container->GetTransform());
    ghost->GetTransform().SetLocalScale(Vector3::one);
    ghost->InitPreview(BattleLogic::Instance()->GetPlayerTeam());
    unitPreviews.push_back(ghost);
  }
  Hide();
}

void UnitsPreview::UpdatePosition(FVector2 worldPos) {
  position = worldPos;
  container->GetTransform().SetPosition(WorldView::ToVector3(position));
  // Activation comes before Update, so that Update can still hide the container again when a
  // mothership is gone.
  container->SetActive(true);
  Update();
}

void UnitsPreview::Update() {
  if (!IsLive(playerMothership) || !IsLive(opponentMothership)) return Hide();
  const std::vector<FVector2> deltas =
      UnitUtils::GetSpawnDeltas(card.GetLevelDefinition().GetUnitsAmount(),
                                card.GetDefinition().GetUnitDefinition()->GetSize().MultiplyByTwo(),
                                UnitUtils::GetUnitLookAtAngle(opponentMothership, position));
  for (std::size_t i = 0; i < unitPreviews.size(); ++i) {
    Transform& ghost = unitPreviews[i]->GetTransform();
    // The container already stands at the formation's position, so the delta alone is the local
    // place, while GetHeading needs the world point, position plus delta.
    ghost.SetLocalPosition(WorldView::ToVector3(deltas[i]));
    ghost.SetForward(WorldView::ToVector3(GetHeading(position + deltas[i])));
  }
}

FVector2 UnitsPreview::GetHeading(FVector2 ghostPosition) const {
  Track& track = *trackManager.GetMainShipsTrack();
  const TrackPosition nearest = track.GetClosestTrackPosition(ghostPosition);
  // Track cards take the track's direction at the nearest point, reversed in a lane that does not
  // run Forward. Other cards take the mothership's own forward, and the ghost's place on the track
  // only decides its sign.
  if (card.GetDefinition().GetCardTarget() == CardTargetType::Track) {
    const FVector2 forward = track.GetInterpolatedLanePositionForward(fint::zero, nearest.position);
    return nearest.laneDirection == TrackDirection::Forward ? forward : -forward;
  }
  const TrackTransform& ship = playerMothership->GetTrackTransform();
  const bool shipAhead = TrackUtils::IsInFront(nearest.normalizedPosition, ship.GetTrackPositionNormalized());
  return shipAhead ? -ship.GetWorldPositionForward() : ship.GetWorldPositionForward();
}

void UnitsPreview::SetColor(Color color) {
  // The exchange stores the new colour and yields the old one, so a repeated colour costs nothing.
  // The first call gets through because lastColor is still empty.
  if (std::exchange(lastColor, color) == color) return;
  for (const Ref<UnitView>& ghost : unitPreviews) ghost->SetPreviewColor(color);
}

void UnitsPreview::Destroy() {
  unitPreviews.clear();
  GantryEngine::Destroy(container);
}

}  // namespace Game
