#pragma once

// What templates can name of the UI toolkit: its components, and as resources
// - sprites: every picture is one, see Sprite.h,
// - fonts (.font), see Font.h.

namespace GantryEngine {

class Registry;
class Resources;

void RegisterUI(Registry& registry);

/// Pictures are authored for a display of 1920 pixels' height; `displayHeight` is that of this one.
void AddUIKinds(Resources& resources, int displayHeight);

}  // namespace GantryEngine
