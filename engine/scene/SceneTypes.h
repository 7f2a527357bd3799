#pragma once

namespace GantryEngine {

class Registry;

/// Nodes and transforms, for scripts and member paths.
void RegisterScene(Registry& registry);

}  // namespace GantryEngine
