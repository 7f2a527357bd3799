// The whole client under the robot's finger, drawing to the null device. Times are those of the processor,
// and include the robot's own looking and deciding. Last results on one core of a server, release build:
//
//   from the start to the menu     0.45 s
//   a frame of a training battle   median 0.06 ms, one in a hundred over 0.18 ms, the worst 4.5 ms
//   of a busy one, up to 29 units  median 0.11 ms, one in a hundred over 0.33 ms, the worst 4.8 ms
//   up to 45 units                 median 0.19 ms, one in a hundred over 0.59 ms, the worst 4.4 ms
//   memory                         201 MB after the 5th battle and after the 50th
//
// Run each by itself, with --benchmark_filter: what ran before leaves warm caches and a larger heap.

#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>
#include <set>
#include <unistd.h>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/session/Battle.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/session/connection/SinglePlayerDebugSettings.h"
#include "engine/drawing/Drawing.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "tools/robot/Robot.h"

namespace Game {
namespace {

using namespace GameBattle;
using namespace GantryEngine;
using DeterministicSimulation::fint;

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

/// Plays the battle whose intro has begun, and reports its frames.
void MeasureFrames(benchmark::State& state, Robots::Robot& robot) {
  const auto stopwatch = SceneNode::Create("Stopwatch")->AddComponent<FrameStopwatch>();
  for (auto _ : state) PlayToTheResult(robot);

  std::vector<double>& frames = stopwatch->frames;
  state.counters["worst_at_s"] = double(std::ranges::max_element(frames) - frames.begin()) * robot.FRAME;
  std::ranges::sort(frames);
  state.counters["median_ms"] = frames[frames.size() / 2];
  state.counters["p99_ms"] = frames[frames.size() * 99 / 100];
  state.counters["worst_ms"] = frames.back();
  state.counters["over_8_ms"] = double(frames.end() - std::ranges::upper_bound(frames, 8.0));
}

/// A client's first battle, so that the first use of every card is among the frames.
void FramesOfABattle(benchmark::State& state) {
  Robots::Robot robot;
  GetDrawing().rendering = true;
  robot.Wait("MainScreen");
  StartTraining(robot);
  MeasureFrames(state, robot);
}
BENCHMARK(FramesOfABattle)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Both sides hold every card and have several times the energy, and the main ships last to the end.
void StartBusyBattle(Robots::Robot& robot, int energyFactor) {
  const auto rules = BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  rules->energyPerSecond *= fint::CreateFromInt(energyFactor);
  rules->cheatsEnabled = rules->immuneMainShips = true;
  rules->aiFirstTurnDelay = rules->aiMinDelayBetweenTurns = rules->aiMaxDelayBetweenTurns = fint::one;

  const auto deck = std::make_shared<GamePlayer::DeckData>();
  for (const DeckCard& card : SinglePlayerDebugSettings::GetDefaultDeckConfiguration().selectedCards)
    deck->AddNewCard(card.definition->GetId());
  deck->SetSelectedCards(0, deck->GetOwnedCards());

  BattleConnectionClient::Instance()->SetConnectorType(BattleConnectionConnectorType::Singleplayer);
  GameLogic::Instance()->FindBattle({"MapTidewell", ""}, deck, rules);
  robot.Wait("BattleIntroPopup");
}

/// The same in a busy battle; the argument multiplies the energy. `cards` counts the different ones of each
/// side.
void FramesOfABusyBattle(benchmark::State& state) {
  Robots::Robot robot;
  GetDrawing().rendering = true;
  robot.Wait("MainScreen");
  StartBusyBattle(robot, int(state.range(0)));

  std::set<std::pair<PlayerTeam, std::string>> cards;
  std::vector<double> units;  // at each cast
  const Subscription counting =
      Battle::Instance().onCardCasted.Subscribe([&](Battle& battle, const CardCastedEventArgs& cast) {
        cards.emplace(cast.GetPlayer().GetPlayerTeam(), cast.GetActiveCard().GetDefinition().GetId());
        units.push_back(double(battle.GetBattleSimulation()->GetEntitiesManager()->GetUnits().size()));
      });
  MeasureFrames(state, robot);

  std::ranges::sort(units);
  state.counters["cards"] = double(cards.size());
  state.counters["casts"] = double(units.size());
  state.counters["median_units"] = units.at(units.size() / 2);
  state.counters["most_units"] = units.back();
}
BENCHMARK(FramesOfABusyBattle)->Arg(3)->Arg(8)->Iterations(1)->Unit(benchmark::kMillisecond);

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
