#pragma once

#include "menus/cards/CardPreview.h"
#include "ui/common/cards/CardUIData.h"
#include "ui/framework/interactables/ClickEventListener.h"
#include "ui/framework/interactables/DragEventsListener.h"
#include "ui/framework/widgets/ItemUI.h"

namespace Game {

/// The viewer of a card's preview: a drag spins the model, a tap makes it attack, and left alone it plays an
/// idle action now and then. A preview moves the camera of its canvas, so the viewer needs a panel with a
/// camera of its own, and its two listeners lie on another panel.
class CardInfoPreview final : public ItemUI<CardUIData> {
public:
  static void Describe(Class<CardInfoPreview>& c);

  bool HasCardPreview() const { return bool(cardPreview); }
  /// The preview that is shown, or none.
  Ref<CardPreview> GetCardPreview() const { return cardPreview; }
  /// Turns the model back to how it stood at the last Init.
  void ResetRotation() { previewContainer->SetLocalRotation(initialRotation); }
  /// Postpones the next idle action by a whole cooldown.
  void ResetIdleActionTime() { idleTime = 0; }

  void OnCreate() override;
  void OnUpdate() override;

protected:
  void OnInit() override;

private:
  void UpdateIdleAction();
  void UpdateRotation();
  void Turn(float degrees);
  Routine SpinOut(float degrees);
  void StopSpinning();

  Ref<Transform> previewContainer;  // holds and turns the model
  Ref<ClickEventListener> clickListener;
  Ref<DragEventsListener> dragListener;
  float dragRatio = 0.5F;       // degrees per pixel
  float maxRotationAngle = 12;  // degrees per frame
  float inertiaFallSecs = 0.3F;
  float previewScale = 177.362F;  // canvas units per metre
  float idleActionCooldown = 4;   // seconds

  Ref<CardPreview> cardPreview;
  Quaternion initialRotation;
  Vector2 deltaDrag;
  bool justDragged = false;
  bool spawnComplete = false;
  float spawnTime = 0, idleTime = 0;
};

}  // namespace Game
