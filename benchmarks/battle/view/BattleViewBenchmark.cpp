// A whole frame of a crowded battle on the null drawing: simulation, views, animators, effects and draw
// lists.
//
// Last results, on one busy core of 2.1 GHz: 130 µs and 83 draw calls with 43 units, 260 µs and 86 with 83.

#include <benchmark/benchmark.h>

#include "engine/StartEngine.h"
#include "engine/math/Random.h"
#include "engine/preferences/Preferences.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/startup/LaunchOptions.h"
#include "foundation/startup/TemporaryFolder.h"
#include "tests/battle/view/BattleStage.h"

using namespace Game;

namespace {

/// Both sides replace their losses, so that about as many units fight as the argument says.
void FrameOfAWatchedBattle(benchmark::State& state) {
  RegisterOnce({RegisterEngine, RegisterFoundation});
  Random::Seed(1);
  const TemporaryFolder profile;
  Host host;
  AddEngine(host, Backends::Headless());
  host.Add(std::make_unique<LaunchOptions>());
  host.Add(std::make_unique<Preferences>(profile.GetPath()));
  AddResources(host);
  BattleStage stage(host);
  stage.rules->cheatsEnabled = stage.rules->immuneMainShips = true;
  stage.Start({.computers = false, .map = "MapTidewell"});

  const char* cards[] = {"Card_Pincer", "Card_Needle", "Card_Swift", "Card_Shoal", "Card_Barge"};
  const auto& units = stage.Running().GetEntitiesManager()->GetUnits();
  int frames = 0, casts = 0;
  const auto frame = [&] {
    if (++frames % 10 == 0 && std::ssize(units) < state.range(0) - 3) {
      const bool first = ++casts % 2 == 0;
      stage.Cast(first ? PlayerTeam::Team1 : PlayerTeam::Team2, cards[casts % 5],
                 {Random::Float(2, 8), first ? 5.5F : 10.5F});
    }
    host.RunFrame(1 / 60.0F);
  };
  while (frames < 1200) frame();

  GraphicsDevice& device = GetDrawing().GetDevice();
  double unitFrames = 0, drawCalls = 0;
  for (auto _ : state) {
    frame();
    unitFrames += double(units.size());
    drawCalls += device.GetCounts().drawCalls;
  }
  state.counters["units"] = benchmark::Counter(unitFrames, benchmark::Counter::kAvgIterations);
  state.counters["draw calls"] = benchmark::Counter(drawCalls, benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameOfAWatchedBattle)->Arg(40)->Arg(80)->Iterations(2400)->Unit(benchmark::kMicrosecond);

}  // namespace
