#pragma once

#include <cstdlib>
#include <filesystem>

#include "base/Exceptions.h"

namespace Solvane {

/// A new, empty folder that is removed with this object, for a throwaway profile.
class TemporaryFolder {
public:
  TemporaryFolder() {
    std::string pattern = std::filesystem::temp_directory_path() / "ringwake-XXXXXX";
    if (mkdtemp(pattern.data()) == nullptr) throw Exception("No temporary folder can be made");
    path = pattern;
  }
  ~TemporaryFolder() {
    std::error_code ignored;
    remove_all(path, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::filesystem::path& GetPath() const { return path; }

private:
  std::filesystem::path path;
};

}  // namespace Solvane
