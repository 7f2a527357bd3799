#pragma once

namespace GantryEngine {

class Registry;

/// Registers the event system and the controls.
void RegisterWidgets(Registry& registry);

}  // namespace GantryEngine
