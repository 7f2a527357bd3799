/*
 * Walks the definitions that TaskSettings holds and collects a sentence for each mistake instead
 * of stopping at the first. Run sets the current task, and the Check overloads descend through
 * nested groups to single steps, reading that task for its name and parameters. The scripts have
 * to be loaded and the steps registered beforehand, and no task is run.
 */
#pragma once

#include <algorithm>
#include <map>
#include <sstream>

#include "tasks/runtime/StepRow.h"
#include "tasks/script/TaskSettings.h"

/// Looks at every call in the loaded scripts: are there such steps, arguments, parameters and tasks? The
/// program must know all steps that the scripts use.
class ScriptCheck {
public:
  /// What is wrong.
  std::vector<std::string> Run() {
    for (const auto& [name, definition] : Solvane::TaskSettings::Instance().GetDefinitions()) {
      task = definition.get();
      if (task->group == nullptr)
        Add("has no steps");
      else
        Check(*task->group);
    }
    return mistakes;
  }

private:
  void Add(const std::string& mistake) { mistakes.push_back(task->name + " " + mistake); }

  // An empty name means that nothing is referred to, so it passes.
  void CheckParameter(const std::string& name) {
    if (!name.empty() && task->parameters.Find(name) == nullptr) Add("has no parameter " + name);
  }

  void Check(const Solvane::SubTaskGroupDefinition& group) {
    if (group.kind == Solvane::SubTaskGroupDefinition::Kind::Unknown) Add("has a group of no known kind");
    CheckParameter(group.conditionalParamName);
    // The visitor picks the overload for a step or for a group, and the latter recurses.
    for (const auto& child : group.children) std::visit([this](const auto& part) { Check(part); }, child);
  }

  void Check(const Solvane::SubTaskDefinition& step) {
    // Leaves early because the argument names below are read from the step.
    if (step.step == nullptr) return Add("has an unknown step " + step.subTaskName);
    std::map<std::string, bool> known;  // by name, whether it must be given
    std::istringstream names{std::string(step.step->arguments)};
    // A trailing exclamation mark makes a name required: "text! frames" gives text = true and
    // frames = false.
    for (std::string name; names >> name;) {
      const bool required = name.ends_with('!');
      known[name.substr(0, name.size() - (required ? 1 : 0))] = required;
    }
    for (const auto& argument : step.arguments) {
      CheckParameter(argument.reference);
      // A step that lists "*" takes arguments of any name.
      if (!known.contains(argument.name) && !known.contains("*"))
        Add("gives " + step.subTaskName + " an unknown " + argument.name);
      // Marks the argument as given, so the loop at the end does not report it as missing.
      known[argument.name] = false;
      // Only a literal task name can be looked up here; one that comes from a parameter is not
      // followed.
      if (argument.name == "taskName" && argument.reference.empty())
        CheckInclude(step, argument.value.ToString());
    }
    for (const auto& [name, missing] : known)
      if (missing) Add("gives " + step.subTaskName + " no " + name);
  }

  void CheckInclude(const Solvane::SubTaskDefinition& step, const std::string& name) {
    // Looks at the parameters of the included task but not into its steps, so a task that includes
    // itself causes no endless walk.
    const auto* included = Solvane::TaskSettings::Instance().GetDefinitions().Find(name);
    if (included == nullptr) return Add("includes an unknown task " + name);
    for (const auto& [parameter, definition] : (*included)->parameters)
      if (definition.required && std::ranges::find(step.arguments, parameter,
                                                   &Solvane::SubTaskArgument::name) == step.arguments.end())
        Add("gives " + name + " no " + parameter);
  }

  const Solvane::TaskDefinition* task = nullptr;
  std::vector<std::string> mistakes;
};
