#pragma once

// The steps of loading that the game shares with the test scenes, in their order. The two installations
// follow that of the catalogs, and TasksLoader::LoadTaskManager follows them.

namespace Game::LoadingSteps {

inline constexpr const char* LOCAL_PROPERTIES_PATH = "Data/local.properties.txt";

/// Lets the screen sleep and aims at the usual frame rate, as outside a battle.
void RestoreDisplayDefaults();
/// Reads the packaged view catalogs against the installed catalogs. An unreadable document throws.
void InitViewCatalog();
/// Installs the developer properties. They are optional: a missing or unreadable file is only logged.
void InitLocalProperties();
/// Whether the loading screen may go after so many seconds and frames; it must never only flash.
constexpr bool ShownLongEnough(float seconds, int frames) { return seconds > 0.5F && frames > 2; }

}  // namespace Game::LoadingSteps
