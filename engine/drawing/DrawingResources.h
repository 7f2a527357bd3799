#pragma once

// What templates can name of the drawing service: its components, and as resources
// - pictures (.png, and .svg drawn as sharply as the display can show them),
// - meshes (.mesh, see MeshReader.h),
// - materials (.material):
//   {"shader": "Light", "_MainTex": "Pictures/Glow", "_Color": "#FF8800", "renderQueue": 3025}

namespace GantryEngine {

class Registry;
class Resources;

void RegisterDrawing(Registry& registry);

/// Registers the loaders of drawing resources. Pictures are authored for a height of 1920 pixels, and
/// rasterised for `displayHeight`.
void AddDrawingKinds(Resources& resources, int displayHeight);

}  // namespace GantryEngine
