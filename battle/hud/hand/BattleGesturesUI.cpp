/*
 * Turns presses, clicks and drags on the battlefield into calls on one UseCardGesturesHandler. A
 * press starts it with the selected card and the hand's use-card callback, or empties it when
 * nothing is selected; later events of the gesture go to the same handler. Two flags link the
 * events: one lets a drag begin, the other keeps a drag from also counting as a click.
 */
#include "battle/hud/hand/BattleGesturesUI.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/BattleSimulation.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "foundation/sound/SoundManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

void BattleGesturesUI::Describe(Class<BattleGesturesUI>& c) {
  c.Name("Game.UI.BattleGesturesUI").Extends<Component>().Field<&BattleGesturesUI::deckUI>("deckUI");
  c.Field<&BattleGesturesUI::refusalSound>("refusalSound");
}

UseCardGesturesHandler& BattleGesturesUI::GetCardUsageGesturesHandler() {
  // Built on first use, since the handler needs deckUI, a registered field that is not yet set
  // during construction.
  if (!cardUsageGesturesHandler) cardUsageGesturesHandler.emplace(deckUI);
  return *cardUsageGesturesHandler;
}

void BattleGesturesUI::ShowRefusal(const std::string& messageId, Vector2 pointerPos) const {
  const auto screen = FindActiveScreen<BattleScreen>();
  const auto battle = Battle::Instance().GetBattleSimulation();
  if (!screen || !battle || battle->BattleFinished()) return;
  screen->ShowFloatingMessage(messageId, pointerPos);
  SoundManager::Instance()->PlayUISound(refusalSound);
}

void BattleGesturesUI::OnPointerDown(PointerEvent& event) {
  UseCardGesturesHandler& handler = GetCardUsageGesturesHandler();
  aiming = deckUI->HasSelectedCard();
  dragged = false;
  if (Card* card = deckUI->GetSelectedCard())
    handler.Start(*card, BattleLogic::Instance()->GetPlayerTeam(), deckUI->GetUseCardCallback());
  else
    handler.Destroy();
  handler.OnPointerDown(event);
}

void BattleGesturesUI::OnPointerUp(PointerEvent& event) {
  aiming = false;
  // A cancelled press drops the gesture without a refusal message.
  if (event.cancelled) return StopAcceptingInput();
  if (GetCardUsageGesturesHandler().GetCard() == nullptr) ShowRefusal("TID_no_card_selected", event.position);
}

void BattleGesturesUI::OnPointerClick(PointerEvent& event) {
  if (!dragged) GetCardUsageGesturesHandler().OnPointerClick(event);
}

void BattleGesturesUI::OnBeginDrag(PointerEvent& /*event*/) {
  // Cleared at once, so TakesDrag turns down a second drag until the next press.
  aiming = false;
  dragged = true;
}

void BattleGesturesUI::OnDrag(PointerEvent& event) {
  GetCardUsageGesturesHandler().OnDrag(event);
  const Ref<BattleCardUI> view = deckUI->GetSelectedCardUI();
  const auto point = event.GetPointOn(GetRectTransform());
  // If the pointer has no point on this area, the card stays where it was for this event.
  if (view && point) view->DragCard(GetTransform().PointToWorld({point->x, point->y, 0}));
}

void BattleGesturesUI::OnEndDrag(PointerEvent& event) {
  GetCardUsageGesturesHandler().OnEndDrag(event);
  // Asked for after the handler has finished: a used card has ended the selection, so only a card
  // that is still selected goes back.
  if (const Ref<BattleCardUI> view = deckUI->GetSelectedCardUI()) view->ResetDrag();
}

}  // namespace Game
