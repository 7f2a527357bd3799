#pragma once

#include "foundation/singletons/Singleton.h"
#include "tasks/script/TaskDefinition.h"

namespace Solvane {

/// All tasks of the scripts, by name.
class TaskSettings final : public Singleton<TaskSettings> {
public:
  using Definitions = OrderedMap<std::shared_ptr<const TaskDefinition>>;

  /// The task with this name; an unknown one throws an ArgumentException.
  std::shared_ptr<const TaskDefinition> GetDefinition(std::string_view name) const;
  const Definitions& GetDefinitions() const { return definitions; }

  /// Adds tasks. An existing name throws an ArgumentException; those before it stay.
  void Merge(const Definitions& more);
  /// Drops all definitions and the instances cached for them. Running tasks continue.
  void Clear();

private:
  Definitions definitions;
};

/// Fills the settings from a script and all that it includes. Until it has run they are empty.
class TaskSettingsParser {
public:
  /// Takes the resource's path without its extension: "Data/task-config".
  explicit TaskSettingsParser(std::string resource);

  /// Parses everything in its first step. An error leaves the settings empty.
  Routine Parse();

  /// How many scripts have been loaded; one counts with all that it includes.
  int GetNumObjects() const { return loaded ? 1 : 0; }
  /// How many scripts there are; 0 until that is known.
  int GetTotalObjects() const { return GetNumObjects(); }

private:
  std::string path;
  bool loaded = false;
};

}  // namespace Solvane
