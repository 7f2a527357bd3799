#pragma once

// Everything that is packaged with the game: texts, templates, pictures, sounds. One file is one resource;
// its path is that below the folder, without the extension: "Data/local.properties.txt" is
// "Data/local.properties".
//
// Texts and templates are built in. A service adds the kinds that it draws or plays:
//
//   GetResources().AddKind<AudioClip>("ogg", ReadClip);   // makes one of a ResourceFile
//
// A file is read when it is first asked for. What was read lives until it is released or the host ends;
// services that were added later have ended by then.

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/registry/Value.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

struct ResourceFile {
  std::string path;  // of the resource
  std::filesystem::path file;

  std::string GetName() const { return path.substr(path.rfind('/') + 1); }
  std::string ReadText() const;
};

class Resources {
public:
  explicit Resources(std::filesystem::path folder = FindFolder());
  /// Finds the folder "resources" beside the program or above it, as in a build tree.
  static std::filesystem::path FindFolder();

  /// Registers the loader of files with this extension. It throws when a file is invalid.
  template <class T>
  void AddKind(std::string extension, std::function<std::unique_ptr<T>(const ResourceFile&)> loader) {
    kinds.push_back({&TypeOf<T>(), std::move(extension), std::move(loader), {}});
  }
  bool HasKind(const Type& type) const;

  /// Loads a resource; none when it is missing, or unreadable, which is logged. T = Object accepts any kind.
  template <class T>
  Ref<T> Load(std::string_view path) {
    return Load(path, TypeOf<T>()).template As<T>();
  }
  Ref<Object> Load(std::string_view path, const Type& type);

  /// Loads all resources of a kind in a folder and its subfolders, ordered by path.
  template <class T>
  std::vector<Ref<T>> LoadAll(std::string_view folder);

  /// Unloads a resource; the next Load reads the file again.
  void Release(const Ref<Object>& resource);

  /// Reads every file as each of its kinds, which logs all that is wrong, and returns the files that have no
  /// kind.
  std::vector<std::string> CheckAll();

private:
  struct Kind {
    const Type* type;
    std::string extension;
    std::function<std::unique_ptr<Object>(const ResourceFile&)> load;
    std::map<std::string, std::unique_ptr<Object>, std::less<>> loaded;  // null while it is being read

    bool Is(const Type& wanted) const { return type->Is(wanted) || &wanted == &TypeOf<Object>(); }
    /// The resource path of a file of this kind, or an empty text.
    std::string_view GetPath(std::string_view file) const;
  };

  Ref<Object> Load(std::string_view path, Kind& kind);
  std::vector<std::string> GetPaths(std::string_view folder, const Type& type) const;

  std::filesystem::path folder;
  std::set<std::string, std::less<>> files;  // below the folder
  std::vector<Kind> kinds;
};

inline Resources& GetResources() { return GetService<Resources>(); }

template <class T>
std::vector<Ref<T>> Resources::LoadAll(std::string_view folder) {
  std::vector<Ref<T>> all;
  for (const std::string& path : GetPaths(folder, TypeOf<T>()))
    if (const Ref<T> resource = Load<T>(path)) all.push_back(resource);
  return all;
}

}  // namespace GantryEngine
