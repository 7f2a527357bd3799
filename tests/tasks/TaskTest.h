#pragma once

#include <filesystem>
#include <fstream>

#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskSettings.h"
#include "tasks/subtasks/GeneralSteps.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

/// A host that runs scripted tasks. Scripts have the short names of all steps, and Note(text: …), which adds
/// a line to `notes`.
class TaskTest : public FoundationTest {
protected:
  explicit TaskTest(std::initializer_list<RegisterFunction> floors = {})
      : FoundationTest({RegisterTasks, RegisterNote}) {
    RegisterOnce(floors);
    notes.clear();
    std::filesystem::create_directories(folder / "Data/tasks");
    std::filesystem::copy_file(SOURCE_FOLDER "/resources/Data/tasks/steps.txt",
                               folder / "Data/tasks/steps.txt");
  }

  void Write(const std::string& file, const std::string& text) { std::ofstream(folder / file) << text; }

  /// As the game loads its scripts; the last one counts.
  void Load(const std::string& script) {
    Write("script.txt", R"(include "Data/tasks/steps" typedef Test.Note Note; )" + script);
    if (currentService<Resources> == nullptr) host.Add(std::make_unique<Resources>(folder));
    GetResources().Release(GetResources().Load<TextResource>("script"));
    LoadTasks("script");
  }
  static void LoadTasks(const std::string& resource) {
    TaskSettingsParser parser(resource);
    for (Routine routine = parser.Parse(); routine.Advance();) {
    }
  }

  static std::shared_ptr<TaskStatus> Execute(const std::string& task, const NamedValues& parameters = {}) {
    return TaskConfiguredManager::Instance().Execute(task, parameters, "");
  }
  /// What a few steps leave in `result`, when they have ended or failed. They may use the parameters a, b and
  /// c.
  Value Run(const std::string& steps, const NamedValues& parameters = {}) {
    Load("task Steps { params { object a; object b; object c; object result; } group consecutive { " + steps +
         " } }");
    const auto task = TaskConfiguredManager::Instance().Create("Steps", parameters);
    const auto status = task->GetStatus();
    try {
      manager->Execute(task, "");
    } catch (const Exception& error) {
      logged.push_back(error.what());
    }
    for (frames = 0; !status->Completed() && frames < 100; ++frames) RunFrames(1);
    return status->GetParameterValue<Value>("result");
  }
  int frames = 0;  // that they took

  void RunFrames(int count) {
    for (int i = 0; i < count; ++i) host.RunFrame(0.25F);
  }

  inline static Lines notes;
  const Ref<TaskManager> manager = SceneNode::Create("Tasks")->AddComponent<TaskManager>();

private:
  static void RegisterNote(Registry&) {
    static constexpr StepRow STEPS[] = {{"Note", "text!", Note}};
    AddSteps("Test", STEPS);
  }
  static void Note(SubTask& step) { notes.push_back(step.GetParameterValue<std::string>("text")); }
};
