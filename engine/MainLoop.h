#pragma once

namespace GantryEngine {

class Host;

/// From now on SIGINT and SIGTERM end the main loop instead of the process; the same signal again ends the
/// process.
void CatchStopSignals();

/// Runs and shows frames at the target frame rate, and only a few a second in the background, until the host
/// quits.
void RunMainLoop(Host& host);

}  // namespace GantryEngine
