// The whole client in its menu, drawing to the null device. A frame should take less than 0.3 ms, and a new
// main screen less than 16 ms. Last results on one core of a server, release build, in µs:
//
//              Shop   Deck   Home
//   at rest      86     90    154
//   scrolling   169     88    130
//   a new main screen: 4480

#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "engine/ui/widgets/ScrollView.h"
#include "menus/main/MainScreen.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

namespace Game {
namespace {

/// The offline client on one of its tabs: "Shop", "Deck" or "Home".
struct MenuClient {
  explicit MenuClient(const std::string& tab) {
    robot.Wait(MainScreen::SCREEN_NAME);
    robot.Tap(tab + "Button");
    GetDrawing().rendering = true;
    robot.Pass(3);
  }
  void RunFrame() { robot.Pass(Robots::Robot::FRAME); }

  Robots::Robot robot;
};

void MenuAtRest(benchmark::State& state, const std::string& tab) {
  MenuClient client(tab);
  for (auto _ : state) client.RunFrame();
}
BENCHMARK_CAPTURE(MenuAtRest, Shop, "Shop")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuAtRest, Deck, "Deck")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuAtRest, Home, "Home")->Unit(benchmark::kMicrosecond);

/// Moves the tab's list, or for a tab without one the pager, under a finger that holds it.
void MenuScrolling(benchmark::State& state, const std::string& tab) {
  MenuClient client(tab);
  const Ref<SceneNode> page = Robots::FindShown(tab + "Tab").at(0);
  const Ref<ScrollView> list = page->GetComponentBelow<ScrollView>();
  const Ref<ScrollView> pager = page->GetComponentInParents<ScrollView>();
  if (!list) {
    client.robot.Press("MapSelectorButton");
    client.robot.MoveTo({0.7F, 0.5F});
  }
  int frame = 0;
  for (auto _ : state) {
    const float swing = std::abs(float(++frame % 120) / 60 - 1);
    if (list)
      list->SetNormalizedPosition(Axis::Vertical, swing);
    else
      pager->SetNormalizedPosition(Axis::Horizontal, 1 - swing / 2);
    client.RunFrame();
  }
}
BENCHMARK_CAPTURE(MenuScrolling, Shop, "Shop")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuScrolling, Deck, "Deck")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuScrolling, Home, "Home")->Unit(benchmark::kMicrosecond);

/// Includes the first frame, and the end of the screen before.
void MainScreenMadeAnew(benchmark::State& state) {
  MenuClient client("Home");
  for (auto _ : state) {
    UIManager::Instance()->ShowScreen(MainScreen::SCREEN_NAME, UIScreenShowMode::ClosePrevious);
    client.RunFrame();
  }
}
BENCHMARK(MainScreenMadeAnew)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Game
