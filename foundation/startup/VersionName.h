#pragma once

#include <filesystem>
#include <string>

namespace Solvane::VersionName {

/// The number of this build, from the text resource of that name; read once.
const std::string& GetVersionName();

/// Where the project keeps its resources, below its own folder.
std::filesystem::path GetPath();
/// Writes the version name, for build scripts that run in the project's folder. Throws when that fails.
void Save(const std::string& vname);

}  // namespace Solvane::VersionName
