#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Flashes a node when an animation of its own node sends the event of a certain name.
class AnimationEventHandler final : public Component {
public:
  static void Describe(Class<AnimationEventHandler>& c);

  Event<> onEnabled;

  /// Restarts the target if the name is this handler's, in any letter case.
  void HandleEvent(const std::string& name);

  void OnEnable() override { onEnabled.Raise(); }

  std::string eventName;
  Ref<SceneNode> showHideTarget;
  bool autoHide = true;
  float hideSeconds = 0.5F;

private:
  Routine HideLater();
};

}  // namespace Solvane
