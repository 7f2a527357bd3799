#pragma once

#include <memory>

#include "engine/panels/Panels.h"

namespace GantryEngine {

class GraphicsDevice;
class Window;

/// Panels that people see, on Dear ImGui.
std::unique_ptr<Panels> MakeImGuiPanels(GraphicsDevice& device, Window& window);

}  // namespace GantryEngine
