#pragma once

#include "battle/view/Namespaces.h"
#include "engine/drawing/Camera.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "ui/common/widgets/Animable.h"
#include "ui/common/widgets/Shaker.h"

namespace Game {

/// The camera over the battlefield, with its zoom and its shake.
class BattleCamera final : public SceneActorSingleton<BattleCamera> {
public:
  static void Describe(Class<BattleCamera>& c);

  /// Whether the field is seen from its far side, as it is by the second team.
  static bool IsCameraInverted();

  /// Whether a battle is being shown.
  bool Initialized() const { return showingBattle; }
  /// Begins a battle, zoomed out.
  void Init();
  void Stop() { showingBattle = false; }

  /// Jumps back to the distant view of a battle's intro.
  void ResetZoom() { animable->SetAnimatorTrigger("reset"); }
  /// Glides to the view in which the battle is played.
  void ZoomIn() { animable->SetAnimatorTrigger("zoomIn"); }
  /// Shakes the camera, if the player's settings allow it.
  void Shake();

  Ref<Camera> cam;

private:
  Vector3 shakeForce{0.1F, 0.1F, 0};
  float shakeDuration = 1;
  Ref<Animable> animable;
  Ref<Shaker> shaker;
  bool showingBattle = false;
};

}  // namespace Game
