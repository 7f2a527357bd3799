/*
 * Reads the version from a text resource, and writes it to the file in the resources folder that
 * carries the same name. The first read is kept for the life of the process, fallback included, so
 * a later Save does not change what GetVersionName returns.
 */
#include "foundation/startup/VersionName.h"

#include <fstream>

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "foundation/Engine.h"

namespace Solvane::VersionName {

namespace {

constexpr const char* name = "VersionName";
constexpr const char* ext = ".txt";
constexpr const char* path = "resources/";

std::string Read() {
  const auto resource = GetResources().Load<TextResource>(name);
  if (!resource) return "NoBuildVersion";
  std::string text = resource->GetText();
  GetResources().Release(resource);
  return text;
}

}  // namespace

const std::string& GetVersionName() {
  static const std::string versionName = Read();
  return versionName;
}

std::filesystem::path GetPath() { return std::filesystem::path(path).make_preferred(); }

void Save(const std::string& vname) {
  std::ofstream file(GetPath() / (std::string(name) + ext));
  // Flushing before the test brings a failed write to light here, as the destructor would close
  // the file silently. A file that did not open fails the same test.
  if (!(file << vname).flush()) throw InvalidOperationException("The version cannot be written");
}

}  // namespace Solvane::VersionName
