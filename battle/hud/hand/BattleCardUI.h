#pragma once

// One card of the battle hand, or the next card beside it. It is grey while the energy is short, rises when
// it is selected, and follows a drag, shrinking until the deploy preview takes over at the top of the hand.
// Its gestures go on to the UseCardGesturesHandler, which aims and drops the card.

#include "battle/view/Namespaces.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/common/cards/CardUI.h"
#include "ui/framework/interactables/DragEventsListener.h"
#include "ui/framework/interactables/InteractableId.h"

namespace GameBattle {
class BattleSimulation;
}

namespace Game {

class BattleDeckUI;
class UseCardGesturesHandler;

class BattleCardUI final : public CardUI {
public:
  static void Describe(Class<BattleCardUI>& c);

  /// Ties the view to its hand. A view that is no deck card loses its cost and its button.
  void SetData(Ref<BattleDeckUI> hand, bool isHandCard);
  /// Moves the card to a world position, where it rests from now on. Call once it has its parent.
  void SetInitialPosition(Vector3 position);
  /// Shows a card of a deck, deselected.
  void Init(Card& shown, const Deck& owner, std::shared_ptr<const BattleSimulation> battle);
  /// The card that Init gave, or null.
  Card* GetCard() const { return card; }

  /// Shows or hides the card with its button.
  void SetVisible(bool visible);
  void SetInteractable(bool value) override;

  /// Moves the card to a world position; it shrinks and fades on its way to the top of its parent.
  void DragCard(Vector3 position);
  /// Returns the card to its slot.
  void ResetDrag();

  void OnCreate() override;
  void OnUpdate() override { UpdateStatus(); }

  Ref<InteractableId> buttonId;

private:
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event);
  void OnDrag(PointerEvent& event);
  void OnEndDrag(PointerEvent& event);
  void OnSelectionChanged() override;

  UseCardGesturesHandler& GetGestureHandler() const;
  RectTransform& GetHandArea() const;
  void UpdateStatus();
  void ShowSelected();
  void StopSelectTweens();

  Ref<Image> blocker;  // its fill is the part of the cost that is still missing
  Ref<Material> grayscale;
  Curve selectedAnimation;
  float selectionPositionYOffset = 0;  // in canvas units

  Ref<BattleDeckUI> deckUI;
  Card* card = nullptr;
  const Deck* deck = nullptr;
  std::shared_ptr<const BattleSimulation> battleSimulation;
  bool isDeckCard = false;
  Ref<CanvasGroup> canvasGroup;
  Ref<DragEventsListener> dragListener;
  Tween selectScaleTween, selectPositionTween;
  // Both in the parent's space, which a change of the window's size leaves alone.
  Vector3 initialLocalPosition;
  Vector2 dragFromPosition;
};

}  // namespace Game
