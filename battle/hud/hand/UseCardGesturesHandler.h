#pragma once

// Follows one card from the press to the drop. It makes the card's deploy preview and keeps it on the target
// that the card would get under the pointer; a release or a tap uses the card there, or refuses it. Over the
// hand there is no target, and a release gives the card back. The cards of the hand and the battlefield's
// gesture area feed the same handler:
//
//   handler.Start(card, team, deckUI->GetUseCardCallback());
//   handler.OnPointerDown(event);

#include <functional>

#include "battle/rules/definitions/BattleEnumerations.h"
#include "battle/view/Namespaces.h"
#include "engine/scene/Object.h"
#include "engine/ui/input/PointerEvent.h"

namespace Game {

class BattleDeckUI;
class DeployFeedback;

/// Uses a card, as BattleDeckUI::UseCard does.
using UseCardCallback = std::function<bool(Card& card, PlayerTeam playerTeam, FVector2 targetPosition,
                                           int targetEntityId, int& playerEventId)>;

class UseCardGesturesHandler {
public:
  explicit UseCardGesturesHandler(Ref<BattleDeckUI> hand) : deckUI(hand) {}

  /// How many pixels above the finger a phone aims, so that the finger does not cover the target.
  static Vector2 GetDeployPointerPositionOffsetWhenDragging();

  /// Binds the card of the next press. Without a callback, a drop succeeds and does nothing.
  void Start(Card& boundCard, PlayerTeam team, UseCardCallback callback);
  /// Ends the gesture, and leaves the preview alone.
  void Stop();
  /// Ends the gesture and destroys its preview.
  void Destroy();

  /// Begins to aim the bound card.
  void OnPointerDown(PointerEvent& event);
  /// A tap on the card itself: it ends the gesture, and uses only a card that aims at a main ship.
  void OnCardClick(const PointerEvent& event);
  /// A tap on the battlefield drops the card.
  void OnPointerClick(const PointerEvent& event);
  /// Moves the aim. Over the field it marks the event as used, since a release would drop the card.
  void OnDrag(PointerEvent& event);
  /// Drops the card under the pointer. Over the hand, or when the drag is cancelled, it gives the card back.
  void OnEndDrag(const PointerEvent& event);
  /// Keeps the preview on the target, which also moves while the pointer rests. Call every frame.
  void Update();

  /// The bound card, or null.
  Card* GetCard() const { return card; }
  /// Whether the bound card has been pressed and not yet dropped.
  bool IsActive() const { return active; }
  /// Whether a preview follows the pointer.
  bool Dragging() const { return dragging; }
  /// Where the dragged card would land now; nothing when it would not.
  Optional<FVector2> GetCurrentDragWorldPosition() const;

private:
  /// Uses or refuses the card, and ends the gesture. Without a world position it is always refused.
  void DropCard(Optional<FVector2> worldPos, Vector2 pointerPos);
  /// False when the target side has no main ship any more.
  bool DropOnMainShip(Vector2 pointerPos);
  void UseCardAt(FVector2 worldPos);
  void DestroyFeedback();

  Ref<BattleDeckUI> deckUI;
  Card* card = nullptr;
  PlayerTeam playerTeam = PlayerTeam::None;
  UseCardCallback useCardCallback;
  Ref<DeployFeedback> deployFeedback;
  bool active = false, dragging = false;
  Vector2 draggingPosition;  // in pixels
};

}  // namespace Game
