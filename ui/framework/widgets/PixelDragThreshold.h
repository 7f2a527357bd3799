#pragma once

#include "engine/ui/input/EventSystem.h"

namespace Game {

/// Makes the distance at which a press becomes a drag a length on the glass, whatever the display's density.
class PixelDragThreshold final : public GantryEngine::Component {
public:
  static void Describe(GantryEngine::Class<PixelDragThreshold>& c);

  /// The one at or below the UI manager's node, or none.
  static GantryEngine::Ref<PixelDragThreshold> Find();
  /// The threshold that was last computed, in pixels.
  static int GetDragThreshold() { return dragThreshold; }
  /// Gives the event system the threshold for this display.
  void SetDragThreshold();
  /// Gives the event system its own, finer threshold back, as battles need it.
  void SetPrevPixelDragThreshold();
  /// Returns to the threshold for this display.
  void ResetPixelDragThreshold() { SetDragThreshold(); }

  /// Remembers the event system's own threshold as it wakes, before anybody can ask for it back.
  void OnCreate() override;
  void OnStart() override { SetDragThreshold(); }

private:
  inline static int dragThreshold = 0;

  GantryEngine::Ref<GantryEngine::EventSystem> eventSystem;  // by default that of this node
  float dragThresholdCM = 0.5F;
  int prevPixelDragThreshold = 0;
};

}  // namespace Game
