/*
 * Shows one card and turns touches on its button into a callback, a press animation and a stats
 * tooltip. Init stores the callback and the data, and UpdateCard writes the data into whichever
 * nodes the template has. OnCreate hooks the pointer handlers to a listener on the button's node.
 * The press tween drives the scale and the shake tween the rotation, so they can run together, and
 * each has a stop method that restores the resting pose. CardsContainerUI gives one callback to a
 * whole list of cards.
 */
#include "ui/common/cards/CardUI.h"

#include "engine/math/Random.h"
#include "engine/ui/input/Input.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/common/CountFromOne.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/CardRarityUI.h"
#include "ui/common/cards/StatsTooltip.h"

namespace Game {

void CardUI::Describe(Class<CardUI>& c) {
  c.Name("Game.UI.CardUI").Extends<ItemUI>().Field<&CardUI::button>("button");
  c.Field<&CardUI::tooltipTarget>("tooltipTarget").Field<&CardUI::cardTexture>("cardTexture");
  c.Field<&CardUI::nameTxt>("nameTxt").Field<&CardUI::energyCostTxt>("energyCostTxt");
  c.Field<&CardUI::levelTxt>("levelTxt").Field<&CardUI::progressBar>("progressBar");
  c.Field<&CardUI::contentHolder>("contentHolder").Field<&CardUI::costContainer>("costContainer");
  c.Field<&CardUI::levelContainer>("levelContainer").Field<&CardUI::selectedContainer>("selectedContainer");
  c.Field<&CardUI::shakeStrength>("shakeStrength").Field<&CardUI::shakeTime>("shakeTime");
  c.Property<&CardUI::Selected, &CardUI::SetSelected>("Selected");
  c.Property<&CardUI::Interactable, &CardUI::SetInteractable>("Interactable");
  // These two have no setter and can only be read through the registry.
  c.Property<&CardUI::GetBaseScale>("BaseScale").Property<&CardUI::GetClickListener>("ClickListener");
}

// Applies a selection made before creation. The listener starts with the button's interactable
// flag, and SetInteractable keeps the two in step from then on. Without a button no handler is
// attached.
void CardUI::OnCreate() {
  if (selectedContainer) selectedContainer->SetActive(selected);
  if (!button) return;
  clickListener = button->GetNode().AddComponent<ClickEventListener>();
  clickListener->interactable = button->interactable;
  clickListener->onPointerClick.Add(this, &CardUI::OnPointerClick);
  clickListener->onPointerDown.Add(this, &CardUI::OnPointerDown);
  clickListener->onPointerUp.Add(this, &CardUI::OnPointerUp);
  clickListener->onPointerExit.Add(this, &CardUI::OnPointerExit);
  clickListener->onTapAndHold.Add(this, &CardUI::OnTapAndHold);
}

// Data without definitions is logged but still stored; UpdateCard and OnTapAndHold then do nothing
// for it.
void CardUI::Init(CardUIData data, OnClicked onClicked) {
  if (data.GetDefinition() == nullptr || data.GetLevelDefinition() == nullptr)
    GetLog().Error("Invalid card definition");
  onCardUIClicked = std::move(onClicked);
  ItemUI::Init(std::move(data));
}

void CardUI::UpdateCard() {
  if (!HasDefinitions()) return;
  const ICardDefinition& card = *item.GetDefinition();
  if (cardTexture) cardTexture->SetTexture(CardPortraitUtils::GetCardImage(card));
  if (progressBar) progressBar->Refresh(item);
  UIUtils::SetRarityUI(GetNode(), card.GetCardRarity());
  // Level and map id count from 0 in the data, so level 4 is shown as 5.
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"cardId", card.GetId()},
                                     {"level", CountFromOne(item.GetLevelDefinition()->GetLevel())},
                                     {"energyCost", card.GetEnergyCost()},
                                     {"rarity", ToLower(EnumText(card.GetCardRarity()))},
                                     {"stadiumNumber", CountFromOne(card.GetAvailableFromMapId())}});
}

// The new value is stored before the call, so OnSelectionChanged and GetBaseScale already see it.
// Setting the same value again calls nothing.
void CardUI::SetSelected(bool value) {
  if (std::exchange(selected, value) != value) OnSelectionChanged();
}

void CardUI::OnSelectionChanged() {
  if (selectedContainer) selectedContainer->SetActive(selected);
}

void CardUI::SetInteractable(bool value) {
  if (button) button->interactable = value;
  if (clickListener) clickListener->interactable = value;
}

void CardUI::SetCostVisible(bool visible) {
  if (costContainer) costContainer->SetActive(visible);
}

void CardUI::SetLevelVisible(bool visible) {
  if (levelContainer) levelContainer->SetActive(visible);
}

void CardUI::OnPointerClick(PointerEvent&) {
  // Copies, since the callback may give this widget another card.
  if (const auto callback = onCardUIClicked) callback(CardUIData(item));
}

// Stopping first returns the card to rest, so quick presses do not add up. A selected card shrinks
// from 1.1 to 1.045.
void CardUI::OnPointerDown(PointerEvent&) {
  StopPointerDownTween();
  pointerDownTween = Tween::LocalScale(GetTransform(), GetBaseScale() * 0.95F, 0.1F);
  pointerDownTween.Start();
}

void CardUI::OnPointerUp(PointerEvent&) {
  StopPointerDownTween();
  // With the finger still down, it is now a list that it drags, and the card moves from under its tooltip.
  if (GetInput().GetPointer().held) CloseStatsTooltip();
}

void CardUI::OnPointerExit(PointerEvent&) {
  StopPointerDownTween();
  CloseStatsTooltip();
}

// The tween must stop before the scale is reset, or it would go on changing it.
void CardUI::StopPointerDownTween() {
  pointerDownTween.Stop();
  GetTransform().SetLocalScale(GetBaseScale());
}

void CardUI::OnTapAndHold() {
  if (!HasDefinitions()) return;
  // Closes the earlier tooltip while statsTooltip still refers to it; the next assignment would
  // drop that reference.
  CloseStatsTooltip();
  const Vector3 position = tooltipTarget ? tooltipTarget->GetPosition() : GetTransform().GetPosition();
  statsTooltip = StatsTooltip::Create(position, *item.GetDefinition(), *item.GetLevelDefinition());
}

// The field is emptied first, so a second call finds nothing to close. A tooltip that is neither
// opening nor open is left alone.
void CardUI::CloseStatsTooltip() {
  const auto tooltip = std::exchange(statsTooltip, nullptr);
  if (tooltip && tooltip->OpeningOrOpen()) tooltip->CloseTooltip();
}

// With a strength of 1.5 the card is turned to -1.5 and the target set to 1.5. StartSwing flips
// that to -1.5, where the card already is; the second swing goes to 1.5.
void CardUI::StartShaking() {
  StopShaking();
  GetTransform().SetLocalEulerAngles({0, 0, -shakeStrength});
  shakeTarget = shakeStrength;
  StartSwing();
  // The first swing stands still for a random time, which puts cards that start together out of step.
  shakeTween.Seek(Random::Float(0, 1));
}

// Each finished swing starts the next towards the opposite angle, so the wobble has no end of its
// own and lasts until StopShaking.
void CardUI::StartSwing() {
  shakeTarget = -shakeTarget;
  shakeTween = Tween::LocalRotation(GetTransform(), Quaternion::Euler({0, 0, shakeTarget}), shakeTime);
  shakeTween.SetOnComplete(Bound(this, [this] { StartSwing(); })).Start();
}

void CardUI::StopShaking() {
  shakeTween.Stop();
  GetTransform().SetLocalRotation({});
}

void CardUI::ResetTweens() {
  StopShaking();
  StopPointerDownTween();
}

void CardsContainerUI::Describe(Class<CardsContainerUI>& c) {
  c.Name("Game.UI.CardsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
}

// The callback must be stored before the items are shown, because InitUIItem passes it to each
// card.
void CardsContainerUI::ShowWithItems(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked) {
  onCardClicked = std::move(onClicked);
  ItemsContainerUI::ShowWithItems(cards);
}

}  // namespace Game
