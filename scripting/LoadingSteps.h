#pragma once

// The steps of loading that the game shares with the test scenes, in their order. They follow the
// installation of the catalogs, and TasksLoader::LoadTaskManager follows them.

namespace Game::LoadingSteps {

inline constexpr const char* LOCAL_PROPERTIES_PATH = "Data/local.properties.txt";

/// Reads the packaged view catalogs against the installed catalogs. An unreadable document throws.
void InitViewCatalog();
/// Installs the developer properties. They are optional: a missing or unreadable file is only logged.
void InitLocalProperties();

}  // namespace Game::LoadingSteps
