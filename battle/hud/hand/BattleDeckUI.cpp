/*
 * Owns the hand's card views, the selection and the energy bar, and takes a card from being chosen
 * to being sent as a command. Init has to come first, as it stores the deck and battle that the
 * other steps read and has OnInit build the views. Gestures reach UseCard through the callback
 * from GetUseCardCallback; it checks, pays, sends, ends the selection and refills the slots, in
 * that order. OnUpdate polls the deck for its energy. The virtual methods let a subclass change
 * the rules and keep this sequence.
 */
#include "battle/hud/hand/BattleDeckUI.h"

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleGesturesUI.h"
#include "battle/rules/players/Card.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/math/Math.h"
#include "engine/resources/Instantiate.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/tweens/Tweeners.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

namespace {

float GetEnergyFill(float energy, float maxEnergy) {
  // Energy 7 of 10 gives 0.7. A maximum of zero gives an empty bar instead of a division by zero.
  return maxEnergy > 0 ? Math::Clamp01(energy / maxEnergy) : 0;
}

}  // namespace

void BattleDeckUI::Describe(Class<BattleDeckUI>& c) {
  c.Name("Game.UI.BattleDeckUI").Extends<Component>();
  c.Field<&BattleDeckUI::energyBarContainer>("energyBarContainer");
  c.Field<&BattleDeckUI::energyTxt>("energyTxt");
  c.Field<&BattleDeckUI::energyBarBack>("energyBarBack");
  c.Field<&BattleDeckUI::energyBarFront>("energyBarFront");
  c.Field<&BattleDeckUI::energyBarFrontFillTween>("energyBarFrontFillTween");
  c.Field<&BattleDeckUI::energyBarFullIndicator>("energyBarFullIndicator");
  c.Field<&BattleDeckUI::energyBarSelectedCardCost>("energyBarSelectedCardCost");
  c.Field<&BattleDeckUI::battleGesturesUI>("battleGesturesUI");
  c.Field<&BattleDeckUI::cardsPositions>("cardsPositions");
  c.Field<&BattleDeckUI::cardsContainer>("cardsContainer");
  c.Field<&BattleDeckUI::nextCardContainer>("nextCardContainer");
  c.Field<&BattleDeckUI::nextCardCanvasGroup>("nextCardCanvasGroup");
  c.Field<&BattleDeckUI::cardBlueprint>("cardBlueprint");
  c.Field<&BattleDeckUI::deckDisabled>("deckDisabled");
  c.Property<&BattleDeckUI::GetCards>("Cards");
  c.Property<&BattleDeckUI::HasSelectedCard>("HasSelectedCard");
  c.Property<&BattleDeckUI::GetSelectedCardUI>("SelectedCardUI");
  c.Property<&BattleDeckUI::GetSelectedCardTeam>("selectedCardTeam");
}

// --- The card views ---

void BattleDeckUI::Init(std::shared_ptr<BattleSimulation> battle) {
  battleSimulation = std::move(battle);
  deck = battleSimulation->GetDeck();
  playerTeam = BattleLogic::Instance()->GetPlayerTeam();
  player = battleSimulation->GetSimulation()->GetManager<PlayersManager>()->GetPlayer(playerTeam);
  // A team numbered 1 counts from 65536 and one numbered 2 from 131072, which leaves 65536 ids
  // before one range reaches the next.
  playerEventId = static_cast<int>(playerTeam) << 16;  // so that the two players' ids never meet
  // Comes last because OnInit reads the deck stored above.
  OnInit();
}

void BattleDeckUI::OnInit() {
  CreateNextCard();
  CreateCards();
  UpdateAllDeckCards();
}

Ref<BattleCardUI> BattleDeckUI::CreateCardView(Transform& parent, bool isDeckCard) {
  const Ref<BattleCardUI> view = Instantiate(cardBlueprint, &parent);
  view->SetData(this, isDeckCard);
  return view;
}

void BattleDeckUI::CreateNextCard() {
  nextCardUI = CreateCardView(*nextCardContainer, false);
  // The next card rests where its container puts it, while the hand cards take their places from
  // the slots.
  nextCardUI->SetInitialPosition(nextCardUI->GetTransform().GetPosition());
}

void BattleDeckUI::CreateCards() {
  cards.clear();
  for (const Ref<RectTransform>& slot : cardsPositions) {
    const Ref<BattleCardUI> view = CreateCardView(*cardsContainer, true);
    // The size before push_back is the slot index, so the first view becomes BattleCardButton0.
    view->buttonId->id = "BattleCardButton" + std::to_string(cards.size());
    view->buttonId->GetNode().SetName(view->buttonId->id);
    view->SetInitialPosition(slot->GetPosition());
    cards.push_back(view);
  }
}

void BattleDeckUI::UpdateAllDeckCards() {
  const std::vector<Card*>& hand = deck->GetVisibleCards();
  for (std::size_t slot = 0; slot < cards.size(); ++slot) {
    // With three cards and four views, slot 3 gets null and its view is switched off.
    Card* card = slot < hand.size() ? hand[slot] : nullptr;
    cards[slot]->GetNode().SetActive(card != nullptr);
    if (card != nullptr) cards[slot]->Init(*card, *deck, battleSimulation);
  }
  if (!nextCardUI) return;
  const Card* next = deck->GetNextCard();
  nextCardUI->GetNode().SetActive(next != nullptr);
  // Calls the base version on purpose: it passes only the definition and level, as this view has
  // no use for a deck or battle.
  if (next != nullptr) nextCardUI->CardUI::Init({&next->GetDefinition(), &next->GetLevelDefinition()});
}

// --- Selecting and using a card ---

void BattleDeckUI::SetSelectedCard(Card* card, PlayerTeam team) {
  if (!battleSimulation->BattleStarted() || battleSimulation->BattleFinished()) return;
  if (!deck->CanSelectCard(card)) return;
  // Has to precede the assignments, which it would otherwise wipe out. It also lowers the old
  // card, so that one selection replaces another.
  ClearSelectedCard();
  selectedCard = card;
  selectedCardTeam = team;
  for (const Ref<BattleCardUI>& view : cards) {
    if (view->GetCard() != card) continue;
    view->SetSelected(true);
    selectedCardUI = view;
  }
}

void BattleDeckUI::ClearSelectedCard() {
  selectedCard = nullptr;
  selectedCardTeam = PlayerTeam::None;
  selectedCardUI = nullptr;
  // The fields are emptied first, so a view that reacts to this already finds no selection.
  for (const Ref<BattleCardUI>& view : cards) view->SetSelected(false);
}

bool BattleDeckUI::UseCard(Card& card, PlayerTeam team, FVector2 targetPosition, int targetEntityId,
                           int& clientEventId) {
  // Taken before the checks, so a refused cast uses up an id too and the ids that are sent can
  // have gaps.
  clientEventId = playerEventId++;
  const CardCastInfo castInfo{battleSimulation->GetSimulation().get(), player, targetPosition,
                              targetEntityId};
  // The order matters: PlayCard charges the deck, so it must not run for a cast that the rules
  // refuse.
  if (!CanCast(card, castInfo) || !PlayCard(card)) {
    ClearSelectedCard();
    return false;
  }
  // A card can be used for another team than the local one; such a use is sent but not reported as
  // the player's own.
  if (team == playerTeam) Battle::Instance().PlayerCardUsed(*player, card);
  BattleConnectionClient::Instance()->SendUseCard(team, targetPosition, targetEntityId,
                                                  card.GetDefinition().GetId(),
                                                  card.GetLevelDefinition().GetLevel(), clientEventId);
  // The selection ends before the refill, so no view is still selected when it receives its new
  // card.
  ClearSelectedCard();
  UpdateAllDeckCards();
  if (const auto screen = FindActiveScreen<BattleScreen>())
    if (UIInteractablesContainer* interactables = screen->GetInteractables()) interactables->Refresh();
  return true;
}

UseCardCallback BattleDeckUI::GetUseCardCallback() {
  return [hand = Ref<BattleDeckUI>(this)](Card& card, PlayerTeam team, FVector2 position, int entityId,
                                          int& clientEventId) {
    // If the reference is empty by the time of the call, the result is false and clientEventId
    // stays untouched.
    return hand && hand->UseCard(card, team, position, entityId, clientEventId);
  };
}

bool BattleDeckUI::CanCast(Card& card, const CardCastInfo& castInfo) { return card.CanCast(castInfo); }

bool BattleDeckUI::PlayCard(Card& card) { return deck->PlayCard(&card); }

bool BattleDeckUI::CanPlayCard(const Card& card) const { return deck->CanPlayCard(&card); }

bool BattleDeckUI::HasEnoughEnergyToCast(const Card& card) const {
  // Equality is enough: a whole energy of 4 covers a cost of 4. Fractions do not count here,
  // though the back bar shows them.
  return deck->GetEnergyInt() >= card.GetDefinition().GetEnergyCost();
}

void BattleDeckUI::StopAcceptingInput() { battleGesturesUI->StopAcceptingInput(); }

bool BattleDeckUI::Covers(Vector2 pixel) const {
  const RectTransform& area = RectTransform::Of(GetNode());
  // The event is made only for its conversion from a pixel to the area's own coordinates. If that
  // gives no point, the pixel counts as outside.
  const auto point = PointerEvent{.position = pixel}.GetPointOn(area);
  return point && area.GetRect().Contains(*point);
}

// --- The energy bar ---

void BattleDeckUI::OnUpdate() {
  // Updates can come before Init, when there is no deck to poll; deckDisabled is left alone until
  // then.
  if (deck == nullptr) return;
  UpdateEnergy();
  deckDisabled->SetActive(false);
}

void BattleDeckUI::UpdateEnergy() {
  const fint energy = deck->GetEnergy(), maxEnergy = deck->GetMaxEnergy();
  // Stands before the early returns below, because the selection can change while the energy does
  // not.
  energyBarSelectedCardCost->GetNode().SetActive(HasSelectedCard());
  if (HasSelectedCard()) {
    const int cost = selectedCard->GetDefinition().GetEnergyCost();
    energyBarSelectedCardCost->fillAmount = GetEnergyFill(float(cost), maxEnergy.ToFloat());
  }
  energyBarFullIndicator->SetActive(energy >= maxEnergy);

  if (energy == lastEnergy && maxEnergy == lastMaxEnergy) return;
  lastEnergy = energy;
  lastMaxEnergy = maxEnergy;
  energyBarBack->fillAmount = GetEnergyFill(energy.ToFloat(), maxEnergy.ToFloat());

  // From 3.2 to 3.4 only the back bar moves. At 4.0 the number, the front bar and the tween
  // follow.
  if (energy.ToInt() == lastEnergyInt) return;
  lastEnergyInt = energy.ToInt();
  energyTxt->SetText(std::to_string(lastEnergyInt));
  energyBarFront->fillAmount = GetEnergyFill(float(lastEnergyInt), float(maxEnergy.ToInt()));
  // Rewinds the tween so that it plays in full even if the last change is still animating.
  energyBarFrontFillTween->ResetToBeginning();
  energyBarFrontFillTween->PlayForward();
}

}  // namespace Game
