#pragma once

// Tasks as the scripts have them. What runs never changes them.

#include <memory>
#include <variant>
#include <vector>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

struct StepRow;

struct TaskParameterDefinition {
  Value value;  // what it is when nobody gives another
  bool required = false;
};

/// What a script hands to a step: a value, or a parameter of the task.
struct SubTaskArgument {
  std::string name;
  Value value;
  std::string reference;  // empty for a value
};

struct SubTaskDefinition {
  std::string subTaskName;        // as written, which may be an alias
  const StepRow* step = nullptr;  // null when there is none of that name
  std::vector<SubTaskArgument> arguments;
};

struct SubTaskGroupDefinition {
  enum class Kind { Consecutive, Concurrent, Unknown };

  Kind kind = Kind::Unknown;
  std::string conditionalParamName;  // empty: always runs
  bool conditionalNegated = false;
  std::vector<std::variant<SubTaskDefinition, SubTaskGroupDefinition>> children;
};

/// What a task needs for itself: "unit {0}", where {0} is a member of a value, like "id". The arguments are
/// named after these members.
struct TaskResourceDefinition {
  std::string resource;  // empty: nothing
  std::vector<SubTaskArgument> parameters;
};

enum class TaskScope { CurrentScope, All, Error };

struct TaskDefinition {
  std::string name;
  OrderedMap<TaskParameterDefinition> parameters;
  std::shared_ptr<const SubTaskGroupDefinition> group;  // shared with tasks that override this one
  std::string overriddenTask;

  // The language has no words for these.
  TaskScope scope = TaskScope::CurrentScope;
  int cacheInstances = 0;  // to be built before they are needed
  TaskResourceDefinition resource;
};

}  // namespace Solvane
