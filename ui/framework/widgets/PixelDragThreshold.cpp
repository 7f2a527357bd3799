/*
 * Converts a drag distance in centimetres to pixels and switches the event system between that and
 * its own threshold, which is saved on creation, before the start overwrites it.
 */
#include "ui/framework/widgets/PixelDragThreshold.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/window/Window.h"
#include "ui/framework/UIManager.h"

namespace Game {

void PixelDragThreshold::Describe(GantryEngine::Class<PixelDragThreshold>& c) {
  c.Name("Game.UI.PixelDragThreshold").Extends<Component>();
  c.Field<&PixelDragThreshold::eventSystem>("eventSystem")
      .Field<&PixelDragThreshold::dragThresholdCM>("dragThresholdCM");
}

GantryEngine::Ref<PixelDragThreshold> PixelDragThreshold::Find() {
  return Solvane::UIManager::Instance()->GetNode().GetComponentBelow<PixelDragThreshold>();
}

void PixelDragThreshold::OnCreate() {
  if (!eventSystem) eventSystem = GetNode().GetComponent<GantryEngine::EventSystem>();
  if (eventSystem) prevPixelDragThreshold = eventSystem->pixelDragThreshold;
}

void PixelDragThreshold::SetDragThreshold() {
  if (!eventSystem) return;
  constexpr float inchToCm = 2.54F;
  // Densities below 300 count as 300, so 0.5 cm is at least 59 pixels; at 400 it is 78. The static
  // copy keeps this result even after the previous threshold is restored.
  const float dpi = std::max(GantryEngine::GetService<GantryEngine::Window>().GetDpi(), 300.0F);
  eventSystem->pixelDragThreshold = dragThreshold = int(dragThresholdCM * dpi / inchToCm);
}

void PixelDragThreshold::SetPrevPixelDragThreshold() {
  if (eventSystem) eventSystem->pixelDragThreshold = prevPixelDragThreshold;
}

}  // namespace Game
