/*
 * Turns paths into resource names without an extension and reports those that were not found.
 */
#include "foundation/startup/AssetsManager.h"

#include "engine/scene/Log.h"

namespace Solvane::AssetsManager {

std::string StripExtension(std::string_view path) {
  const std::size_t name = path.rfind('/') + 1;  // 0 when there is no folder
  // A dot inside a folder name is no extension: "Data.v2/config" stays whole, as its dot comes
  // before the name.
  const std::size_t dot = path.rfind('.');
  return std::string(path.substr(0, dot == std::string_view::npos || dot < name ? path.size() : dot));
}

void WarnOfMissing(std::string_view path) {
  GetLog().Warning("TestWarning - Asset not found: " + std::string(path));
}

Ref<SceneNode> LoadBlueprint(std::string_view path) {
  // Load strips this ending again, which protects a dot in the name itself.
  return Load<SceneNode>(std::string(path) + ".template");
}

}  // namespace Solvane::AssetsManager
