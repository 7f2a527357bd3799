#pragma once

// The parsed form of task scripts. Running tasks never change it.

#include <memory>
#include <variant>
#include <vector>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

struct StepRow;

struct TaskParameterDefinition {
  Value value;  // the default
  bool required = false;
};

/// An argument of a step: a literal value, or a reference to a task parameter.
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

/// The exclusive resource that a task needs, as a format: "unit {0}", where {0} is a member of a value, like
/// "id". The arguments are named after these members.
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

  // The script language has no syntax for these.
  TaskScope scope = TaskScope::CurrentScope;
  int cacheInstances = 0;  // to be built before they are needed
  TaskResourceDefinition resource;
};

}  // namespace Solvane
