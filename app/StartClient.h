#pragma once

#include "engine/Backends.h"
#include "foundation/startup/LaunchOptions.h"

namespace GantryEngine {
class Host;
}

namespace Game {

/// Registers the classes of the engine and of every floor; only the first call does anything.
void RegisterClient();

/// Makes an empty host the game: its next frame loads the first scene. Raises a UsageException when the
/// options name a scene that does not exist.
void StartClient(GantryEngine::Host& host, GantryEngine::Backends backends, Solvane::LaunchOptions options);

}  // namespace Game
