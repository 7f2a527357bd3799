/*
 * Indexes the files below one folder and turns them into objects when they are asked for. The
 * constructor scans the folder once, and later lookups ask that set of names, not the disk, so a
 * file added afterwards is not found. A load by type goes through the kinds in the order they were
 * added and hands the first match to the load by kind, which keeps the object in that kind's
 * cache. Scenes take the same way, but are given out as copies.
 */
#include "engine/resources/Resources.h"

#include <fstream>

#include "engine/resources/Instantiate.h"
#include "engine/resources/TemplateReader.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

namespace {

/// Whether a resource stands in a folder or a folder inside it; the empty one holds all.
bool IsIn(std::string_view folder, std::string_view path) {
  if (path.empty() || folder.empty()) return !path.empty();
  // The next character has to be a slash, so "Data" holds "Data/a" but not "Database/a".
  return path.starts_with(folder) && (path.size() == folder.size() || path[folder.size()] == '/');
}

}  // namespace

std::string ResourceFile::ReadText() const {
  std::string text(file_size(file), '\0');
  if (!std::ifstream(file, std::ios::binary).read(text.data(), static_cast<std::streamsize>(text.size())))
    throw Solvane::InvalidOperationException("The file cannot be read");
  constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";
  if (text.starts_with(BYTE_ORDER_MARK)) text.erase(0, BYTE_ORDER_MARK.size());
  return text;
}

std::filesystem::path Resources::FindFolder() {
  const auto program = std::filesystem::read_symlink("/proc/self/exe");
  // For /home/a/build/game this tries /home/a/build, /home/a and /home; the root has no relative
  // part and ends the walk.
  for (auto place = program.parent_path(); place.has_relative_path(); place = place.parent_path())
    if (is_directory(place / "resources")) return place / "resources";
  throw Solvane::InvalidOperationException("There is no folder \"resources\" beside " + program.string());
}

Resources::Resources(std::filesystem::path place) : folder(std::move(place)) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) files.insert(entry.path().lexically_relative(folder).generic_string());

  AddKind<SceneNode>("template", ReadTemplate);
  for (const char* extension : {"txt", "json", "xml"})
    AddKind<TextResource>(extension, [](const ResourceFile& file) {
      return std::make_unique<TextResource>(file.GetName(), file.ReadText());
    });
  GetScenes().SetReader([this](const std::string& name) {
    const Ref<SceneNode> scene = Load<SceneNode>("Scenes/" + name);
    if (!scene) throw Solvane::InvalidOperationException("There is no scene " + name);
    return CopyChildren(*scene);
  });
}

bool Resources::HasKind(const Type& type) const {
  return std::ranges::any_of(kinds, [&](const Kind& kind) { return kind.Is(type); });
}

Ref<Object> Resources::Load(std::string_view path, const Type& type) {
  // The first kind with a file decides: if that file cannot be read, no later kind is tried.
  for (Kind& kind : kinds)
    if (kind.Is(type) && files.contains(std::string(path) + "." + kind.extension)) return Load(path, kind);
  return nullptr;
}

Ref<Object> Resources::Load(std::string_view path, Kind& kind) {
  if (const auto place = kind.loaded.find(path); place != kind.loaded.end()) {
    // The entry is still null while its loader runs, so a template that nests itself comes back
    // here instead of recursing without end.
    if (place->second == nullptr)
      throw Solvane::InvalidOperationException(std::string(path) + " needs itself");
    return place->second.get();
  }
  const auto place = kind.loaded.try_emplace(std::string(path)).first;
  const auto fileOf = [&place](const Kind& any) { return place->first + "." + any.extension; };
  const std::string name = fileOf(kind);
  for (const Kind& later : kinds)
    if (later.type == kind.type && &later > &kind && files.contains(fileOf(later)))
      GetLog().Warning(name + " hides " + fileOf(later));
  try {
    place->second = kind.load({place->first, folder / name});
    return place->second.get();
  } catch (const std::exception& error) {
    GetLog().Error(name + ": " + error.what());
    // Without this the null entry would stay, and the next load would be taken for one that needs
    // itself. Now it reads the file again.
    kind.loaded.erase(place);
    return nullptr;
  }
}

std::string_view Resources::Kind::GetPath(std::string_view file) const {
  if (!file.ends_with("." + extension)) return {};
  return file.substr(0, file.size() - extension.size() - 1);
}

std::vector<std::string> Resources::GetPaths(std::string_view wantedFolder, const Type& type) const {
  // The views point into files. The set sorts them and joins a path that has several files, such
  // as a.txt and a.json.
  std::set<std::string_view> paths;
  for (const Kind& kind : kinds)
    for (const std::string& file : files)
      if (const auto path = kind.GetPath(file); kind.Is(type) && IsIn(wantedFolder, path)) paths.insert(path);
  return {paths.begin(), paths.end()};
}

void Resources::Release(const Ref<Object>& resource) {
  // Entries being read are null and are skipped, so releasing a null reference removes none of
  // them.
  for (Kind& kind : kinds)
    std::erase_if(kind.loaded,
                  [&](const auto& entry) { return entry.second && entry.second.get() == resource.Get(); });
}

std::vector<std::string> Resources::CheckAll() {
  std::vector<std::string> unknown;
  for (const std::string& file : files) {
    bool known = false;
    for (Kind& kind : kinds) {
      const auto path = kind.GetPath(file);
      if (path.empty()) continue;
      known = true;
      // By kind and not by type, so that a file hidden by another extension is read as well.
      Load(path, kind);
    }
    if (!known) unknown.push_back(file);
  }
  return unknown;
}

}  // namespace GantryEngine
