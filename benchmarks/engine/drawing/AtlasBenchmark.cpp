// What a new glyph costs with real drawing: its rows of the atlas page are uploaded, with their mipmaps.
//
//   on a software renderer   48 rows 0.4 ms, the whole page 5 ms

#include <benchmark/benchmark.h>

#include "engine/ui/Atlas.h"
#include "tests/engine/drawing/PictureStage.h"

using namespace GantryEngine;

namespace {

void UploadOfANewGlyph(benchmark::State& state) {
  PictureStage stage;
  Texture page("Page", Picture(Atlas::PAGE_SIZE, Atlas::PAGE_SIZE), Atlas::MIP_LEVELS);
  const Picture glyph(48, int(state.range(0)));
  const unsigned target = GetDrawing().GetDevice().CreateTarget(1, 1);
  for (auto _ : state) {
    page.Write(0, 0, glyph);
    GetDrawing().GetUploads().Get(&page);
    GetDrawing().GetDevice().Read(target, 1, 1);  // waits for the driver
  }
}
BENCHMARK(UploadOfANewGlyph)->Arg(48)->Arg(Atlas::PAGE_SIZE)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
