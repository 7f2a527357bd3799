// The whole client under the robot's finger, drawing to the null device. Times are those of the processor,
// and include the robot's own looking and deciding. Last results on one core of a server, release build:
//
//   from the start to the menu     0.33 s
//   a frame of a training battle   median 0.07 ms, one in a hundred over 0.19 ms, the worst 6.7 ms
//   memory                         227 MB after the 5th battle and after the 50th

#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>
#include <unistd.h>

#include "engine/drawing/Drawing.h"
#include "tools/robot/Robot.h"

namespace Game {
namespace {

using namespace GantryEngine;

/// Records the processor time of every frame, in milliseconds.
class FrameStopwatch final : public Component {
public:
  void OnUpdate() override {
    timespec clock{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &clock);
    const double now = double(clock.tv_sec) * 1e3 + double(clock.tv_nsec) / 1e6;
    if (last > 0) frames.push_back(now - last);
    last = now;
  }

  std::vector<double> frames;

private:
  double last = 0;
};

double GetResidentMegabytes() {
  double pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  return pages * double(getpagesize()) / 1e6;
}

void StartTraining(Robots::Robot& robot) {
  robot.Tap("StartSinglePlayerBattleButton");
  robot.Wait("BattleIntroPopup");
}

void PlayToTheResult(Robots::Robot& robot) {
  robot.PlayBattle();
  robot.Wait("BattleEndedPopup");
}

void StartToMenu(benchmark::State& state) {
  for (auto _ : state) {
    Robots::Robot robot;
    GetDrawing().rendering = true;
    robot.Wait("MainScreen");
  }
}
BENCHMARK(StartToMenu)->Iterations(1)->Unit(benchmark::kMillisecond);

/// A client's first battle, so that the first use of every card is among the frames.
void FramesOfABattle(benchmark::State& state) {
  Robots::Robot robot;
  GetDrawing().rendering = true;
  robot.Wait("MainScreen");
  StartTraining(robot);
  const auto stopwatch = SceneNode::Create("Stopwatch")->AddComponent<FrameStopwatch>();
  for (auto _ : state) PlayToTheResult(robot);

  std::vector<double>& frames = stopwatch->frames;
  std::ranges::sort(frames);
  state.counters["median_ms"] = frames[frames.size() / 2];
  state.counters["p99_ms"] = frames[frames.size() * 99 / 100];
  state.counters["worst_ms"] = frames.back();
  state.counters["over_8_ms"] = double(frames.end() - std::ranges::upper_bound(frames, 8.0));
}
BENCHMARK(FramesOfABattle)->Iterations(1)->Unit(benchmark::kMillisecond);

void MemoryOverFiftyBattles(benchmark::State& state) {
  Robots::Robot robot;
  robot.Wait("MainScreen");
  int battles = 0;
  for (auto _ : state) {
    StartTraining(robot);
    PlayToTheResult(robot);
    robot.Tap("BtnOk");
    robot.Wait("MainScreen");
    state.counters[++battles <= 5 ? "MB_after_5" : "MB_after_50"] = GetResidentMegabytes();
  }
}
BENCHMARK(MemoryOverFiftyBattles)->Iterations(50)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Game
