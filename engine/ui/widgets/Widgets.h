#pragma once

namespace GantryEngine {

class Registry;

/// What templates name: the event system and the controls.
void RegisterWidgets(Registry& registry);

}  // namespace GantryEngine
