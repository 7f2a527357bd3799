// Last results on one core of a server, release build, in µs:
//
//   a script of two tasks and the names of all steps is read    22
//   a task of four steps starts, runs for two frames and ends    1
//   a frame with 1000 tasks that wait                           35

#include <benchmark/benchmark.h>

#include "engine/device/null/NullDevice.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskReader.h"
#include "tasks/script/TaskSettings.h"
#include "tasks/subtasks/GeneralSteps.h"

using namespace Solvane;

namespace {

constexpr const char* SCRIPT = R"(
  include "Data/tasks/steps"
  task Count {
    params { float count = 1; bool more = true; }
    group consecutive {
      IsNull(target: count, result: more);
      IsNull(target: count, result: more);
      group concurrent if not more { Calc(a: count, b: 1, result: count); WaitFrames(frames: 2); }
    }
  }
  task Wait { group consecutive { group concurrent { WaitFrames(frames: 100000000); } } }
)";

/// A host that knows these tasks.
struct Setting {
  Setting() {
    static bool added = (AddGeneralSteps(), true);
    benchmark::DoNotOptimize(added);
    host.Add(std::make_unique<Resources>());
    TaskSettings::Instance().Clear();
    for (const auto& task : TaskReader(SCRIPT, "script").Parse())
      TaskSettings::Instance().Merge({{task->name, task}});
  }

  Host host;
  Ref<TaskManager> manager = SceneNode::Create("Tasks")->AddComponent<TaskManager>();
};

void ReadAScript(benchmark::State& state) {
  const Setting setting;
  for (auto _ : state) benchmark::DoNotOptimize(TaskReader(SCRIPT, "script").Parse());
}
BENCHMARK(ReadAScript);

void RunATask(benchmark::State& state) {
  Setting setting;
  for (auto _ : state) {
    const auto status = TaskConfiguredManager::Instance().Execute("Count", {{"count", 2.0F}}, "");
    while (!status->Completed()) setting.host.RunFrame(0.01F);
  }
}
BENCHMARK(RunATask);

void FrameOfWaitingTasks(benchmark::State& state) {
  Setting setting;
  for (int i = 0; i < 1000; ++i) TaskConfiguredManager::Instance().Execute("Wait", {}, "");
  for (auto _ : state) setting.host.RunFrame(0.01F);
}
BENCHMARK(FrameOfWaitingTasks);

}  // namespace
