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

struct TaskDefinition {
  std::string name;
  OrderedMap<TaskParameterDefinition> parameters;
  std::shared_ptr<const SubTaskGroupDefinition> group;  // shared with tasks that override this one
  std::string overriddenTask;
};

}  // namespace Solvane
