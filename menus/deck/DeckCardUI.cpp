/*
 * Places card widgets on slot markers and moves them when their order changes. The container
 * creates markers on demand, lets the layout arrange them, and then has each widget read the world
 * position of its marker. Sorting reorders the widgets and hands out the markers again by index,
 * so the markers themselves stay where they are. A widget therefore needs a target before it can
 * be positioned or its tween stopped.
 */
#include "menus/deck/DeckCardUI.h"

#include "engine/ui/Canvases.h"
#include "model/catalogs/MapDefinition.h"
#include "model/game/GameData.h"
#include "server/account/Settings.h"
#include "ui/common/cards/CardUtils.h"

namespace Game {

void DeckCardUI::Describe(Class<DeckCardUI>& c) {
  c.Name("Game.UI.DeckCardUI").Extends<CardUI>().Field<&DeckCardUI::newCardContainer>("newCardContainer");
  c.Field<&DeckCardUI::canShowNewCardLabel>("canShowNewCardLabel");
}

void DeckCardUI::Init(Ref<Transform> target, CardUIData data, OnClicked onClicked) {
  // Stored before the base class runs, because ResetTweens ends in PositionContainerUpdated, which
  // dereferences the target.
  positionTarget = target;
  CardUI::Init(std::move(data), std::move(onClicked));
}

void DeckCardUI::UpdateCard() {
  CardUI::UpdateCard();
  const ICardDefinition* card = item.GetDefinition();
  if (!newCardContainer || card == nullptr) return;
  newCardContainer->SetActive(canShowNewCardLabel && CardUtils::IsCardOwned(*card) &&
                              GameSettings::Settings::Instance()->IsUnlockedCard(card->GetId()));
}

void DeckCardUI::PositionContainerUpdated(bool animated) {
  const Vector3 slot = positionTarget->GetPosition();
  if (!animated)
    GetTransform().SetPosition(slot);
  else if (GetTransform().GetPosition() != slot)
    TweenPosition(slot);
}

void DeckCardUI::TweenPosition(Vector3 from, Vector3 to) {
  // This puts the card on its slot, so a start point has to be read beforehand; the one-argument
  // overload does so by passing the current position by value.
  StopPositionTween();
  Transform& place = GetTransform();
  place.SetPosition(from);
  // In the list's own space, or a scroll on the way would leave the card beside its slot.
  positionTween = Tween::LocalPosition(place, place.GetParent()->PointToLocal(to), MOVE_SECONDS);
  positionTween.SetEase(EaseType::CubicOut).Start();
}

void DeckCardUI::ResetTweens() {
  CardUI::ResetTweens();
  StopPositionTween();
}

void DeckCardUI::StopPositionTween() {
  // Finishing alone may leave the card at the tween's end, which need not be its slot, so it is
  // placed there explicitly.
  positionTween.Finish();
  PositionContainerUpdated(false);
}

void LockedCardUI::Describe(Class<LockedCardUI>& c) {
  c.Name("Game.UI.LockedCardUI").Extends<DeckCardUI>();
  c.Field<&LockedCardUI::toBeFoundContainer>("ToBeFoundContainer");
  c.Field<&LockedCardUI::unlocksInContainer>("UnlocksInContainer");
}

void LockedCardUI::UpdateCard() {
  DeckCardUI::UpdateCard();
  const auto map = GamePlayer::GameData::GetCurrentMap();
  // A card available from map 3 shows unlocksInContainer on map 2 and toBeFoundContainer from map
  // 3 on. Without a current map it counts as not findable.
  const bool findable = map && map->GetMapNumber() >= item.GetDefinition()->GetAvailableFromMapId();
  toBeFoundContainer->SetActive(findable);
  unlocksInContainer->SetActive(!findable);
}

void DeckCardsContainerUI::Describe(Class<DeckCardsContainerUI>& c) {
  c.Name("Game.UI.DeckCardsContainerUI").Extends<ItemsContainerFromBlueprintUI>();
  c.Field<&DeckCardsContainerUI::positionsContainer>("positionsContainer");
  c.Field<&DeckCardsContainerUI::emptyHint>("emptyHint");
  c.Property<&DeckCardsContainerUI::GetPositionTargets>("PositionTargets");
}

int DeckCardsContainerUI::EnergyComparison(const DeckCardUI& cardA, const DeckCardUI& cardB) {
  const ICardDefinition& a = *cardA.GetItem().GetDefinition();
  const ICardDefinition& b = *cardB.GetItem().GetDefinition();
  // Costs 3 and 5 give -1. Equal costs fall through to the id, so the order of two different cards
  // does not depend on where they stood before.
  if (a.GetEnergyCost() != b.GetEnergyCost()) return a.GetEnergyCost() < b.GetEnergyCost() ? -1 : 1;
  return a.GetId().compare(b.GetId());
}

void DeckCardsContainerUI::ShowWithItems(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked) {
  // Set before the widgets are made, since InitUIItem hands this member to each of them.
  onCardClicked = std::move(onClicked);
  lastShown = cards;
  ItemsContainerUI::ShowWithItems(cards);
  if (emptyHint) emptyHint->SetActive(cards.empty());
  // Markers that are left over from a longer list take no room.
  for (std::size_t i = 0; i < positionTargets.size(); ++i)
    positionTargets[i]->GetNode().SetActive(i < cards.size());
  // The markers get their places only from the layout, so it must run after they are switched on
  // or off and before the widgets read their positions.
  GetCanvases().RebuildLayout(*positionsContainer);
  for (const auto& card : GetUIItems()) card->PositionContainerUpdated(false);
}

void DeckCardsContainerUI::ShowOrRefresh(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked) {
  // Before the first showing lastShown holds no value and equals no list, so even an empty list
  // goes through ShowWithItems and sets the hint.
  if (lastShown == cards)
    for (const auto& card : GetUIItems()) card->Refresh();
  else
    ShowWithItems(cards, std::move(onClicked));
  for (const auto& card : GetUIItems()) card->SetSelected(false);
}

void DeckCardsContainerUI::Sort(bool animated) {
  SortUIItems([](const auto& a, const auto& b) { return EnergyComparison(*a, *b) < 0; });
  int index = 0;
  for (const auto& card : GetUIItems()) {
    card->SetPositionTarget(GetPositionTarget(index++));
    card->PositionContainerUpdated(animated);
  }
}

Ref<DeckCardUI> DeckCardsContainerUI::FindCard(const ICardDefinition* card) const {
  for (const auto& widget : GetUIItems())
    if (widget->GetItem().GetDefinition() == card) return widget;
  return nullptr;
}

Ref<Transform> DeckCardsContainerUI::GetPositionTarget(int index) {
  // A new marker is appended at the end, so an index may exceed the last one by one at most: with
  // 8 markers, index 8 adds the ninth, but index 10 would also get that ninth marker.
  if (index < int(positionTargets.size())) return positionTargets[index];
  Transform& marker = RectTransform::Of(*SceneNode::Create("CardPosition[" + std::to_string(index) + "]"));
  marker.SetParent(positionsContainer.Get(), false);
  return positionTargets.emplace_back(&marker);
}

}  // namespace Game
