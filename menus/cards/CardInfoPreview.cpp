/*
 * Shows a card's live model and lets the player turn it by dragging and trigger it by clicking.
 * The listeners only record the last movement; OnUpdate applies it, turning the model during a
 * drag and starting a fading spin after release. The same update waits for the spawn to finish and
 * then plays an idle action whenever the cooldown has passed without a click.
 */
#include "menus/cards/CardInfoPreview.h"

#include <algorithm>

#include "battle/view/BattleExtensions.h"
#include "battle/view/PreLoadUtils.h"
#include "engine/scene/Time.h"

namespace Game {

void CardInfoPreview::Describe(Class<CardInfoPreview>& c) {
  using Viewer = CardInfoPreview;
  c.Name("Game.UI.CardInfoPreview").Extends<ItemUI>().Field<&Viewer::previewContainer>("previewContainer");
  c.Field<&Viewer::clickListener>("clickListener").Field<&Viewer::dragListener>("dragListener");
  c.Field<&Viewer::dragRatio>("DragRatio").Field<&Viewer::maxRotationAngle>("MaxRotationAngle");
  c.Field<&Viewer::inertiaFallSecs>("InertiaFallSecs").Field<&Viewer::previewScale>("previewScale");
  c.Field<&Viewer::idleActionCooldown>("idleActionCooldown");
  c.Property<&Viewer::HasCardPreview>("HasCardPreview").Property<&Viewer::GetCardPreview>("CardPreview");
}

void CardInfoPreview::OnCreate() {
  dragListener->onBeginDrag.Add(this, [this](PointerEvent&) {
    StopSpinning();
    deltaDrag = {};
  });
  // `justDragged` lasts until the end of the next update, so a finger held still stops turning the
  // model, while `deltaDrag` survives for the spin after release.
  dragListener->onDrag.Add(this, [this](PointerEvent& event) {
    deltaDrag = event.movement;
    justDragged = true;
  });
  dragListener->onEndDrag.Add(this, [this](PointerEvent&) { StopSpinning(); });
  clickListener->onPointerClick.Add(this, [this](PointerEvent&) {
    if (dragListener->Dragging() || !cardPreview) return;
    ResetIdleActionTime();
    cardPreview->Clicked();
  });
}

void CardInfoPreview::OnInit() {
  ResetIdleActionTime();
  initialRotation = previewContainer->GetLocalRotation();
  const std::string previewId = BattleExtensions::View(*item.GetDefinition())->GetPreview();
  if (previewId.empty()) return;
  if (cardPreview) Destroy(&cardPreview->GetNode());

  const auto factory = CardPreviewFactory::Instance();
  PreLoadUtils::PreLoadEverythingFromBlueprint(factory->GetBlueprint(previewId));
  cardPreview = factory->GetInstance(previewId);
  if (!cardPreview) return;
  spawnComplete = false;
  spawnTime = 0;
  cardPreview->Init(GetNode().GetLayer(), *previewContainer, previewScale);
  cardPreview->Spawn();
}

void CardInfoPreview::OnUpdate() {
  if (cardPreview) {
    UpdateIdleAction();
    if (cardPreview->rotationEnabled) UpdateRotation();
  }
  justDragged = false;
}

void CardInfoPreview::UpdateIdleAction() {
  // Idle time starts counting only after spawnDuration has passed, so no idle action cuts into the
  // spawn.
  if (!spawnComplete) {
    spawnTime += GetTime().GetDeltaTime();
    spawnComplete = spawnTime >= cardPreview->spawnDuration;
    return;
  }
  idleTime += GetTime().GetDeltaTime();
  if (idleTime < idleActionCooldown) return;
  ResetIdleActionTime();
  cardPreview->IdleAction();
}

void CardInfoPreview::UpdateRotation() {
  const float degrees = -std::clamp(deltaDrag.x * dragRatio, -maxRotationAngle, maxRotationAngle);
  if (dragListener->Dragging()) {
    if (justDragged) Turn(degrees);
  } else if (degrees != 0) {
    StartRoutine(SpinOut(degrees));
    // Clearing the movement makes each release start a single spin.
    deltaDrag = {};
  }
}

void CardInfoPreview::Turn(float degrees) {
  previewContainer->SetLocalRotation(previewContainer->GetLocalRotation() *
                                     Quaternion::AngleAxis(degrees, Vector3::up));
}

Routine CardInfoPreview::SpinOut(float degrees) {
  for (float elapsed = 0; elapsed < inertiaFallSecs;) {
    // The turn per frame falls linearly to zero: from 6 degrees with a fall of 2 seconds, it is 3
    // after one second. With a fall of 0 the loop never runs, so nothing is divided by zero.
    Turn(degrees - elapsed * degrees / inertiaFallSecs);
    elapsed += GetTime().GetDeltaTime();
    co_yield Frame{};
  }
}

void CardInfoPreview::StopSpinning() {
  justDragged = false;
  StopAllRoutines();
}

}  // namespace Game
