#pragma once

#include <optional>

#include "battle/hud/hand/UseCardGesturesHandler.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/RectTransform.h"

namespace Game {

/// The battlefield's gesture area, behind the hand: a tap or a drag on it aims and drops the selected card.
class BattleGesturesUI final : public RectComponent,
                               public PointerDownHandler,
                               public PointerUpHandler,
                               public PointerClickHandler,
                               public DragHandler {
public:
  static void Describe(Class<BattleGesturesUI>& c);

  /// The handler that this area shares with the cards of the hand.
  UseCardGesturesHandler& GetCardUsageGesturesHandler();
  /// Abandons the gesture in progress, with its preview.
  void StopAcceptingInput() { GetCardUsageGesturesHandler().Destroy(); }
  /// Tells the player why a gesture has used no card, as long as the battle runs.
  void ShowRefusal(const std::string& messageId, Vector2 pointerPos) const;

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  /// A drag can only follow a press that aims a card, and no second finger joins in.
  bool TakesDrag(Vector2 /*direction*/) const override { return aiming; }
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnUpdate() override { GetCardUsageGesturesHandler().Update(); }
  void OnDestroy() override { StopAcceptingInput(); }

  Ref<BattleDeckUI> deckUI;

private:
  Ref<AudioClip> refusalSound;

  bool aiming = false;   // pressed with a selected card, and not yet dragged
  bool dragged = false;  // since the press
  std::optional<UseCardGesturesHandler> cardUsageGesturesHandler;  // made at first use
};

}  // namespace Game
