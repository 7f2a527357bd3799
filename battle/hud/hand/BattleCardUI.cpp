/*
 * Shows one card of the hand or the next card, and passes taps to the hand as selections. SetData
 * settles which kind of view it is; for a hand card, Init then supplies the card, deck and battle
 * that UpdateStatus polls on each update. A change of selection raises the card or puts it back.
 */
#include "battle/hud/hand/BattleCardUI.h"

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/BattleSimulation.h"
#include "battle/rules/players/Card.h"
#include "battle/session/BattleLogic.h"

namespace Game {

void BattleCardUI::Describe(Class<BattleCardUI>& c) {
  c.Name("Game.UI.BattleCardUI").Extends<DraggableCardUI>();
  c.Field<&BattleCardUI::buttonId>("buttonId");
  c.Field<&BattleCardUI::grayscale>("grayscale");
  c.Field<&BattleCardUI::selectedAnimation>("selectedAnimation");
  c.Field<&BattleCardUI::selectionPositionYOffset>("selectionPositionYOffset");
}

void BattleCardUI::SetData(Ref<BattleDeckUI> hand, bool isHandCard) {
  deckUI = hand;
  isDeckCard = isHandCard;
  SetCostVisible(isDeckCard);
  if (!isDeckCard && button) DestroyNow(&button->GetNode());
}

void BattleCardUI::Init(Card& shown, const Deck& owner, std::shared_ptr<const BattleSimulation> battle) {
  deck = &owner;
  battleSimulation = std::move(battle);
  ShowCard(shown);
  UpdateStatus();
}

void BattleCardUI::UpdateStatus() {
  // The next card is filled through CardUI::Init, so it has no deck or battle for the lines below
  // to read.
  if (!isDeckCard || card == nullptr) return;
  const bool started = battleSimulation->BattleStarted();
  const bool playable = started && deck->CanPlayCard(card);
  cardTexture->SetMaterial(playable ? nullptr : grayscale);
  blocker->GetNode().SetActive(!playable);
  const int cost = card->GetDefinition().GetEnergyCost();
  // A cost of 4 with 3 energy gives 1 - 3/4 = 0.25, the missing quarter. A cost below 1 is never
  // divided by.
  blocker->SetFillAmount(cost < 1 || !started ? 1 : 1 - deck->GetEnergy().ToFloat() / float(cost));
}

PlayerTeam BattleCardUI::GetPlayerTeam() const { return BattleLogic::Instance()->GetPlayerTeam(); }

void BattleCardUI::OnTap(PointerEvent& event) {
  deckUI->SetSelectedCard(card, GetPlayerTeam());
  DraggableCardUI::OnTap(event);
}

void BattleCardUI::ResetDrag() {
  DraggableCardUI::ResetDrag();
  // A card that is let go while still selected rises again instead of staying at rest.
  if (selected) ShowSelected();
}

// --- Selection ---

void BattleCardUI::OnSelectionChanged() {
  CardUI::OnSelectionChanged();
  if (!selected) {
    StopPointerDownTween();
    ResetDrag();
  } else if (!dragListener || !dragListener->Dragging()) {
    // Skipped during a drag, where the tweens would pull the card away from the pointer.
    ShowSelected();
  }
}

void BattleCardUI::ShowSelected() {
  MoveToRest();
  GetTransform().SetLocalScale(Vector3::one);
  selectScaleTween = Tween::LocalScale(GetTransform(), GetBaseScale(), 0.3F);
  selectScaleTween.SetCurve(selectedAnimation).Start();
  const Vector3 raised = initialLocalPosition + Vector3::up * selectionPositionYOffset;
  selectPositionTween = Tween::LocalPosition(GetTransform(), raised, 0.1F);
  selectPositionTween.Start();
}

void BattleCardUI::MoveToRest() {
  // Tweens that kept running would move the card off its rest position again.
  selectScaleTween.Stop();
  selectPositionTween.Stop();
  DraggableCardUI::MoveToRest();
}

}  // namespace Game
