#pragma once

// The game keeps some state in plain statics. So that one host inherits nothing from the one before it, which
// matters to tests, their owner names a function that puts them back, usually in its floor's Register
// function:
//
//   ResetWhenHostEnds(GameData::Reset);

namespace GantryEngine {

/// Calls `reset` at the end of every host from now on: after its components are destroyed, while its services
/// still work, the function named last first. Naming one again changes nothing.
void ResetWhenHostEnds(void (*reset)());

/// Calls all reset functions; the host does so when it ends.
void ResetStatics();

}  // namespace GantryEngine
