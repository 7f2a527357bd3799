// A screen of 500 graphics: what the processor does for it, without the graphics processor's part.
//
// Last results, on one busy core of 2.1 GHz: 45 µs a frame when nothing changes, 70 µs when 20 graphics do,
// always one draw call; 1.1 ms to open the screen; 60 µs to find what is under the pointer.

#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/text/Text.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

/// A hundred rows as lists have them: a panel with an icon, a name, a number and a bar.
class Screen {
public:
  Screen() {
    const auto camera = SceneNode::Create("Camera")->AddComponent<Camera>();
    camera->orthographic = true;
    camera->GetTransform().SetPosition({0, 0, -10});
    const auto canvas = SceneNode::Create("Canvas")->AddComponent<Canvas>();
    canvas->SetCamera(camera);
    for (int i = 0; i < 100; ++i) AddRow(canvas->GetTransform(), i);
  }

  /// Ten numbers and ten bars.
  void Change() {
    ++time;
    for (int i = 0; i < 10; ++i) {
      numbers[i * 7]->SetText(std::to_string(time * 10 + i));
      bars[i * 9]->SetFillAmount(float(time % 100) / 100);
    }
  }

private:
  template <class T>
  static Ref<T> Add(Transform& parent, Vector2 position, Vector2 size) {
    const auto graphic = SceneNode::Create("Graphic", &parent)->AddComponent<T>();
    graphic->GetRectTransform().SetOffset(position);
    graphic->GetRectTransform().SetOwnSize(size);
    return graphic;
  }

  void AddRow(Transform& canvas, int number) {
    const Vector2 place{number % 2 == 0 ? -270.0F : 270.0F, 920 - 37 * float(number / 2)};
    const auto panel = Add<Image>(canvas, place, {500, 36});
    panel->SetSprite(GetResources().Load<Sprite>("UI/Shapes/PlateDusk"));
    panel->SetType(Image::Type::Sliced);
    Add<Image>(panel->GetTransform(), {-230, 0}, {30, 30})
        ->SetSprite(GetResources().Load<Sprite>(number % 3 == 0 ? "UI/Icons/Gold" : "UI/Icons/Gem"));
    Add<Text>(panel->GetTransform(), {-100, 0}, {200, 36})->SetText("Player " + std::to_string(number));
    numbers.push_back(Add<Text>(panel->GetTransform(), {60, 0}, {100, 36}));
    numbers.back()->SetText(std::to_string(number * 17));
    bars.push_back(Add<Image>(panel->GetTransform(), {180, 0}, {120, 16}));
    bars.back()->SetType(Image::Type::Filled);
  }

  std::vector<Ref<Text>> numbers;
  std::vector<Ref<Image>> bars;
  int time = 0;
};

void FrameOfAScreen(benchmark::State& state) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddShippedResources(host);
  Screen screen;
  const auto frame = [&] {
    if (state.range(0) != 0) screen.Change();
    host.RunFrame(1 / 60.0F);
  };
  for (int i = 0; i < 10; ++i) frame();
  for (auto _ : state) frame();
  const auto& counts = GetDrawing().GetDevice().GetCounts();
  state.counters["drawCalls"] = counts.drawCalls;
  state.counters["triangles"] = counts.triangles;
  state.counters["uploadedKilobytes"] = double(counts.uploadedBytes) / 1000;
}
BENCHMARK(FrameOfAScreen)->ArgName("changes")->Arg(0)->Arg(20)->Unit(benchmark::kMicrosecond);

/// Its nodes, its texts and the first frame, as when a player opens it.
void OpenAScreen(benchmark::State& state) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddShippedResources(host);
  for (auto _ : state) {
    const Screen screen;
    host.RunFrame(1 / 60.0F);
    state.PauseTiming();
    for (Transform* root : std::vector(GetScenes().GetPersistent().GetRoots()))
      DestroyNow(Ref<SceneNode>(&root->GetNode()));
    state.ResumeTiming();
  }
}
BENCHMARK(OpenAScreen)->Unit(benchmark::kMicrosecond);

void FindTheGraphicUnderThePointer(benchmark::State& state) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  AddShippedResources(host);
  Screen screen;
  host.RunFrame(1 / 60.0F);
  for (auto _ : state) benchmark::DoNotOptimize(GetCanvases().GetGraphicAt({5, 5}));
}
BENCHMARK(FindTheGraphicUnderThePointer)->Unit(benchmark::kMicrosecond);

}  // namespace
