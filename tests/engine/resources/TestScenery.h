#pragma once

#include <filesystem>
#include <unistd.h>

#include "engine/resources/Resources.h"

namespace GantryEngine {

/// A folder with the game's resources and, over them, the models and effects of tests/engine/scenery, which
/// need no class of the game. It consists of links, and lasts as long as the program.
inline const std::filesystem::path& GetResourcesWithScenery() {
  namespace fs = std::filesystem;
  static const struct Merged {
    Merged() {
      const fs::path game = fs::canonical(Resources::FindFolder());
      fs::remove_all(path);
      for (const fs::path& source : {game.parent_path() / "tests/engine/scenery", game}) {
        for (const auto& file : fs::recursive_directory_iterator(source)) {
          const fs::path link = path / file.path().lexically_relative(source);
          if (!file.is_regular_file() || fs::exists(link)) continue;
          fs::create_directories(link.parent_path());
          fs::create_symlink(file.path(), link);
        }
      }
    }
    ~Merged() { fs::remove_all(path); }

    fs::path path = fs::temp_directory_path() / ("scenery-" + std::to_string(getpid()));
  } merged;
  return merged.path;
}

}  // namespace GantryEngine
