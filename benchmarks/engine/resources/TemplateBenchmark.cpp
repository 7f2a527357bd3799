// A popup's worth of nodes: 100 with 200 components, and what it takes until they are there. On one core of a
// server:
//
//   ReadFile                1050 us   once a run; half of it is the JSON text
//   Copy                      90 us   a third for memory, a third for fields, a fifth to find what references
//   mean InstantiateAndDestroy    110 us   in all, with waking and destroying

#include <benchmark/benchmark.h>
#include <filesystem>
#include <fstream>

#include "engine/registry/Registry.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

/// About what an image or a text has.
class Widget : public Component {
public:
  static void Describe(Class<Widget>& c) {
    c.Name("Benchmark.Widget").Field<&Widget::text>("text").Field<&Widget::color>("color");
    c.Field<&Widget::size>("size").Field<&Widget::border>("border").Field<&Widget::raycast>("raycast");
    c.Field<&Widget::target>("target").Field<&Widget::content>("content").Field<&Widget::parts>("parts");
  }

  std::string text;
  Color color;
  int size = 0;
  Rect border;
  bool raycast = true;
  Ref<Widget> target;
  Ref<SceneNode> content;
  std::vector<Ref<SceneNode>> parts;
};

std::string GetNode(int children, int grandchildren) {
  const std::string widget =
      R"({"text": "TID_a_text_that_needs_memory", "color": "#FF8800", "size": 20, "border": [1, 2, 3, 4],
          "target": ".", "content": "/", "parts": [".", "/"]})";
  std::string node = R"({"position": [1, 2, 3], "Benchmark.Widget": [)" + widget + ", " + widget + "]";
  for (int i = 0; i < children; ++i)
    node += (i == 0 ? R"(, "children": {"Node)" : R"(, "Node)") + std::to_string(i) +
            "\": " + GetNode(grandchildren, 0);
  return node + (children > 0 ? "}}" : "}");
}

/// A host with the one resource "Popup".
struct Setting {
  Setting() {
    static bool registered = (Registry::Instance().Add<Widget>(), true);
    benchmark::DoNotOptimize(registered);
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "Popup.template") << GetNode(9, 10);
    host.Add(std::make_unique<Resources>(folder));
  }
  ~Setting() { std::filesystem::remove_all(folder); }

  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "template-benchmark";
  Host host;
};

void ReadFile(benchmark::State& state) {
  const Setting setting;
  for (auto _ : state) GetResources().Release(GetResources().Load<SceneNode>("Popup"));
}
BENCHMARK(ReadFile)->Unit(benchmark::kMicrosecond);

void Copy(benchmark::State& state) {
  const Setting setting;
  const auto original = GetResources().Load<SceneNode>("Popup");
  for (auto _ : state) CopyInto(*original, *SceneNode::CreateApart("Copy"));
}
BENCHMARK(Copy)->Unit(benchmark::kMicrosecond);

void InstantiateAndDestroy(benchmark::State& state) {
  Setting setting;
  const auto original = GetResources().Load<SceneNode>("Popup");
  for (auto _ : state) {
    Destroy(Instantiate(original));
    setting.host.RunFrame(0.01F);
  }
}
BENCHMARK(InstantiateAndDestroy)->Unit(benchmark::kMicrosecond);

}  // namespace
