#pragma once

// What templates can name of the drawing service: its components, and as resources
// - pictures (.png, and .svg drawn as sharply as the display can show them),
// - meshes (.mesh, see MeshReader.h),
// - materials (.material): {"shader": "Light", "_MainTex": "Pictures/Glow", "_Color": "#FF8800",
// "renderQueue": 3025}

namespace GantryEngine {

class Registry;
class Resources;

void RegisterDrawing(Registry& registry);

/// Pictures are authored for a display of 1920 pixels' height; `displayHeight` is that of this one.
void AddDrawingKinds(Resources& resources, int displayHeight);

}  // namespace GantryEngine
