/*
 * Carries one card from press to drop. Start binds the card, OnPointerDown makes its preview,
 * OnDrag stores the pointer, and Update turns that pointer into a target for the preview. A drop
 * goes through DropCard, which asks the deck before UseCardAt calls the callback, and then clears
 * the gesture. While active is set, card is not null, so methods that test active first may use
 * it; dragging says in addition that the press produced a preview.
 */
#include "battle/hud/hand/UseCardGesturesHandler.h"

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/WorldView.h"
#include "battle/view/deploy/CardTargeting.h"
#include "battle/view/deploy/DeployFeedback.h"
#include "battle/view/deploy/DeployFeedbackManager.h"
#include "engine/device/Device.h"
#include "engine/drawing/Drawing.h"

namespace Game {

namespace {

/// The point of the battlefield that a pointer aims at. A screen can outlive its battle by a moment.
Optional<FVector2> GetAimedPoint(Vector2 pointer) {
  if (!Battle::Instance().GetBattleSimulation()) return {};
  const Vector2 pixel = pointer + UseCardGesturesHandler::GetDeployPointerPositionOffsetWhenDragging();
  const WorldView& world = BattleSimulationView::Instance()->GetWorldView();
  FVector2 point;
  return world.GetWorldPositionAtScreenPosition({pixel.x, pixel.y, 0}, point) ? Just(point)
                                                                              : Nothing<FVector2>();
}

}  // namespace

Vector2 UseCardGesturesHandler::GetDeployPointerPositionOffsetWhenDragging() {
  // A mobile screen 1334 pixels high gives floor(66.7) = 66 pixels; other devices aim exactly at
  // the pointer.
  return {0, GetDevice().facts.Mobile() ? std::floor(GetDrawing().GetScreenRect().height / 20) : 0};
}

// Binding alone does not make the gesture active, and a preview left from before stays until the
// next press.
void UseCardGesturesHandler::Start(Card& boundCard, PlayerTeam team, UseCardCallback callback) {
  card = &boundCard;
  playerTeam = team;
  useCardCallback = std::move(callback);
}

void UseCardGesturesHandler::Stop() {
  active = dragging = false;
  card = nullptr;
  useCardCallback = nullptr;
}

void UseCardGesturesHandler::Destroy() {
  Stop();
  DestroyFeedback();
}

void UseCardGesturesHandler::DestroyFeedback() {
  // The member is emptied before the preview is destroyed, so a repeated call finds nothing to
  // destroy.
  if (const auto feedback = std::exchange(deployFeedback, nullptr)) feedback->Destroy();
}

// --- Aiming ---

void UseCardGesturesHandler::OnPointerDown(PointerEvent& event) {
  if (!deckUI || card == nullptr) return;
  active = true;
  // Stop may have left a preview behind, and it must go before its reference is overwritten.
  DestroyFeedback();
  deployFeedback = DeployFeedbackFactory::GetDeployFeedback(*card, playerTeam);
  dragging = bool(deployFeedback);
  draggingPosition = event.position;
  // A card without a preview is still active, so a tap or release can drop it; only Update and the
  // drag position skip it.
  if (!dragging) event.used = true;
}

void UseCardGesturesHandler::OnDrag(PointerEvent& event) {
  if (active && dragging) draggingPosition = event.position;
  // Assigned both ways, so moving back over the hand takes the mark away again.
  event.used = active && !deckUI->Covers(event.position);
}

void UseCardGesturesHandler::Update() {
  if (!active || !dragging || !deployFeedback) return;
  const Optional<FVector2> target = GetCurrentDragWorldPosition();
  // Hidden rather than destroyed, so the same preview can return when the pointer finds a target
  // again.
  if (!target.IsPresent()) return deployFeedback->Hide();
  deployFeedback->Show();
  deployFeedback->UpdatePosition(target.ValueOrDefault());
}

Optional<FVector2> UseCardGesturesHandler::GetCurrentDragWorldPosition() const {
  if (!dragging || deckUI->Covers(draggingPosition)) return {};
  const Optional<FVector2> point = GetAimedPoint(draggingPosition);
  if (!point.IsPresent()) return {};
  return CardTargeting::GetTarget(card->GetDefinition(), playerTeam, point.ValueOrDefault()).position;
}

// --- Dropping ---

void UseCardGesturesHandler::OnCardClick(const PointerEvent& event) {
  if (!active) return;
  if (card->GetDefinition().GetCardTarget() == CardTargetType::MainUnit)
    DropOnMainShip(event.position);
  else
    Destroy();
}

// A card for the main ship goes to the ship wherever the tap lands. If there is no ship, the tap
// counts as a release at that point, including the test for the hand.
void UseCardGesturesHandler::OnPointerClick(const PointerEvent& event) {
  if (!active) return;
  const CardTargetType target = card->GetDefinition().GetCardTarget();
  if (target == CardTargetType::None)
    DropCard({}, event.position);
  else if (target != CardTargetType::MainUnit || !DropOnMainShip(event.position))
    OnEndDrag(event);
}

void UseCardGesturesHandler::OnEndDrag(const PointerEvent& event) {
  if (!active) return;
  // This way out skips DropCard, so giving a card back never shows a refusal.
  if (event.cancelled || deckUI->Covers(event.position)) return Destroy();
  DropCard(GetAimedPoint(event.position), event.position);
}

bool UseCardGesturesHandler::DropOnMainShip(Vector2 pointerPos) {
  const MothershipUnit* ship = CardTargeting::GetTargetMothership(card->GetDefinition(), playerTeam);
  if (ship != nullptr) DropCard(Just(ship->GetPosition()), pointerPos);
  return ship != nullptr;
}

void UseCardGesturesHandler::DropCard(Optional<FVector2> worldPos, Vector2 pointerPos) {
  // A card that cannot be played for a reason other than energy ends its gesture without a
  // message.
  if (deckUI->CanPlayCard(*card)) {
    if (worldPos.IsPresent()) UseCardAt(worldPos.ValueOrDefault());
  } else if (!deckUI->HasEnoughEnergyToCast(*card)) {
    deckUI->battleGesturesUI->ShowRefusal("TID_not_enough_energy", pointerPos);
  }
  Destroy();
}

void UseCardGesturesHandler::UseCardAt(FVector2 worldPos) {
  const ICardDefinition& definition = card->GetDefinition();
  const CardTarget target = CardTargeting::GetTarget(definition, playerTeam, worldPos);
  // A card with target None needs no position; the callback then receives the default one.
  if (!target.position.IsPresent() && definition.GetCardTarget() != CardTargetType::None) return;

  // A copy, since a script that hears of the use may stop this handler.
  const UseCardCallback useCard = useCardCallback;
  // The callback fills this in by reference. It stays -1 when there is no callback.
  int clientEventId = -1;
  if (useCard &&
      !useCard(*card, playerTeam, target.position.ValueOrDefault(), target.entityId, clientEventId))
    return;
  // Tested after the callback, which may have led to the preview's destruction. A preview that is
  // not handed over below is destroyed by DropCard.
  if (!deployFeedback || playerTeam != BattleLogic::Instance()->GetPlayerTeam()) return;

  // The pointer may have moved since the last update, and a quick tap has had none.
  deployFeedback->UpdatePosition(target.position.ValueOrDefault());
  // The exchange that follows empties the member, so the Destroy in DropCard no longer reaches a
  // preview that the manager has taken.
  deployFeedback->CardUsed();
  BattleSimulationView::Instance()->GetDeployFeedbackManager().AddDeployFeedback(
      std::exchange(deployFeedback, nullptr), clientEventId);
}

}  // namespace Game
