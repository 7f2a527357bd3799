#pragma once

// A card that is dragged onto the battlefield. It follows the drag, shrinking until the deploy preview takes
// over. Its gestures go on to the UseCardGesturesHandler, which aims and drops it.

#include "battle/view/Namespaces.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/common/cards/CardUI.h"
#include "ui/framework/interactables/DragEventsListener.h"

namespace Game {

class BattleDeckUI;
class UseCardGesturesHandler;

class DraggableCardUI : public CardUI {
public:
  static void Describe(Class<DraggableCardUI>& c);

  /// Moves the card to a world position, where it rests from now on. Call once it has its parent.
  void SetInitialPosition(Vector3 position);
  /// The card that is shown, or null.
  Card* GetCard() const { return card; }

  /// Shows or hides the card with its button.
  void SetVisible(bool value);
  void SetInteractable(bool value) override;

  /// Moves the card to a world position; it shrinks and fades on its way to the battlefield.
  void DragCard(Vector3 position);
  virtual void ResetDrag();

  void OnCreate() override;

protected:
  /// The side for which the card is cast.
  virtual PlayerTeam GetPlayerTeam() const = 0;
  /// Gives the card its resting place and scale at once.
  virtual void MoveToRest();
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  /// Called when a press ends that has become no drag, also if the finger has slipped off the card's rim.
  virtual void OnTap(PointerEvent& event);
  virtual void OnEndDrag(PointerEvent& event);

  /// Shows a card, deselected. The caller keeps it alive.
  void ShowCard(Card& shown);
  UseCardGesturesHandler& GetGestureHandler() const;

  Ref<Image> blocker;  // covers a card that cannot be played
  Ref<BattleDeckUI> deckUI;
  Card* card = nullptr;
  Ref<DragEventsListener> dragListener;
  Vector3 initialLocalPosition;  // in the parent's space, which a change of the window's size leaves alone

private:
  void OnBeginDrag(PointerEvent& event);
  void OnDrag(PointerEvent& event);
  RectTransform& GetHandArea() const;

  Ref<CanvasGroup> canvasGroup;
  Vector2 dragFromPosition;  // in the parent's space
  bool visible = true;       // as SetVisible says; scripts may also hide the button alone
};

}  // namespace Game
