#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/scene/Service.h"

namespace Solvane {

class Arguments;

/// The validated launch options. They are a service of the host, so every floor may read them.
struct LaunchOptions {
  /// Takes the client's options out of a command line. A bad value raises a UsageException.
  static LaunchOptions Take(Arguments& arguments);
  /// The client's options, one a line, as -help lists them.
  static const char* GetHelp();

  /// The folder of this player's preferences and files. Each server has its own, so that credentials never
  /// reach another one.
  std::filesystem::path GetProfileFolder() const;

  std::string profile = "default";  // -profile: a name, never a path
  std::string server = {};          // -server: the game server's address; empty for the offline server
  bool tutorial = false;            // -tutorial
  std::string listen = {};          // -listen: where the development battle server listens; empty for nowhere
  std::optional<int> port = {};     // -port: of that server and the offline matchmaking; 0 for a free one
  bool dev = false;                 // -dev
  std::string scene = "Start";      // -scene: the first one
  std::filesystem::path profilesFolder = {};  // holds all profiles
};

inline LaunchOptions& GetLaunchOptions() { return GantryEngine::GetService<LaunchOptions>(); }

}  // namespace Solvane
