// Everything that the processor does for a picture, without the graphics processor's part.

#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "tests/engine/drawing/Battlefield.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

/// All ships move, with their shadows, engine fires and trails.
void FrameOfABattle(benchmark::State& state) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddShippedResources(host);
  Battlefield field;
  field.AddFighters(int(state.range(0)));
  const auto frame = [&] {
    field.MoveFighters(1 / 60.0F);
    host.RunFrame(1 / 60.0F);
  };
  for (int i = 0; i < 120; ++i) frame();
  for (auto _ : state) frame();
  const auto& counts = GetDrawing().GetDevice().GetCounts();
  state.counters["drawCalls"] = counts.drawCalls;
  state.counters["triangles"] = counts.triangles;
  state.counters["uploadedKilobytes"] = double(counts.uploadedBytes) / 1000;
}
BENCHMARK(FrameOfABattle)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace
