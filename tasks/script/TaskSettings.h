#pragma once

#include "foundation/singletons/Singleton.h"
#include "tasks/script/TaskDefinition.h"

namespace Solvane {

/// All tasks of the scripts, by name.
class TaskSettings final : public Singleton<TaskSettings> {
public:
  using Definitions = OrderedMap<std::shared_ptr<const TaskDefinition>>;

  /// An ArgumentException when there is none.
  std::shared_ptr<const TaskDefinition> GetDefinition(std::string_view name) const;
  const Definitions& GetDefinitions() const { return definitions; }

  /// A name that exists raises an ArgumentException; those before it stay.
  void Merge(const Definitions& more);
  /// With what was built from them. What runs goes on.
  void Clear();

private:
  Definitions definitions;
};

/// Fills the settings from a script and all that it includes. Until it has run they are empty.
class TaskSettingsParser {
public:
  /// The resource without its extension: "Data/task-config".
  explicit TaskSettingsParser(std::string resource);

  /// Does all in its first step. An error leaves the settings empty.
  Routine Parse();

private:
  std::string path;
};

}  // namespace Solvane
