#pragma once

// What templates can name of the UI toolkit: its components, and as resources
// - sprites: every picture is one, see Sprite.h,
// - fonts (.font), see Font.h.

namespace GantryEngine {

class Registry;
class Resources;

void RegisterUI(Registry& registry);

/// Registers the loaders of sprites and fonts. Pictures are authored for a height of 1920 pixels, and
/// rasterised for `displayHeight`.
void AddUIKinds(Resources& resources, int displayHeight);

}  // namespace GantryEngine
