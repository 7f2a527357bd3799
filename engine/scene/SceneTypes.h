#pragma once

namespace GantryEngine {

class Registry;

/// Registers nodes and transforms, for scripts and member paths.
void RegisterScene(Registry& registry);

}  // namespace GantryEngine
