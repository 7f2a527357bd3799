/*
 * Turns pointer events on a card into a drag: the card follows the pointer in its parent's space,
 * shrinks and fades as it rises, and goes back to rest at the end. Press, drag and release also go
 * on to the deck's gesture handler, which does the aiming and dropping. SetInitialPosition has to
 * come before a drag, because both the movement and the shrinking are measured from
 * initialLocalPosition.
 */
#include "battle/hud/hand/DraggableCardUI.h"

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/players/Card.h"
#include "engine/drawing/Drawing.h"
#include "engine/math/Math.h"
#include "engine/ui/Canvas.h"

namespace Game {

void DraggableCardUI::Describe(Class<DraggableCardUI>& c) {
  c.Name("Game.UI.DraggableCardUI").Extends<CardUI>().Field<&DraggableCardUI::blocker>("blocker");
}

void DraggableCardUI::OnCreate() {
  CardUI::OnCreate();
  canvasGroup = GetNode().AddComponent<CanvasGroup>();
  blocker->GetNode().SetActive(false);
  // A card without a button gets no drag listener, which is why SetInteractable tests for one.
  if (!button) return;
  dragListener = button->GetNode().AddComponent<DragEventsListener>();
  dragListener->onBeginDrag.Add(this, &DraggableCardUI::OnBeginDrag);
  dragListener->onDrag.Add(this, &DraggableCardUI::OnDrag);
  dragListener->onEndDrag.Add(this, &DraggableCardUI::OnEndDrag);
}

void DraggableCardUI::SetInitialPosition(Vector3 position) {
  GetTransform().SetPosition(position);
  initialLocalPosition = GetTransform().GetLocalPosition();
}

void DraggableCardUI::ShowCard(Card& shown) {
  card = &shown;
  SetSelected(false);
  Init({&card->GetDefinition(), &card->GetLevelDefinition()});
}

void DraggableCardUI::SetVisible(bool value) {
  visible = value;
  // Only the alpha and the button change; the card's own node stays active.
  canvasGroup->alpha = visible ? 1 : 0;
  if (button) button->GetNode().SetActive(visible);
}

void DraggableCardUI::SetInteractable(bool value) {
  CardUI::SetInteractable(value);
  if (dragListener) dragListener->interactable = value;
}

// --- Gestures ---

UseCardGesturesHandler& DraggableCardUI::GetGestureHandler() const {
  return deckUI->battleGesturesUI->GetCardUsageGesturesHandler();
}

RectTransform& DraggableCardUI::GetHandArea() const {
  return RectTransform::Of(GetTransform().GetParent()->GetNode());
}

void DraggableCardUI::OnPointerDown(PointerEvent& event) {
  CardUI::OnPointerDown(event);
  // Start has to come first, since the handler ignores a press while no card is bound to it.
  GetGestureHandler().Start(*card, GetPlayerTeam(), deckUI->GetUseCardCallback());
  GetGestureHandler().OnPointerDown(event);
}

void DraggableCardUI::OnPointerUp(PointerEvent& event) {
  CardUI::OnPointerUp(event);
  // A card that a script hides in the middle of its drag has ended the touch already.
  if (!dragListener->Dragging() && GetGestureHandler().IsActive()) OnTap(event);
}

void DraggableCardUI::OnTap(PointerEvent& event) { GetGestureHandler().OnCardClick(event); }

void DraggableCardUI::OnPointerExit(PointerEvent& event) {
  CardUI::OnPointerExit(event);
  if (event.cancelled) deckUI->StopAcceptingInput();
}

void DraggableCardUI::OnBeginDrag(PointerEvent& event) {
  // From where the pointer was before this frame, or a quick first move would leave the card behind.
  PointerEvent before = event;
  before.position -= event.movement;
  // Both ends of the movement are taken on the hand area, so their difference can be added to
  // initialLocalPosition.
  dragFromPosition = before.GetPointOn(GetHandArea()).value_or(Vector2{});
  deckUI->SetSelectedCard(card, GetPlayerTeam());
  GetClickListener()->CancelTapAndHold();
  CloseStatsTooltip();
  StopPointerDownTween();
  GetTransform().SetAsLastSibling();
}

void DraggableCardUI::OnDrag(PointerEvent& event) {
  if (!dragListener->Dragging()) return;  // a script has hidden the card meanwhile
  GetGestureHandler().OnDrag(event);
  // A pointer without a point on the hand area counts as no movement, which puts the card at its
  // resting place.
  const Vector2 way = event.GetPointOn(GetHandArea()).value_or(dragFromPosition) - dragFromPosition;
  DragCard(GetHandArea().PointToWorld(initialLocalPosition + Vector3{way.x, way.y, 0}));
}

void DraggableCardUI::OnEndDrag(PointerEvent& event) {
  GetGestureHandler().OnEndDrag(event);
  // A drag that ends normally leaves the selection as it is.
  if (event.cancelled) deckUI->ClearSelectedCard();  // which the drag has selected
  ResetDrag();
}

void DraggableCardUI::DragCard(Vector3 position) {
  // MoveToRest is virtual, so whatever a subclass resets there is reset on each step of the drag
  // too. Position and scale are then replaced below.
  MoveToRest();
  GetTransform().SetPosition(position);
  // On a tall screen the battlefield, where the preview takes over, begins further up. A phone's finger stays
  // below the preview, and so gets there earlier.
  const float aimedAbove = UseCardGesturesHandler::GetDeployPointerPositionOffsetWhenDragging().y *
                           Canvas::GetHeight() / GetDrawing().GetScreenRect().height;
  // A canvas 300 units taller than HEIGHT, with aimedAbove at 80, gives 200 - 80 = 120. A canvas
  // no taller than HEIGHT gives 0, and the card then vanishes at the hand's upper edge.
  const float rise = std::max(0.0F, (Canvas::GetHeight() - Canvas::HEIGHT) * 2 / 3 - aimedAbove);
  const float top = GetHandArea().GetRect().GetYMax() + rise;
  const float room = top - initialLocalPosition.y;
  // With top at 220 and the rest at 20, room is 200, and a card at 120 gets (220 - 120) / 200 =
  // 0.5. At rest or below it is 1, at the top or above it is 0. Without room the factor is 0,
  // which also avoids a division by zero.
  const float factor = room > 0 ? Math::Clamp01((top - GetTransform().GetLocalPosition().y) / room) : 0;
  GetTransform().SetLocalScale(Vector3::one * factor);
  canvasGroup->alpha = visible ? factor : 0;
}

void DraggableCardUI::ResetDrag() {
  MoveToRest();
  // DragCard has faded the card, so the alpha is restored here along with the place and scale.
  canvasGroup->alpha = visible ? 1 : 0;
}

void DraggableCardUI::MoveToRest() {
  GetTransform().SetLocalScale(GetBaseScale());
  GetTransform().SetLocalPosition(initialLocalPosition);
}

}  // namespace Game
