#pragma once

// Where tests save pictures for people to look at:
//
//   PICTURES=folder build/release/engine_tests --gtest_filter='Gallery.*'

#include <cstdlib>
#include <filesystem>
#include <string>

/// Whether the variable PICTURES names a folder.
inline bool WantsPictures() { return std::getenv("PICTURES") != nullptr; }

/// The file of a picture in that folder, which is made if there is none.
inline std::string GetPictureFile(const std::string& name) {
  const std::filesystem::path folder = std::getenv("PICTURES");
  create_directories(folder);
  return folder / (name + ".png");
}
