#include "battle/hud/hand/BattleCardUI.h"

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/BattleSimulation.h"
#include "battle/rules/players/Card.h"
#include "battle/session/BattleLogic.h"
#include "engine/math/Math.h"

namespace Game {

void BattleCardUI::Describe(Class<BattleCardUI>& c) {
  c.Name("Game.UI.BattleCardUI").Extends<CardUI>();
  c.Field<&BattleCardUI::buttonId>("buttonId");
  c.Field<&BattleCardUI::blocker>("blocker");
  c.Field<&BattleCardUI::grayscale>("grayscale");
  c.Field<&BattleCardUI::selectedAnimation>("selectedAnimation");
  c.Field<&BattleCardUI::selectionPositionYOffset>("selectionPositionYOffset");
}

void BattleCardUI::OnCreate() {
  CardUI::OnCreate();
  canvasGroup = GetNode().AddComponent<CanvasGroup>();
  blocker->GetNode().SetActive(false);
  if (!button) return;
  dragListener = button->GetNode().AddComponent<DragEventsListener>();
  dragListener->onBeginDrag.Add(this, &BattleCardUI::OnBeginDrag);
  dragListener->onDrag.Add(this, &BattleCardUI::OnDrag);
  dragListener->onEndDrag.Add(this, &BattleCardUI::OnEndDrag);
}

void BattleCardUI::SetData(Ref<BattleDeckUI> hand, bool isHandCard) {
  deckUI = hand;
  isDeckCard = isHandCard;
  SetCostVisible(isDeckCard);
  if (!isDeckCard && button) DestroyImmediate(&button->GetNode());
}

void BattleCardUI::SetInitialPosition(Vector3 position) {
  GetTransform().SetPosition(position);
  initialLocalPosition = GetTransform().GetLocalPosition();
}

void BattleCardUI::Init(Card& shown, const Deck& owner, std::shared_ptr<const BattleSimulation> battle) {
  card = &shown;
  deck = &owner;
  battleSimulation = std::move(battle);
  SetSelected(false);
  CardUI::Init({&card->GetDefinition(), &card->GetLevelDefinition()});
  UpdateStatus();
}

void BattleCardUI::SetVisible(bool visible) {
  canvasGroup->alpha = visible ? 1 : 0;
  if (button) button->GetNode().SetActive(visible);
}

void BattleCardUI::SetInteractable(bool value) {
  CardUI::SetInteractable(value);
  if (dragListener) dragListener->interactable = value;
}

void BattleCardUI::UpdateStatus() {
  if (!isDeckCard || card == nullptr) return;
  const bool started = battleSimulation->BattleStarted();
  const bool playable = started && deck->CanPlayCard(card);
  cardTexture->SetMaterial(playable ? nullptr : grayscale);
  blocker->GetNode().SetActive(!playable);
  const int cost = card->GetDefinition().GetEnergyCost();
  blocker->SetFillAmount(cost < 1 || !started ? 1 : 1 - deck->GetEnergy().ToFloat() / float(cost));
}

// --- Gestures ---

UseCardGesturesHandler& BattleCardUI::GetGestureHandler() const {
  return deckUI->battleGesturesUI->GetCardUsageGesturesHandler();
}

RectTransform& BattleCardUI::GetHandArea() const {
  return RectTransform::Of(GetTransform().GetParent()->GetNode());
}

void BattleCardUI::OnPointerDown(PointerEvent& event) {
  CardUI::OnPointerDown(event);
  GetGestureHandler().Start(*card, BattleLogic::Instance()->GetPlayerTeam(), deckUI->GetUseCardCallback());
  GetGestureHandler().OnPointerDown(event);
}

void BattleCardUI::OnPointerClick(PointerEvent& event) {
  CardUI::OnPointerClick(event);
  deckUI->SetSelectedCard(card, BattleLogic::Instance()->GetPlayerTeam());
  GetGestureHandler().OnCardClick(event);
}

void BattleCardUI::OnBeginDrag(PointerEvent& event) {
  // From where the pointer was before this frame, or a quick first move would leave the card behind.
  PointerEvent before = event;
  before.position -= event.movement;
  dragFromPosition = before.GetPointOn(GetHandArea()).value_or(Vector2{});
  deckUI->SetSelectedCard(card, BattleLogic::Instance()->GetPlayerTeam());
  GetClickListener()->CancelTapAndHold();
  CloseStatsTooltip();
  StopPointerDownTween();
  GetTransform().SetAsLastSibling();
}

void BattleCardUI::OnDrag(PointerEvent& event) {
  GetGestureHandler().OnDrag(event);
  const Vector2 way = event.GetPointOn(GetHandArea()).value_or(dragFromPosition) - dragFromPosition;
  DragCard(GetHandArea().TransformPoint(initialLocalPosition + Vector3{way.x, way.y, 0}));
}

void BattleCardUI::OnEndDrag(PointerEvent& event) {
  GetGestureHandler().OnEndDrag(event);
  ResetDrag();
}

void BattleCardUI::DragCard(Vector3 position) {
  StopSelectTweens();
  GetTransform().SetPosition(position);
  const float top = GetHandArea().GetRect().GetYMax();
  const float room = top - initialLocalPosition.y;
  const float factor = room > 0 ? Math::Clamp01((top - GetTransform().GetLocalPosition().y) / room) : 0;
  GetTransform().SetLocalScale(Vector3::one * factor);
  canvasGroup->alpha = factor;
}

void BattleCardUI::ResetDrag() {
  StopSelectTweens();
  canvasGroup->alpha = 1;
  if (selected) ShowSelected();
}

// --- Selection ---

void BattleCardUI::OnSelectionChanged() {
  CardUI::OnSelectionChanged();
  if (!selected) {
    StopPointerDownTween();
    ResetDrag();
  } else if (!dragListener || !dragListener->Dragging()) {
    ShowSelected();
  }
}

void BattleCardUI::ShowSelected() {
  StopSelectTweens();
  GetTransform().SetLocalScale(Vector3::one);
  selectScaleTween = Tween::LocalScale(GetTransform(), GetBaseScale(), 0.3F);
  selectScaleTween.SetCurve(selectedAnimation).Start();
  const Vector3 raised = initialLocalPosition + Vector3::up * selectionPositionYOffset;
  selectPositionTween = Tween::LocalPosition(GetTransform(), raised, 0.1F);
  selectPositionTween.Start();
}

void BattleCardUI::StopSelectTweens() {
  selectScaleTween.Stop();
  selectPositionTween.Stop();
  GetTransform().SetLocalScale(GetBaseScale());
  GetTransform().SetLocalPosition(initialLocalPosition);
}

}  // namespace Game
