#pragma once

// The card lists of the deck tab. Their widgets are no children of a layout: the layout arranges empty slot
// markers, and each widget stands on its marker, so that it can glide from one slot to another.

#include "ui/common/cards/CardUI.h"

namespace Game {

/// A card that stands on a slot marker.
class DeckCardUI : public CardUI {
public:
  static constexpr float MOVE_SECONDS = 0.3F;

  static void Describe(Class<DeckCardUI>& c);

  using CardUI::Init;
  /// Shows a card that belongs to a slot.
  void Init(Ref<Transform> target, CardUIData data, OnClicked onClicked);
  /// Gives the card another slot, without moving it.
  void SetPositionTarget(Ref<Transform> target) { positionTarget = target; }
  /// Moves the card to its slot.
  void PositionContainerUpdated(bool animated);
  /// Lets the card glide to a point of the world.
  void TweenPosition(Vector3 to) { TweenPosition(GetTransform().GetPosition(), to); }
  void TweenPosition(Vector3 from, Vector3 to);
  /// Also puts the card back on its slot.
  void ResetTweens() override;

protected:
  void UpdateCard() override;

private:
  void StopPositionTween();

  Ref<SceneNode> newCardContainer;  // optional
  bool canShowNewCardLabel = true;

  Ref<Transform> positionTarget;
  Tween positionTween;
};

/// A card that the player does not own: it can be found already, or only from a later planet on.
class LockedCardUI final : public DeckCardUI {
public:
  static void Describe(Class<LockedCardUI>& c);

protected:
  void UpdateCard() override;

private:
  Ref<SceneNode> toBeFoundContainer, unlocksInContainer;
};

class DeckCardsContainerUI final : public ItemsContainerFromBlueprintUI<CardUIData, DeckCardUI> {
public:
  static void Describe(Class<DeckCardsContainerUI>& c);

  /// Orders cards by energy cost and then by id; negative when the first comes first.
  static int EnergyComparison(const DeckCardUI& cardA, const DeckCardUI& cardB);

  /// Replaces all cards by these, each on its slot.
  void ShowWithItems(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked);
  /// The same, but only refreshes the widgets when these are the cards shown last. No card stays selected.
  void ShowOrRefresh(const std::vector<CardUIData>& cards, CardUI::OnClicked onClicked);
  /// Records which cards are shown, after single widgets were exchanged.
  void SetLastShown(std::vector<CardUIData> cards) { lastShown = std::move(cards); }
  /// Moves the cards to the slots that EnergyComparison gives them.
  void Sort(bool animated);

  /// The widget of a card, or none.
  Ref<DeckCardUI> FindCard(const ICardDefinition* card) const;
  /// The slot markers, by index.
  const std::vector<Ref<Transform>>& GetPositionTargets() const { return positionTargets; }

protected:
  void InitUIItem(DeckCardUI& uiItem, const CardUIData& item, int index) override {
    uiItem.Init(GetPositionTarget(index), item, onCardClicked);
  }

private:
  Ref<Transform> GetPositionTarget(int index);

  Ref<RectTransform> positionsContainer;  // the layout of the markers
  Ref<SceneNode> emptyHint;               // optional

  CardUI::OnClicked onCardClicked;
  std::vector<Ref<Transform>> positionTargets;
  std::optional<std::vector<CardUIData>> lastShown;
};

}  // namespace Game
