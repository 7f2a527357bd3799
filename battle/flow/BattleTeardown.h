#pragma once

namespace GameBattle {

/// Unloads the map's scene, whether it is loaded or still loading, and disconnects from the battle server.
void UnloadMapAndDisconnect();
/// Drops a battle in whatever state it is, for a reload. Does nothing without one.
void AbandonBattle();

}  // namespace GameBattle
