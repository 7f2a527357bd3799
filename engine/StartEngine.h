#pragma once

// The one way to start the engine, for the game, the robot and tests alike:
//
//   RegisterEngine(Registry::Instance());   // once a process
//   Host host;
//   AddEngine(host, Backends::Headless());
//   AddResources(host);

#include <filesystem>

#include "engine/Backends.h"
#include "engine/resources/Resources.h"

namespace GantryEngine {

class Host;
class Registry;

/// Registers the engine's classes. Call once a process.
void RegisterEngine(Registry& registry);

/// Gives a host all services of the engine but two, which each need a folder: resources and preferences.
void AddEngine(Host& host, Backends backends);

/// Gives a host that draws the resources of a folder, with every kind of file that the engine reads.
Resources& AddResources(Host& host, const std::filesystem::path& folder = Resources::FindFolder());

}  // namespace GantryEngine
