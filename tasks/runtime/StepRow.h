#pragma once

// The steps that scripts can name, as tables of rows: the name, the arguments (! must be given, * stands for
// any name) and a function.
//
//   constexpr StepRow STEPS[] = {
//       {"IsNullSubTask", "target result!", IsNull},
//       {"WaitFramesSubTask", "frames!", WaitFrames},
//   };
//   AddSteps("Solvane.Tasks.Subtasks.Misc", STEPS);
//
//   void IsNull(SubTask& step) { … }           // does its work, then pauses once
//   Routine WaitFrames(SubTask& step) {        // pauses as it likes, or not at all
//     for (int left = step.GetParameterValue<int>("frames"); left > 0; --left) co_yield Frame{};
//   }
//
// Every pause is one for a frame, whatever the routine yields, and nothing of a run may be kept for the next
// one.

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Engine.h"

namespace Solvane {

class SubTask;
struct SubTaskArgument;

struct StepRow {
  using Act = void (*)(SubTask& step);
  using Run = Routine (*)(SubTask& step);
  using Make = std::unique_ptr<SubTask> (*)(const StepRow& row, std::vector<SubTaskArgument> arguments);
  /// When the next step of a consecutive group runs.
  enum class Next { AtOnce, InNextFrame };

  constexpr StepRow(std::string_view ownName, std::string_view ownArguments, Act function,
                    Next next = Next::AtOnce)
      : name(ownName), arguments(ownArguments), atOnce(next == Next::AtOnce), act(function) {}
  constexpr StepRow(std::string_view ownName, std::string_view ownArguments, Run function)
      : name(ownName), arguments(ownArguments), run(function) {}
  /// A step with a class of its own.
  constexpr StepRow(std::string_view ownName, std::string_view ownArguments, Make function)
      : name(ownName), arguments(ownArguments), make(function) {}

  /// Sets what the step does when its task is skipped, whether or not the step has run.
  constexpr StepRow OnSkip(Act function) const {
    StepRow row = *this;
    row.skip = function;
    return row;
  }
  /// Restricts the step to development builds, which skip it while the condition is false.
  constexpr StepRow ForDevelopment(bool (*condition)()) const {
    StepRow row = *this;
    row.enabled = condition;
    return row;
  }

  std::string_view name;  // with its namespace once it was added
  std::string_view arguments;
  bool atOnce = false;
  Act act = nullptr;
  Run run = nullptr;
  Make make = nullptr;
  Act skip = nullptr;
  bool (*enabled)() = nullptr;
};

/// Registers steps under a namespace. An existing name throws a DuplicateKeyException.
void AddSteps(const std::string& nameSpace, std::span<const StepRow> rows);
/// Looks up a step by its full name; null when there is none.
const StepRow* FindStep(std::string_view name);

}  // namespace Solvane
